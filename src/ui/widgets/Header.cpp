/*
 * Builds the top bar from a spacer as high as the notch and, below it, a strip with the back
 * button and the progress bar. The header hangs from the top edge of its parent and takes its
 * height from these two. Showing and hiding only changes alpha and touches, so its layout and
 * GetHeight keep working while it is invisible.
 */
#include "ui/widgets/Header.h"

#include "core/device/Notch.h"
#include "engine/device/Display.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {
namespace {

constexpr float contentHeight = 56;
constexpr float coverSeconds = 0.5f;

} // namespace

// ---- Back button

void HeaderButtonsArea::Look(Build b) {
    node.rect.Fill();
    backButton = b.Named("Back").At(4, 6, Space::touch, Space::touch).Add<IconButtonBasicSmallBack>();
}

void HeaderButtonsArea::SetBackButtonAction(std::function<void()> action) {
    backButton->SetData({.onPointerClicked = std::move(action)});
}

// ---- Progress bar

void HeaderProgressBar::Look(Build b) {
    progressBar = b.Inset({}).Add<ProgressPrimaryHorizontal>();
    Build cover = b.Plate(Plate::page);
    progressBarCover = cover;
    // With the pivot on the right edge, a shrinking width uncovers the bar from its left end.
    progressBarCover->rect.SetPivot({1, 0.5f});
    progressBarCover->SetActive(false);
}

void HeaderProgressBar::AnimateProgressTo(float progress) {
    // Starts from the progress shown now, so a new target during a running animation causes no
    // jump.
    Change(filling, To(*progressBar, &ProgressBase::Progress, &ProgressBase::SetProgress, progress,
                       animationParams->topbarProgressAnimationDuration));
}

void HeaderProgressBar::AnimateCoverOut() {
    // Once the cover is away there is nothing to animate, until RestoreCover brings it back.
    if (!progressBarCover->ActiveSelf()) return;
    Change(uncovering, DOWidth(*progressBarCover, 0, coverSeconds).Ease(Easing::InOutExpo).OnComplete([this] {
        progressBarCover->SetActive(false);
    }));
}

void HeaderProgressBar::RestoreCover() {
    // The running tween has to go first, or it would keep shrinking the restored cover and then
    // switch it off.
    uncovering = Tween();
    progressBarCover->SetActive(true);
    progressBarCover->rect.Fill();
}

// ---- Header

void Header::Look(Build b) {
    node.rect.SetAnchors({0, 1}, {1, 1});
    node.rect.SetPivot({0.5f, 1});
    node.rect.SetPosition({});
    node.rect.SetSizeDelta({});
    node.Add<VerticalGroup>(LinearStyle{.expandWidth = true});
    node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    wholeHeaderCanvasGroup = node.Add<Engine::Group>();

    Build notch = b.Named("NotchPadding").Sized(0, 0).Box();
    notchPadding = notch;
    Build parts = b.Sized(Stage::canvasWidth, contentHeight).Box();
    progress = parts.At(50, 24, 310, 8).Add<HeaderProgressBar>();
    buttons = parts.Add<HeaderButtonsArea>();
    ShowWholeHeader(false);
}

void Header::ShowWholeHeader(bool show) {
    wholeHeaderCanvasGroup->SetAlpha(show ? 1 : 0);
    // Alpha alone would leave an invisible header that still catches touches.
    wholeHeaderCanvasGroup->blocksTouches = show;
    FitNotchPadding();
}

float Header::GetHeight() const {
    float height = node.rect.Height();
    log.Verbose("Header GetHeight(): {height}", height);
    return height;
}

void Header::FitNotchPadding() {
    // Needs a started header and a parent with a height. Calls that come too early do nothing, and
    // OnFirstFrame makes up for them.
    if (!Started()) return;
    float canvas = node.Parent()->rect.Height();
    float notch = Notch::GetNotchHeightForReferenceHeight(node.stage.device.display.screen.Get(), canvas);
    log.Verbose("Header: Parent rect height {height}", canvas);
    log.Verbose("Header: Notch height in canvas space {height}", notch);
    notchPadding->Get<LayoutElement>()->SetMinHeight(notch).SetPreferredHeight(notch);
}

} // namespace Tavro::UI
