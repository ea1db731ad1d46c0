#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "engine/device/DesktopDevice.h"
#include "engine/testing/TestStage.h"
#include "session/SceneChanger.h"

namespace Tavro {

/// Settings for `AppStage::Build`.
constexpr auto debugBuild =
    R"({"version": "v1.0.0", "versionLabel": "debug", "bundleIdentifier": "app.tavro.dev", "isDebugMode": true})";

/// The whole app without a window, and what every learner does in it. The backend is real.
class AppStage : public Engine::TestStage {
public:
    explicit AppStage(std::string backend);

    /// Changes build settings; before `Open`.
    void Build(const std::string& json) { device.assets.extra["settings/BuildSettings.json"] = json; }
    void Open();

    bool WaitFor(std::string_view what, float seconds = 10);
    /// What this English source is in the app's language.
    std::string Says(std::string_view source) {
        return container.Get<LocalizationContext>()->GetString(source);
    }
    /// Whether the button with this text works.
    bool Works(std::string_view text);
    /// Taps the topmost field with this label and writes there, in place of what it has.
    void Fill(std::string_view field, std::string_view text);
    /// From the start to the filled login screen.
    void FillLogin(const std::string& email, const std::string& password);
    /// The next lessons end without a question how the learner likes the app.
    void DontAskForStars() { device.store.Set("KeyShowRatingScreen", 0); }

    Scene ActiveScene() { return container.Get<SceneChanger>()->activeScene.Get(); }
    UserPreferences& Preferences() { return *container.Get<UserPreferences>(); }
    /// What the log has.
    std::vector<std::string> Errors() const { return device.console.Errors(); }

    Engine::SystemClock realTime; ///< for real sockets
    Engine::CurlClient network{scheduler, realTime};

private:
    std::string backend;
};

/// Screens on which pages are looked at, by their height: a phone with a notch (812), a low one (667), and a
/// window, where nothing covers the edges.
void TakeScreen(Engine::TestStage& phone, int height);

} // namespace Tavro
