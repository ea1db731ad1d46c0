/*
 * Runs a bar of back button, progress and two skip buttons, where fading and sliding are kept
 * apart. Each part has a Fading with its own group and tween, while the back button's parent is
 * moved sideways as a whole. SetData comes first: it makes the back button opaque but leaves it
 * offscreen until SlideInPrimaryButtons. The first skip button calls an action shared through
 * TopBarSkip, the other one holds its own.
 */
#include "ui/widgets/TopBarProgress.h"

#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 skipSize{44.18001f, 35};
constexpr Vec2 noRoom{0, skipSize.y};
constexpr float barWidth = 310;
constexpr float barWidthBesideSkip = 261.82f;
constexpr float skipComesAfter = 0.5f;
constexpr float offscreen = Stage::canvasWidth;
constexpr float almost = 1e-3f;

Tween DOMinSize(LayoutElement& element, Vec2 size, float seconds) {
    return To(element, &LayoutElement::Min, &LayoutElement::SetMin, size, seconds);
}

} // namespace

// A part in the middle of a fade doesn't count as visible, whichever way it goes; `wanted` tells
// where it is heading.
bool TopBarProgress::Fading::Visible() const {
    return PartNode().ActiveInTree() && group->Alpha() >= 1 - almost;
}

// ---- Making

void TopBarProgress::Look(Build b) {
    node.rect.Fill();
    Build primary = b.Named("PrimaryParent").Box();
    primaryParent = primary;
    backButton = primary.Named("Back")
                     .At(4, 50, Space::touch, Space::touch, Hold::Top)
                     .Add<IconButtonBasicSmallExit>();
    back.group = backButton->node.Add<Engine::Group>(0.f);

    Build row = b.Named("ProgressRow")
                    .At(50, 50, barWidth, Space::touch, Hold::Top)
                    .Row({.width = barWidth, .height = Space::touch});
    progressPrimaryHorizontal = row.Named("Progress").Add<ProgressPrimaryHorizontal>();
    progress.group = progressPrimaryHorizontal->node.Add<Engine::Group>(0.f);

    auto skipLook = [&](const char* name, Fading& part) -> IconButtonBase& {
        auto& button =
            row.Named(name).Add<IconButtonBase>(IconButtonStyle{.icon = Icons::skip,
                                                                .iconColour = Colours::slate,
                                                                .press = IconButtonStyle::Press::Audible,
                                                                .plate = false});
        // With nothing preferred, the minimum alone sets the button's room, and that is what
        // ToggleSkipVisibility animates.
        button.node.GetOrAdd<LayoutElement>().SetPreferred({0, 0}).SetMin(skipSize);
        button.node.Add<TouchArea>();
        button.node.SetActive(false);
        part.group = button.node.Add<Engine::Group>();
        return button;
    };
    skipButton = skipLook("Skip", skipping);
    skipOtherButton = skipLook("SkipOther", skippingOther);
}

// Keeps the back button away until SetData, whose SetAtOnce makes it active again.
void TopBarProgress::OnCreated() {
    View::OnCreated();
    backButton->node.SetActive(false);
}

void TopBarProgress::SetData(Data next) {
    data = std::move(next);
    backButton->SetData({.icon = data.backIcon, .onPointerClicked = data.onBack});
    SetAtOnce(back, true);
    // The old slide has to end before the buttons are placed, or it would carry them on from
    // there.
    slide = Tween();
    StandAt(offscreen);
    auto showSkip = [](Fading& part, bool shown) {
        SetAtOnce(part, shown);
        // Must follow SetAtOnce, which makes the part active even when it is to be hidden.
        part.PartNode().SetActive(shown);
    };
    skipWidth = Tween();
    skipButton->node.Get<LayoutElement>()->SetMin(data.showSkip ? skipSize : noRoom);
    showSkip(skipping, data.showSkip);
    showSkip(skippingOther, data.showOtherSkip);
}

// ---- Fades

void TopBarProgress::SetAtOnce(Fading& part, bool shown) {
    part.wanted = shown;
    // A fade still running would overwrite the alpha set next.
    part.fade = Tween();
    part.group->SetAlpha(shown ? 1 : 0);
    part.group->blocksTouches = shown;
    part.PartNode().SetActive(true);
}

void TopBarProgress::Fade(Fading& part, bool show, float delay, Easing ease) {
    // Set at the start and not at the end of the fade, so that ShowAll can leave alone what is
    // already on its way in.
    part.wanted = show;
    part.PartNode().SetActive(true);
    auto& group = *part.group;
    // Touches change over only when the fade is complete: a part coming in doesn't block them
    // until then, and one going out still does. A faded part stays active and keeps its place in
    // the row.
    Change(part.fade, DOFade(group, show ? 1 : 0, animationParams->topbarAnimationDuration)
                          .Ease(ease)
                          .Delay(delay)
                          .OnComplete([&group, show] { group.blocksTouches = show; }));
}

void TopBarProgress::AnimateButton(Fading& part, bool show) {
    auto& times = *animationParams;
    if (show)
        Fade(part, true, times.topbarShowDelay, times.topbarShowAnimationEase);
    else
        Fade(part, false, times.topbarHideDelay, times.topbarHideAnimationEase);
}

void TopBarProgress::ShowProgress(bool show) {
    AnimateButton(progress, show);
}

void TopBarProgress::ShowBackButton(bool show) {
    AnimateButton(back, show);
}

// Buttons already there or coming keep their fade; starting it again would bring back the delay.
// Skip buttons come only if the data has them.
void TopBarProgress::ShowAll() {
    if (!skipping.wanted && data.showSkip) AnimateButton(skipping, true);
    if (!skippingOther.wanted && data.showOtherSkip) AnimateButton(skippingOther, true);
    if (!back.wanted) AnimateButton(back, true);
    Fade(progress, true, animationParams->topbarHideDelay, animationParams->topbarHideAnimationEase);
}

void TopBarProgress::HideAll() {
    AnimateButton(back, false);
    for (Fading* part : {&skipping, &skippingOther}) {
        // Fade makes its part active, so an inactive skip button would take up room in the row
        // just to be hidden.
        if (part->PartNode().ActiveSelf()) AnimateButton(*part, false);
    }
    AnimateButton(progress, false);
}

void TopBarProgress::HideInstantly() {
    for (Fading* part : {&back, &skipping, &skippingOther, &progress}) {
        SetAtOnce(*part, false);
        // Unlike HideAll, this leaves the parts inactive too; it comes second because SetAtOnce
        // activates them.
        part->PartNode().SetActive(false);
    }
}

bool TopBarProgress::IsBackButtonVisible() const {
    return back.Visible();
}

bool TopBarProgress::IsProgressBarVisible() const {
    return progress.Visible();
}

// ---- Slides

void TopBarProgress::StandAt(float x) {
    // Lets go of the carrier before placing the buttons, or LateUpdate would move them back beside
    // it.
    carrier = nullptr;
    WantFrames(false);
    primaryParent->rect.SetX(x);
}

void TopBarProgress::SlideInPrimaryButtons(bool fromLeft, bool skipAnimation) {
    SetAtOnce(back, true);
    StandAt(skipAnimation ? 0 : fromLeft ? -offscreen : offscreen);
    // Taking over the slot also ends an earlier slide-out, whose completion would send the buttons
    // offscreen again.
    slide = skipAnimation ? Tween()
                          : Play(DOMoveX(*primaryParent, 0, animationParams->slidingScreenDuration)
                                     .Ease(animationParams->slidingScreenOutCurve));
}

void TopBarProgress::SlideOutPrimaryButtons(bool toLeft, Node& leaving) {
    carrier = leaving;
    // The distance at the start is kept all the way: with the buttons at 0 and the carrier at 100
    // it is -100, so a carrier at -300 puts them at -400.
    fromCarrier = primaryParent->rect.Position().x - leaving.rect.ToCanvas({}).x;
    WantFrames(true);
    // Merely a timer. Movement comes from LateUpdate, and at the end the buttons are put offscreen
    // even if the carrier is gone by then.
    Sequence out;
    out.Interval(animationParams->topbarSlideDuration);
    out.OnComplete([this, toLeft] { StandAt(toLeft ? -offscreen : offscreen); });
    slide = Play(out);
}

/// The buttons go where their carrier goes and never depend on it: it may be destroyed on the way.
void TopBarProgress::LateUpdate(float) {
    if (carrier) primaryParent->rect.SetX(carrier->rect.ToCanvas({}).x + fromCarrier);
}

// ---- Skip

void TopBarProgress::SetSkipCallback(BoundAction<> action) {
    // The action is stored in the shared place and looked up at the tap, so the button calls
    // whichever was set last.
    skip->callback = std::move(action);
    skipButton->SetData({.onPointerClicked = [this] {
        // Switched off before the call, so that an action which enables the button again has the
        // last word.
        skipButton->SetInteractable(false);
        skip->callback();
    }});
    EnableSkipButton();
}

// This action belongs to the button itself, and a tap doesn't switch the button off.
void TopBarProgress::SetOtherSkipCallback(BoundAction<> action) {
    skipOtherButton->SetData({.onPointerClicked = std::move(action)});
    skipOtherButton->SetInteractable(true);
}

void TopBarProgress::RemoveSkipCallback() {
    skip->callback.Clear();
    for (auto& button : {skipButton, skipOtherButton}) {
        button->SetData({});
        button->SetInteractable(false);
    }
}

void TopBarProgress::ToggleSkipVisibility(bool toVisible) {
    if (data.showSkip == toVisible) return;
    data.showSkip = toVisible;
    auto& times = *animationParams;
    float seconds = times.topbarAnimationDuration;
    auto& element = *skipButton->node.Get<LayoutElement>();
    // The bar gives up 310 - 261.82 = 48.18, enough for the 44.18 of the skip button with 4 to
    // spare.
    progressPrimaryHorizontal->node.Get<LayoutElement>()->SetPreferredWidth(toVisible ? barWidthBesideSkip
                                                                                      : barWidth);
    if (toVisible) {
        Change(skipWidth, DOMinSize(element, skipSize, seconds));
        // Room opens first and the button follows: with a duration of 0.3 and no show delay, it
        // starts to appear after 0.8 seconds.
        Fade(skipping, true, seconds + skipComesAfter + times.topbarShowDelay, times.topbarShowAnimationEase);
    } else {
        AnimateButton(skipping, false);
        // The other way round: the room closes one duration later, by which time the button has
        // faded if there is no hide delay.
        Change(skipWidth, DOMinSize(element, noRoom, seconds).Delay(seconds));
    }
}

// ---- Progress

void TopBarProgress::SetProgress(float value, bool reviewInProgress) {
    auto& bar = *progressPrimaryHorizontal;
    bar.SetColor(reviewInProgress ? Colours::reviewRed : Colours::barBlue);
    // Starts from what the bar shows now, so a new value in mid-course causes no jump. Until it
    // arrives, GetProgress returns the values in between.
    Change(filling, To(bar, &ProgressBase::Progress, &ProgressBase::SetProgress, value,
                       animationParams->topbarProgressAnimationDuration));
}

Routine TopBarProgress::DelayedCall(float seconds, std::function<void()> action) {
    // An empty action is allowed; the wait takes place all the same.
    co_await Seconds(seconds);
    if (action) action();
}

} // namespace Tavro::UI
