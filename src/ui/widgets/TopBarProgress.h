#pragma once

#include "core/util/BoundAction.h"
#include "engine/draw/Group.h"
#include "ui/View.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {

/// What the skip button does: one for all top bars, for only one of them is in use.
struct TopBarSkip {
    BoundAction<> callback;
};

/// Stands over a lesson's screens: back, how far the learner is, and skip. Covers the screen, so that its
/// parts keep to the upper edge; touches beside them go through.
class TopBarProgress : public View {
public:
    struct Data {
        std::function<void()> onBack;
        const char* backIcon = Icons::close; ///< pages that follow each other have an arrow
        bool showSkip = false;
        bool showOtherSkip = false;
    };
    /// The back button waits beyond the right edge for `SlideInPrimaryButtons`.
    void SetData(Data next);

    void ShowProgress(bool show);
    void ShowAll();
    void HideAll();
    void HideInstantly();

    // ---- Back
    void ShowBackButton(bool show);
    void SetBackButtonInteractability(bool interactable) { backButton->SetInteractable(interactable); }
    bool IsBackButtonVisible() const;
    bool IsProgressBarVisible() const;
    bool IsTopbarShowing() const { return IsBackButtonVisible() || IsProgressBarVisible(); }
    void SlideInPrimaryButtons(bool fromLeft, bool skipAnimation = false);
    /// Goes out together with `carrier`, the screen that leaves.
    void SlideOutPrimaryButtons(bool toLeft, Node& carrier);

    // ---- Skip. A callback counts no longer once its screen is gone: `SetSkipCallback({*screen, [...] {}})`.
    /// Each callback works once, until the button is enabled again.
    void SetSkipCallback(BoundAction<> action);
    void EnableSkipButton() { SetSkipButtonInteractability(true); }
    void SetOtherSkipCallback(BoundAction<> action);
    void SetSkipButtonInteractability(bool interactable) { skipButton->SetInteractable(interactable); }
    void RemoveSkipCallback();
    void ToggleSkipVisibility(bool toVisible);

    // ---- Progress
    void SetProgress(float value, bool reviewInProgress = false);
    float GetProgress() const { return progressPrimaryHorizontal->Progress(); }

    /// Ends when the top bar becomes inactive.
    Routine DelayedCall(float seconds, std::function<void()> action);

private:
    /// A part that comes and goes by its alpha.
    struct Fading {
        Handle<Engine::Group> group;
        TweenSlot fade;
        bool wanted = false; ///< there or on its way

        Node& PartNode() const { return group->node; }
        bool Visible() const;
    };

    void Look(Build b) override;
    void OnCreated() override;
    void LateUpdate(float seconds) override;

    void Fade(Fading& part, bool show, float delay, Easing ease);
    void AnimateButton(Fading& part, bool show);
    static void SetAtOnce(Fading& part, bool shown);
    void StandAt(float x);

    Inject<AnimationParams> animationParams;
    Inject<TopBarSkip> skip;
    Data data;

    Handle<Node> primaryParent;
    Handle<IconButtonBase> backButton;
    Handle<ProgressBase> progressPrimaryHorizontal;
    Handle<IconButtonBase> skipButton;
    Handle<IconButtonBase> skipOtherButton;
    Fading back;
    Fading progress;
    Fading skipping;
    Fading skippingOther;

    TweenSlot skipWidth;
    TweenSlot slide;
    TweenSlot filling;
    Handle<Node> carrier;
    float fromCarrier = 0;
};

} // namespace Tavro::UI
