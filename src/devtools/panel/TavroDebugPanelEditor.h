/*
 * Declares a page whose switches are held in one list instead of a member for each.
 */
#pragma once

#include "core/preferences/UserPreferences.h"
#include "devtools/panel/DebugPage.h"

namespace Tavro::UI {

class DebugSwitch;

/// Switches for those who work on the app.
class TavroDebugPanelEditor : public DebugPage {
private:
    void OnCreated() override;
    void Refresh() override;
    void Add(const char* title, Preference<bool>& preference, std::function<void()> onChanged = nullptr);
    void ShowSceneContainer();

    Inject<UserPreferences> userPreferences;
    // Filled by Add and read by Refresh; the preferences are pointed to, not owned.
    std::vector<std::pair<Handle<DebugSwitch>, Preference<bool>*>> switches;
};

} // namespace Tavro::UI
