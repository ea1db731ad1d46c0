#include "exercises/choice/AnswerRevealer.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float lineHeight = 30;
static constexpr float gapWidth = 36;
static constexpr float halfPulse = 0.4f;

void AnswerRevealer::Look(Build b) {
    node.Add<HorizontalGroup>(LinearStyle{.spacing = 6, .align = Align::LowerCentre});
    node.Add<LayoutElement>().SetMin({-1, lineHeight}).SetFlexible({1, -1});
    fullAnswerText = b.Text(Type::h1.Centred());
    underscore = b.Sized(gapWidth, 3).Fill(Plate::Round(Colours::blue));
}

void AnswerRevealer::Reinit(bool showUnderscore) {
    Show({}, {}, showUnderscore);
    underscore->SetFill(Colours::blue);
    Sequence blink;
    blink.Append(
        To(*underscore, &Shape::Fill, &Shape::SetFill, Colours::lightBlue, halfPulse).Ease(Easing::OutQuint));
    blink.Append(
        To(*underscore, &Shape::Fill, &Shape::SetFill, Colours::blue, halfPulse).Ease(Easing::OutQuint));
    pulse = showUnderscore ? Play(blink.Loop(0)) : Tween();
}

void AnswerRevealer::SetAnswerMain(const std::string& text, bool correct, bool showUnderscore,
                                   const std::string& target) {
    if (!showUnderscore) return correct ? Show({}, target, false) : Show(text, {}, false);
    std::string before = fullAnswer + answer;
    correct ? Show(before, text, true) : Show(before + text, {}, true);
}

void AnswerRevealer::SetAnswerEasy(const std::string& text, bool correct) {
    correct ? Show({}, text, false) : Show(text, {}, false);
}

void AnswerRevealer::Show(std::string before, std::string newest, bool showUnderscore) {
    fullAnswer = std::move(before);
    answer = std::move(newest);
    fullAnswerText->SetText(fullAnswer + Coloured(answer, Colours::green));
    fullAnswerText->node.SetActive(!fullAnswer.empty() || !answer.empty());
    underscore->node.SetActive(showUnderscore);
    if (!showUnderscore) pulse = Tween();
}

} // namespace Tavro::UI
