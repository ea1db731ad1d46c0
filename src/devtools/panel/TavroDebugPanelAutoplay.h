#pragma once

#include "core/preferences/UserPreferences.h"
#include "devtools/panel/DebugPage.h"

namespace Engine {
class Console;
}

namespace Tavro::UI {

class DebugAutoPlayer;
class DebugChoice;
class DebugField;
class DebugSwitch;

/// Switches the automatic player on and tunes it.
class TavroDebugPanelAutoplay : public DebugPage {
    void OnCreated() override;
    void Refresh() override;
    Handle<DebugField> AddWait(const char* title, Preference<float>& wait);
    void AddModes();
    void ChooseMode(size_t option);
    void UpdateSettingsToAutoPlayer();

    Inject<UserPreferences> userPreferences;
    Inject<DebugAutoPlayer> autoPlayer;
    Inject<Console> console;

    bool plays = false; ///< the player may have stopped by itself, which isn't stored
    Handle<DebugSwitch> autoplay;
    Handle<DebugField> dashboardWait;
    Handle<DebugField> exerciseWait;
    Handle<DebugChoice> stopAt;
    std::vector<std::string> modes; ///< the first one is none
};

} // namespace Tavro::UI
