#include "exercises/speaking/AnswerRevealerSpeaking.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

void AnswerRevealerSpeaking::Look(Build b) {
    Build plate = b.Column({.plate = Plate::Speech(Colours::sky, false, Radius::sheet),
                            .padding = Edges::Sides(20, 18),
                            .gap = 12});
    panel = plate;
    panel->Add<ShrinkToFit>();
    background = *panel->Get<Shape>();
    speechBubbleButton = plate.Row().Named("ListenInPanel").Add<ListenButton>(IconButtonStyle{});
    Build texts = plate.Column({.gap = 2});
    fullAnswerText = texts.Text(Type::h2.At(21, 30));
    answerText = texts.Text(Type::body.In(Colours::slate));
    sentenceColour = *fullAnswerText;
    translationColour = *answerText;
}

void AnswerRevealerSpeaking::SetAnswer(SessionItemResultCode code, const std::string& sentence,
                                       const std::string& translation) {
    for (auto [label, text] : {std::pair(fullAnswerText, sentence), {answerText, translation}}) {
        label->SetText(text);
        label->node.SetActive(!text.empty());
    }
    bool correct = code == SessionItemResultCode::Correct;
    bool incorrect = code == SessionItemResultCode::Incorrect;
    float seconds = animationParams->answerRevealerSpeakingSetAnswer;
    auto turn = [this, seconds](Tint& part, Colour colour) { Change(part.change, part.To(colour, seconds)); };
    turn(background, correct ? Colours::mint : incorrect ? Colours::blush : Colours::sky);
    turn(sentenceColour, correct ? Colours::leaf : Colours::ink); // mistakes are marked within it
    turn(translationColour, correct ? Colours::leaf : Colours::slate);
}

} // namespace Tavro::UI
