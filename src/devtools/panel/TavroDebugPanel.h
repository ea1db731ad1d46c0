#pragma once

#include "engine/inject/Inject.h"
#include "engine/motion/Tween.h"
#include "ui/View.h"

namespace Engine {
class ScrollArea;
class Store;
} // namespace Engine
namespace Tavro {
class LoginState;
class SkipQuestionnaireHook;
struct ActiveScene;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class DebugChip;
class TavroDevButtonOverlay;
class TavroEventSystem;

/// The developers' panel. Nobody sees it before a second's hold on the middle of the upper edge, which also
/// closes it again. In debug builds it is there from the start; testers of a Stage build enable it by a
/// hidden trigger.
///
/// Further pages go into the table in `TavroDebugPanel.look.cpp`.
class TavroDebugPanel : public View {
public:
    static constexpr auto KeyDebugActiveTab = "KeyDebugActiveTab";

    /// For the rest of the run.
    void EnableDebug();
    void Expand(bool expand);
    /// Does nothing while a dialog of the phone covers the app.
    void ExpandCollapse();
    void OnClickTab(int tab);

private:
    void OnCreated() override;
    void LookOfPanel(Build b);
    void AddTrigger();
    void ShowTrigger();
    void ShowTab(int tab);

    Inject<const BuildSettings> buildSettings;
    Inject<LoginState> loginState;
    Inject<ActiveScene> activeScene;
    Inject<SkipQuestionnaireHook> signupScene;
    Inject<TavroEventSystem> eventSystem;
    Inject<Store> store;

    Handle<TavroDevButtonOverlay> debugOverlay; ///< until the panel is enabled
    Handle<Node> content;                       ///< made when the panel is enabled
    Handle<ScrollArea> tabs;
    TweenSlot tabsSlide;
    std::vector<Handle<DebugChip>> buttons;
    std::vector<Handle<Node>> panels;
    int openTab = 0;
};

} // namespace Tavro::UI
