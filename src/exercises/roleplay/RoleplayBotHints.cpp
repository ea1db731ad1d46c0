/*
 * Offers a button that asks for hints, and a bar that shows a skeleton while the request runs and
 * then either the words or an error text. A press empties the bar, fades it in and subscribes to
 * data.getHints; the outcome decides what replaces the skeleton. hasBeenUsed and
 * hasTutorialBeenShownDuringThisExercise remember whether to offer the button again and whether
 * the tooltip is still due. SetData has to come first, as the callbacks and the run are taken from
 * its data.
 */
#include "exercises/roleplay/RoleplayBotHints.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "exercises/roleplay/RoleplayBotSkeleton.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/screens/ScreenRun.h"
#include "ui/widgets/SwipeIndicator.h"

namespace Tavro::UI {
namespace {

constexpr float fadeDuration = 0.25f;
constexpr float untilTooltip = 5;
constexpr float runInDelay = 0.02f;
constexpr float runInSeconds = 0.5f;

constexpr float sideMargin = 16;
constexpr float dotSize = 5;
constexpr float besideDot = 10;
constexpr Vec2 swipeWay{75, 0}; // to both sides of the bar's middle

} // namespace

void RoleplayBotHints::Look(Build b) {
    Build place = b.At(20, 614, 335, 44, Hold::Bottom).Named("Hints").Plate(Plate::Round(Colours::air));
    bar.group = place.Target().Add<Engine::Group>();
    skeletonContainer.group =
        place.At(sideMargin, 16, 303, 12)
            .Add<RoleplayBotSkeleton>(RoleplayBotSkeleton::Style{{{70, 64, 108}}, 0, Align::MiddleCentre})
            .node.Add<Engine::Group>();

    Build window = place.Box();
    window.Target().Add<Mask>(Corners::Round());
    words.group = window.Target().Add<Engine::Group>();
    Build row = window.Row({.height = 44, .padding = Edges::Sides(sideMargin, 0), .gap = besideDot});
    scrollRect = ScrollSideways(window, row, 0.5f);
    // One strip at each end of the bar, from the bar's colour to clear, so that words fade out
    // there while they scroll. The side serves as anchor and as angle: 0 gives the left edge and
    // 0, 1 the right edge and 180.
    for (float side : {0.f, 1.f}) {
        Gradient fade{Colours::air, Colours::air.WithAlpha(0), side * 180};
        window.Pin({side, 0.5f}, {sideMargin, 44}).Fill({.gradient = fade}).solid = false;
    }
    errorText.group = place
                          .Translated(Type::small.In(Colours::slate).Centred(),
                                      Tr("There are no ideas right now. Try again."))
                          .node.Add<Engine::Group>();

    hintButton = b.At(60, 692, 48, 48, Hold::Bottom)
                     .Named("Hint")
                     .Add<IconButtonBase>(IconButtonStyle{.size = 48, .icon = Icons::hint});
    button.group = hintButton->node.Add<Engine::Group>();
}

void RoleplayBotHints::SetData(Data next) {
    data = std::move(next);
    hasBeenUsed = hasTutorialBeenShownDuringThisExercise = false;
    EmptyBar();
    HideAtOnce(bar);
    HideAtOnce(button);
    hintButton->SetData({.onPointerClicked = [this] { OnHintButtonPressed(); }});
}

void RoleplayBotHints::EmptyBar() {
    // Ended first, so that a late answer can't put words into the bar that is being emptied.
    request.End();
    runningIn = Tween();
    // The finger hangs on the bar and not in the scrolled content, so destroying the children
    // below would leave it behind.
    if (swipe) swipe->node.Destroy();
    scrollRect->Content()->DestroyChildren();
    for (auto* content : {&skeletonContainer, &words, &errorText})
        HideAtOnce(*content);
}

// A part is active from the start of its fade in to the end of its fade out. Touches are off as
// soon as this is called, and come back only for a part that is shown, once the delay is over and
// its fade starts. The new fade takes the slot of the last one, so showing and hiding in quick
// succession don't pull at the same alpha.
void RoleplayBotHints::Fade(FadingPart& part, bool shown, float delay) {
    auto& group = *part.group;
    if (shown) group.node.SetActive(true);
    group.blocksTouches = false;
    Tween fade = DOFade(group, shown ? 1 : 0, fadeDuration);
    fade.Delay(delay).OnStart([&group, shown] { group.blocksTouches = shown; });
    fade.OnComplete([&group, shown] { group.node.SetActive(shown); });
    Change(part.fade, fade);
}

void RoleplayBotHints::HideAtOnce(FadingPart& part) {
    // The running fade goes first; it could otherwise raise the alpha again, or switch the node
    // back on when it completes.
    part.fade = Tween();
    part.group->SetAlpha(0);
    part.group->node.SetActive(false);
}

// ---- The button

void RoleplayBotHints::ShowButtonAndResetShownState(float delay) {
    hasBeenUsed = false;
    // With a request still running the button is visible but can't start a second one. ShowError
    // makes it pressable again if nothing comes of the request.
    hintButton->SetInteractable(!request.Active());
    Fade(button, true, delay);
}

void RoleplayBotHints::ShowButtonIfNotUsed(float delay) {
    // Only ShowWords sets the flag, so a request that ended in the error text doesn't count as
    // used.
    if (!hasBeenUsed) ShowButtonAndResetShownState(delay);
}

void RoleplayBotHints::FadeOutButton() {
    Fade(button, false);
}

// ---- The bar

void RoleplayBotHints::OnHintButtonPressed() {
    // Whoever presses the button needs no "Need help?" any more. Set before the tooltips are
    // reset, since that may ask for the delayed tooltip again.
    hasTutorialBeenShownDuringThisExercise = true;
    data.hideAndResetTooltips();
    hintButton->SetInteractable(false);
    EmptyBar();
    Fade(bar, true);
    Fade(skeletonContainer, true);
    data.onBarShowing();
    request =
        data.getHints().Subscribe(data.run->life, [this](const Outcome<Model::List<Model::Text>>& found) {
            std::vector<std::string> hints;
            // A failure has no value, and a list may hold nothing but empty texts; both leave
            // hints empty and lead to the error text. Of three hints with one empty, two are
            // shown.
            if (found.value) {
                for (auto& hint : *found.value)
                    if (!hint.OrEmpty().empty()) hints.push_back(*hint);
            }
            Fade(skeletonContainer, false);
            if (hints.empty())
                ShowError();
            else
                ShowWords(hints);
        });
}

void RoleplayBotHints::ShowWords(const std::vector<std::string>& hints) {
    hasBeenUsed = true;
    FadeOutButton();
    Build row(*scrollRect->Content());
    for (auto& hint : hints) {
        // Dots stand between words only: three hints get two dots. Addresses are compared and not
        // texts, so a hint that equals the first one still gets its dot.
        if (&hint != &hints.front()) row.Sized(dotSize, dotSize).Disc(Colours::dot);
        Label& word = row.Text(Type::smallBold.In(Colours::blue));
        word.SetWrapping(false);
        word.SetPlainText(hint);
    }
    Fade(words, true);
    RunIn();
}

void RoleplayBotHints::RunIn() {
    // The new words need their final widths before the row can be scrolled. It then starts at its
    // far end and runs back to the beginning in half a second. Dragging is off meanwhile, so that
    // a finger and the tween don't both move the row.
    node.RebuildLayout();
    scrollRect->horizontal = false;
    scrollRect->SetHorizontal(1);
    Tween way = To(*scrollRect, &ScrollArea::Horizontal, &ScrollArea::SetHorizontal, 0, runInSeconds);
    way.Delay(runInDelay).OnComplete([this] {
        scrollRect->horizontal = true;
        ShowSwipeTutorialIfNeeded();
    });
    Change(runningIn, way);
}

void RoleplayBotHints::ShowSwipeTutorialIfNeeded() {
    // The order matters: asking the tracker also marks the tutorial as shown. A row that fits into
    // the bar must not use it up, so the width is checked first.
    if (!HasMoreContentThanViewportWidth(*scrollRect, 2 * sideMargin) ||
        !tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::RoleplayBotWordHintsSwipeTutorial))
        return;
    swipe = Build(bar.group->node).Add<SwipeIndicator>();
    swipe->ShowOnce(swipeWay, swipeWay * -1);
}

/// The button is there for another try, unless the learner speaks already.
void RoleplayBotHints::ShowError() {
    hintButton->SetInteractable(true);
    Fade(errorText, true);
}

void RoleplayBotHints::FadeOutWords() {
    request.End();
    runningIn = Tween(); // nobody would see the finger that comes after it
    // Without a bar on screen there is nothing to fade, and onBarHiding isn't told. The request
    // has been ended above in either case.
    if (!bar.group->node.ActiveSelf()) return;
    Fade(bar, false);
    data.onBarHiding();
}

// ---- "Need help?"

void RoleplayBotHints::StartDelayedTooltipIfNeeded() {
    if (!hasTutorialBeenShownDuringThisExercise) data.hintLater(DelayedTooltip());
}

Routine RoleplayBotHints::DelayedTooltip() {
    co_await Seconds(untilTooltip);
    ShowTooltip();
}

void RoleplayBotHints::ShowTooltip() {
    // First: taking the other hints away starts this wait anew.
    hasTutorialBeenShownDuringThisExercise = true;
    data.hideAndResetTooltips();
    tutorialController->ShowTooltipRight_ArrowLeftBottom(
        {.text = localizationContext->GetString("Need help?"),
         .target = hintButton->node,
         .offset = {0, 30},
         .showPrimaryClickIndicator = true});
}

} // namespace Tavro::UI
