#pragma once

#include "core/log/Logger.h"
#include "ui/View.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {

class HeaderButtonsArea : public View {
public:
    void ShowBack(bool show) { backButton->node.SetActive(show); }
    void SetBackButtonAction(std::function<void()> action);

private:
    void Look(Build b) override;
    Handle<IconButtonBase> backButton;
};

class HeaderProgressBar : public View {
public:
    void Show(bool show) { progressBar->node.SetActive(show); }
    void AnimateProgressTo(float progress);
    /// Lets the bar appear from its left end.
    void AnimateCoverOut();
    void RestoreCover();

private:
    void Look(Build b) override;

    Inject<AnimationParams> animationParams;
    Handle<ProgressPrimaryHorizontal> progressBar;
    Handle<Node> progressBarCover;
    TweenSlot filling;
    TweenSlot uncovering;
};

/// The top of the questionnaire and the sign-up: back, and how far the learner is. Invisible until
/// `ShowWholeHeader`.
class Header : public View {
public:
    struct Data {
        std::function<void()> onBack;
    };
    void SetData(Data next) { buttons->SetBackButtonAction(std::move(next.onBack)); }
    void ShowWholeHeader(bool show);
    /// With the room for the notch.
    float GetHeight() const;

    HeaderProgressBar& Progress() const { return *progress; }
    HeaderButtonsArea& Buttons() const { return *buttons; }

private:
    static constexpr Logger log = LogFactory::Create<Header>();

    void Look(Build b) override;
    void OnFirstFrame() override { FitNotchPadding(); }
    void FitNotchPadding();

    Handle<HeaderProgressBar> progress;
    Handle<HeaderButtonsArea> buttons;
    Handle<Node> notchPadding;
    Handle<Engine::Group> wholeHeaderCanvasGroup;
};

} // namespace Tavro::UI
