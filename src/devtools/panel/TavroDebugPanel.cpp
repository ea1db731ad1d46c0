/*
 * Decides when the developers' panel exists and which of its pages is seen. A debug build makes it
 * at once, while a Stage build first gets a trigger that appears only in certain scenes without a
 * login; other builds get neither. EnableDebug builds the content once and selects the last used
 * tab. From then on Expand shows or hides the content, and ShowTab keeps pages, tab buttons and
 * the scroll position in agreement through openTab.
 */
#include "devtools/panel/TavroDebugPanel.h"

#include "core/settings/BuildSettings.h"
#include "devtools/panel/DebugRows.h"
#include "devtools/panel/TavroDevButtonOverlay.h"
#include "engine/device/Store.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "onboarding/account/SkipQuestionnaireHook.h"
#include "session/state/LoginState.h"
#include "session/state/UserInterfaceState.h"
#include "ui/screens/TavroEventSystem.h"

#include <algorithm>

namespace Tavro::UI {

// An index into the table of pages, where 8 is "Settings". Inserting a page before it shifts this
// number and the meaning of a stored tab.
static constexpr int firstOpenTab = 8;
static constexpr float slideSeconds = 0.25f;

void TavroDebugPanel::OnCreated() {
    View::OnCreated();
    node.rect.Fill();
    if (buildSettings->isDebugMode)
        EnableDebug();
    else if (buildSettings->IsStageBuild())
        AddTrigger();
}

void TavroDebugPanel::AddTrigger() {
    debugOverlay = Build(node).Add<TavroDevButtonOverlay>();
    debugOverlay->SetData({[this] { EnableDebug(); }});
    loginState->Response().Subscribe(life, [this](auto&) { ShowTrigger(); });
    activeScene->scene.Subscribe(life, [this](Scene) { ShowTrigger(); });
    signupScene->showsGetStarted.Subscribe(life, [this](bool) { ShowTrigger(); });
}

/// On the get-started screen, and while the app starts, which may fail. Never over the pages of a learner.
void TavroDebugPanel::ShowTrigger() {
    // The subscriptions last as long as the panel, but EnableDebug destroys the trigger, so later
    // changes of scene or login still arrive here.
    if (!debugOverlay) return;
    Scene scene = activeScene->scene.Get();
    bool isAtGetStarted = scene == Scene::SignupScene && signupScene->showsGetStarted.Get();
    debugOverlay->node.SetActive(!loginState->IsLoggedIn() &&
                                 (scene == Scene::SceneChanger || isAtGetStarted));
}

void TavroDebugPanel::EnableDebug() {
    // LookOfPanel sets content, so a second call changes nothing and no second set of pages is
    // built.
    if (content) return;
    if (debugOverlay) debugOverlay->node.Destroy();
    LookOfPanel(Build(node));
    node.stage.input.alwaysEnabled = node; // while the automatic player works, pages slide all the time
    ShowTab(store->Int(KeyDebugActiveTab).value_or(firstOpenTab));
}

void TavroDebugPanel::ExpandCollapse() {
    if (!eventSystem->nativePopupOn) Expand(!content->ActiveSelf());
}

void TavroDebugPanel::Expand(bool expand) {
    content->SetActive(expand);
    if (!expand) return;
    content->RebuildLayout(); // the row of tabs didn't know its width
    // Comes after activation and layout, because the scroll position of the tabs depends on their
    // width.
    ShowTab(openTab);
}

void TavroDebugPanel::OnClickTab(int tab) {
    store->Set(KeyDebugActiveTab, tab);
    ShowTab(tab);
}

void TavroDebugPanel::ShowTab(int tab) {
    openTab = tab;
    for (int i = 0; i < int(panels.size()); ++i) {
        panels[size_t(i)]->SetActive(i == tab);
        // The open tab's button can't be pressed again.
        buttons[size_t(i)]->SetInteractable(i != tab);
    }
    // Spreads the tabs evenly over the scroll range: with 12 pages, tab 8 gives 8 / 11, about
    // 0.73. The clamp holds a stored number beyond the table at the right end. The division needs
    // at least two pages.
    float share = std::clamp(float(tab) / float(panels.size() - 1), 0.f, 1.f);
    Change(tabsSlide, To(*tabs, &ScrollArea::Horizontal, &ScrollArea::SetHorizontal, share, slideSeconds));
}

} // namespace Tavro::UI
