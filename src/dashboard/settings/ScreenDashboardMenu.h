#pragma once

#include "engine/device/Clock.h"
#include "ui/screens/Screen.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro {
class LoginState;
class Zendesk;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class Dimmer;
class ScreenDashboardSettings;

/// The menu that comes in from the left and pushes the dashboard aside.
///
/// Menu and settings make one movement at a time. A tap that would start a second one does nothing.
class ScreenDashboardMenu : public Screen {
public:
    explicit ScreenDashboardMenu(Node& dashboard);

    struct Data {
        /// The way to the goals, once the menu has closed. Dashboards without goals leave it out.
        std::function<void()> scrollToBottom;
    };
    void SetData(Data next);

    void Show();
    void Hide() { Close({}); }

private:
    void Look(Build b) override;
    void LookOfItems(Build panel);
    Sequence Slide(bool in, float seconds);
    /// Open, with nothing that moves or covers it.
    bool AtRest() const;
    void Close(std::function<void()> then);
    /// Halted app time would halt the menu, too.
    void ActiveIfPaused();

    void OnShowFeedBack();
    void OnShowSettings();
    void OnMoveToGoal();

    Inject<AnimationParams> animationParams;
    Inject<const BuildSettings> buildSettings;
    Inject<Clock> clock;
    Inject<LoginState> loginState;
    Inject<Zendesk> zendesk;
    Handle<Node> dashboardTransform;
    Handle<Node> panel;
    Handle<Dimmer> bgDimmer;
    Handle<Node> changeGoal;
    Handle<ScreenDashboardSettings> screenSettings;
    Data data;
    TweenSlot slide;
    Lifetime untilNextStep; ///< while the learner does nothing else
};

} // namespace Tavro::UI
