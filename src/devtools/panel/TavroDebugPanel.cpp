#include "devtools/panel/TavroDebugPanel.h"

#include "core/settings/BuildSettings.h"
#include "devtools/panel/DebugRows.h"
#include "devtools/panel/TavroDevButtonOverlay.h"
#include "engine/device/Store.h"
#include "engine/layout/ScrollArea.h"
#include "onboarding/account/SkipQuestionnaireHook.h"
#include "session/state/LoginState.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

static constexpr int firstOpenTab = 8;
static constexpr float slideSeconds = 0.25f;

TavroDebugPanel::TavroDebugPanel() = default;
TavroDebugPanel::~TavroDebugPanel() = default;

void TavroDebugPanel::OnCreated() {
    View::OnCreated();
    if (buildSettings->IsStageBuild()) {
        loginState->Response().Subscribe(life, [this](auto&) { ShowTrigger(); });
        signupScene->hasLeftGetStarted.Subscribe(life, [this](bool) { ShowTrigger(); });
    }
    if (buildSettings->isDebugMode) EnableDebug();
}

/// Never over the pages of a learner.
void TavroDebugPanel::ShowTrigger() {
    bool mayShow = !content && !loginState->IsLoggedIn() && !signupScene->hasLeftGetStarted.Get();
    debugOverlay->node.SetActive(mayShow);
}

void TavroDebugPanel::EnableDebug() {
    if (content) return;
    LookOfPanel(Build(node));
    debugOverlay->node.SetActive(false);
    Expand(false);
    ShowTab(store->Int(KeyDebugActiveTab).value_or(firstOpenTab));
}

void TavroDebugPanel::ExpandCollapse() {
    if (eventSystem->InputEnabled() && !eventSystem->nativePopupOn) Expand(!content->ActiveSelf());
}

void TavroDebugPanel::Expand(bool expand) {
    content->SetActive(expand);
    if (!expand) return;
    content->RebuildLayout(); // the row of tabs didn't know its width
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
        buttons[size_t(i)]->SetInteractable(i != tab);
    }
    float share = float(tab) / float(panels.size() - 1);
    Change(tabsSlide, To(*tabs, &ScrollArea::Horizontal, &ScrollArea::SetHorizontal, share, slideSeconds));
}

} // namespace Tavro::UI
