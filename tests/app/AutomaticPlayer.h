#pragma once

#include "AppOnPhone.h"
#include "devtools/player/DebugAutoPlayer.h"

namespace Tavro {

/// Plays in the learner's place for as long as it lives. The app has to be a debug build. Only one can listen
/// to the player, so `stops` counts only if the developers' panel is there before.
class AutomaticPlayer {
public:
    AutomaticPlayer(AppOnPhone& phone, float dashboardWait)
        : preferences(phone.Preferences()), player(phone.container.Get<UI::DebugAutoPlayer>()) {
        phone.DontAskForStars();
        preferences.autoPlayDashboardSkipTime.Set(dashboardWait);
        preferences.autoPlayExercises.Set(true);
        player->SetAutoplayState([this] { ++stops; });
    }
    ~AutomaticPlayer() {
        preferences.autoPlayExercises.Set(false);
        player->SetAutoplayState(nullptr);
    }

    int stops = 0; ///< by itself

private:
    UserPreferences& preferences;
    std::shared_ptr<UI::DebugAutoPlayer> player;
};

} // namespace Tavro
