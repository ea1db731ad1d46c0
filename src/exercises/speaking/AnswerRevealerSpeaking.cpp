/*
 * Shows a sentence over its translation on a coloured plate. Look builds the plate, the disc and
 * the labels and takes the tints from them; SetAnswer then changes the texts at once and lets the
 * three colours turn over time. AnswerRevealerRecited uses AddDisc and AddTexts with a plate of
 * its own.
 */
#include "exercises/speaking/AnswerRevealerSpeaking.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

void AnswerRevealerSpeaking::Look(Build b) {
    AddPanel(b);
    panel->Add<ShrinkToFit>();
}

void AnswerRevealerSpeaking::AddPanel(Build b) {
    Build plate = b.Column({.plate = Plate::Speech(Colours::sky, false, Radius::sheet),
                            .padding = Edges::Sides(20, 18),
                            .gap = 10});
    panel = plate;
    background = *panel->Get<Shape>();
    discs = plate.Row({.gap = 12});
    speechBubbleButton = AddDisc("ListenInPanel", Icons::listen);
    AddTexts(plate, Type::h2.At(21, 30));
}

ListenButton& AnswerRevealerSpeaking::AddDisc(const char* name, const char* icon) {
    return Build(*discs).Named(name).Add<ListenButton>(
        IconButtonStyle{.icon = icon, .shadow = {.colour = Colours::clear}, .iconSize = 24});
}

void AnswerRevealerSpeaking::AddTexts(Build b, const Type& sentence) {
    Build texts = b.Column({.gap = 4});
    fullAnswerText = texts.Text(sentence);
    answerText = texts.Text(Type::body.In(Colours::slate));
    // The tints are made from the labels, so this can't come before them.
    sentenceColour = *fullAnswerText;
    translationColour = *answerText;
}

void AnswerRevealerSpeaking::SetTexts(const std::string& sentence, const std::string& translation) {
    for (auto [label, text] : {std::pair(fullAnswerText, sentence), {answerText, translation}}) {
        label->SetText(text);
        // An empty text switches its label off, and a later one switches it on again.
        label->node.SetActive(!text.empty());
    }
}

void AnswerRevealerSpeaking::SetAnswer(SessionItemResultCode code, const std::string& sentence,
                                       const std::string& translation) {
    SetTexts(sentence, translation);
    bool correct = code == SessionItemResultCode::Correct;
    bool incorrect = code == SessionItemResultCode::Incorrect;
    // NearCorrect passes both tests by and ends at sky, ink and slate; Incorrect differs from it
    // in the plate alone.
    Turn(background, correct ? Colours::mint : incorrect ? Colours::blush : Colours::sky);
    Turn(sentenceColour, correct ? Colours::leaf : Colours::ink); // mistakes are marked within it
    Turn(translationColour, correct ? Colours::leaf : Colours::slate);
}

void AnswerRevealerSpeaking::Turn(Tint& part, Colour colour) {
    // Each tint has its own slot for the running change, so turning one part leaves the others
    // alone.
    Change(part.change, part.To(colour, animationParams->answerRevealerSpeakingSetAnswer));
}

} // namespace Tavro::UI
