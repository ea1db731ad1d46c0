#include "exercises/writing/NlpWritingScoreBar.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float scoreMargin = 16; // to the end of the fill
constexpr float besideFill = 8;
constexpr float leastScoreOnFill = 0.35f; // a shorter fill has no room for its number
constexpr float scoreTweenTime = 1;
constexpr float colorTweenTime = 0.8f;

} // namespace

void NlpWritingScoreBar::Look(Build b) {
    ProgressBarWithPercentages::Look(b);
    textBack->SetStyle(Type::number);
    textFront->SetStyle(Type::number.In(Colours::white));
}

void NlpWritingScoreBar::SetScoreAndFill(float score) {
    counting = Tween();
    finalScore = score;
    SetColor(Colours::blue);
    SetProgress(score);
}

void NlpWritingScoreBar::SetAndAnimateScore(float score) {
    finalScore = score;
    Sequence count;
    count.Append(To(*this, &ProgressBase::Progress, &ProgressBase::SetProgress, score, scoreTweenTime)
                     .Ease(Easing::InOutSine));
    count.Append(
        To(*fill, &Meter::Fill, &Meter::SetFill, Colours::green, colorTweenTime).Ease(Easing::OutSine));
    counting = Play(count);
}

void NlpWritingScoreBar::ShowValue() {
    // Halves go to the even number.
    std::string number = std::to_string(int(std::nearbyint(Progress() * 100)));
    std::string suffix = "<size=12><font-weight=400>/100";
    textBack->SetText(number + Coloured(suffix, Colours::steel));
    textFront->SetText(number + "<alpha=#D9>" + suffix);

    // The fill passes under the number and then pushes it on; where it will end before that, it pushes at
    // once.
    float roundEnd = node.rect.Height(); // the fill is never shorter
    float end = node.rect.Width() * Progress();
    float left = finalScore < leastScoreOnFill
                     ? std::max(end, roundEnd) + besideFill
                     : std::max(end - scoreMargin - textBack->PreferredWidth(), roundEnd + besideFill);
    for (auto& text : {textBack, textFront})
        text->node.rect.SetOffsets({left, -1}, {left, -1});
}

} // namespace Tavro::UI
