/*
 * Shows a day of the first week as a dot with a label and plays its way from active to done. The
 * label and the dot change separately, so the owner can time the tick, the texts and the next
 * day's dot against each other. The tick is made when completion starts and covers the dot while
 * that changes below it. The two free functions give other marks on the line the same label.
 */
#include "dashboard/personalised/ProgressDotContainerWeekOne.h"

#include "dashboard/personalised/SmallTick.h"
#include "engine/text/Label.h"
#include "ui/AudioEffectController.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float lineToLabel = 17;

constexpr float smallTick = 22;
constexpr float smallDot = 0.44f;
constexpr float shrinkSeconds = 0.5f;
constexpr float pauseBeforeTick = 0.2f;
constexpr float secondsToChange = 0.4f;
constexpr float secondsToBeSeen = 1;

} // namespace

Label& LabelBelowDot(Build mark) {
    float height = Type::caption.line;
    // The label's upper edge lies 17 below the middle of the dot: with a line height of 16 its
    // centre is at -25. The width starts at 0 and is set with the text.
    return mark.Pin({0.5f, 0.5f}, {0, height}, {0, -lineToLabel - height / 2}).Text(Type::caption);
}

void SetLabelBelowDot(Label& label, std::string_view text) {
    label.SetText(text);
    label.node.rect.SetWidth(label.PreferredWidth());
}

void ProgressDotContainerWeekOne::Look(Build b) {
    progressDot = b.Add<ProgressDot>();
    node.rect.SetSize(progressDot->node.rect.Size());
    dayText = LabelBelowDot(b);
}

void ProgressDotContainerWeekOne::SetData(Data next) {
    data = std::move(next);
    progressDot->SetData(data.state);
    SetText();
}

void ProgressDotContainerWeekOne::SetText() {
    bool active = data.state == State::Active;
    std::string number = std::to_string(data.dayNumber);
    dayText->SetStyle(active ? Type::captionBold.In(Colours::blue) : Type::caption);
    dayText->SetAlpha(data.state == State::Undone ? weakLabel : 1);
    SetLabelBelowDot(*dayText, active ? localizationContext->GetString(data.activeText, number) : number);
    float half = dayText->node.rect.Width() / 2;
    // Pushes the label inwards by what it lacks on either side. With half a width of 30, 20 of
    // room at the left and 50 at the right, it moves 10 to the right.
    dayText->node.rect.SetX(std::max(0.f, half - data.roomAtLeft) - std::max(0.f, half - data.roomAtRight));
}

Tween ProgressDotContainerWeekOne::AnimateCompletionTickmarkIn() {
    progressDot->StopAnimationAfterCurrentLoop();
    tickmark = Build(node).Add<SmallTick>(smallTick);
    Sequence all;
    all.Append(DOScale(progressDot->node, smallDot, shrinkSeconds).Ease(Easing::OutQuart));
    all.Interval(pauseBeforeTick);
    all.Append(tickmark->Appear([this] { audioEffectController->PlayWeekOrDayCompleted(); }));
    // The tick now hides the dot, so it can return to full scale and its done look unseen. SetData
    // sets sizes but not the scale.
    return all.Call([this] {
        progressDot->node.rect.SetScale(1);
        progressDot->SetData(State::Done);
    });
}

// Needs AnimateCompletionTickmarkIn before it, which makes the tick.
Tween ProgressDotContainerWeekOne::AnimateCompletionTickmarkOut() {
    return tickmark->Vanish(secondsToChange);
}

Tween ProgressDotContainerWeekOne::AnimateDayTextState(bool fadeIn, float duration, State newState) {
    Sequence all;
    // Text and state change when the sequence gets here, not when it is built. The arguments are
    // captured by copy because the function has returned by then.
    all.Call([=, this] {
        data.state = newState;
        SetText();
        // SetText has just made the label visible, so a fade in has to start again from 0.
        if (fadeIn) dayText->SetAlpha(0);
    });
    float visible = newState == State::Undone ? weakLabel : 1;
    return all.Append(DOFade(*dayText, fadeIn ? visible : 0, duration));
}

Tween ProgressDotContainerWeekOne::SetAndAnimateDotToActive() {
    Sequence all;
    all.Call([this] {
        progressDot->node.CloneLook(node).MoveToBack(); // the open day's dot stays until it is covered
        progressDot->SetData(State::Active);
        progressDot->node.rect.SetScale(0);
    });
    all.Append(DOScale(progressDot->node, 1, secondsToChange));
    // Holds the sequence for another second, so that whatever is appended after it waits until the
    // new dot has been seen.
    return all.Interval(secondsToBeSeen);
}

Tween ProgressDotContainerWeekOne::FadeTextOut(float duration) {
    return DOFade(*dayText, 0, duration);
}

} // namespace Tavro::UI
