#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/preferences/TutorialTracker.h"
#include "engine/reactive/Stream.h"
#include "lesson/FlowTutorialController.h"
#include "model/record/List.h"
#include "ui/View.h"

namespace Engine {
class ScrollArea;
}

namespace Tavro::UI {

class IconButtonBase;
class ScreenRun;
class SwipeIndicator;

/// Help for a learner who doesn't know what to say: a button, and a bar with words that would fit.
/// Covers its screen, so that its parts keep to the lower edge.
class RoleplayBotHints : public View {
public:
    struct Data {
        ScreenRun* run = nullptr; ///< requests and waits end with it
        std::function<void()> onBarShowing;
        std::function<void()> onBarHiding;
        std::function<void(Routine)> hintLater;
        std::function<void()> hideAndResetTooltips; ///< those of the screen: this one wants to show something
        std::function<Stream<Model::List<Model::Text>>()> getHints;
    };
    /// For a new conversation. There is no button before it is offered.
    void SetData(Data next);

    // ---- The button
    void ShowButtonAndResetShownState(float delay);
    /// Unless the learner has seen hints since it was last offered.
    void ShowButtonIfNotUsed(float delay);
    void FadeOutButton();
    /// The turn is over: the bar goes, and hints that come now are dropped.
    void FadeOutWords();

    // ---- "Need help?", at most once in a conversation
    void StartDelayedTooltipIfNeeded();

private:
    /// Takes touches only while it is there to stay.
    struct FadingPart {
        Handle<Engine::Group> group;
        TweenSlot fade;
    };

    void Look(Build b) override;
    void Fade(FadingPart& part, bool shown, float delay = 0);
    static void HideAtOnce(FadingPart& part);

    void EmptyBar();
    void OnHintButtonPressed();
    void ShowWords(const std::vector<std::string>& hints);
    void RunIn();
    void ShowSwipeTutorialIfNeeded();
    void ShowError();
    Routine DelayedTooltip();
    void ShowTooltip();

    Inject<FlowTutorialController> tutorialController;
    Inject<TutorialTracker> tutorialTracker;
    Inject<LocalizationContext> localizationContext;

    Handle<IconButtonBase> hintButton;
    FadingPart button;
    FadingPart bar;
    // One of these in the bar
    FadingPart skeletonContainer;
    FadingPart words;
    FadingPart errorText;
    Handle<ScrollArea> scrollRect; ///< in which the words stand
    Handle<SwipeIndicator> swipe;

    Data data;
    bool hasBeenUsed = false;
    bool hasTutorialBeenShownDuringThisExercise = false;
    Subscription request;
    TweenSlot runningIn;
};

} // namespace Tavro::UI
