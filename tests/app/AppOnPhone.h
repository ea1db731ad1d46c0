#pragma once

#include "app/compose/OpenApp.h"
#include "core/localisation/MissingTranslationsSink.h"
#include "core/preferences/UserPreferences.h"
#include "engine/net/CurlClient.h"
#include "engine/testing/TestStage.h"
#include "sandbox/Sandbox.h"
#include "session/SceneChanger.h"

#include <gmock/gmock.h>

namespace Tavro {

/// The whole app on a phone, with the sandbox as its backend.
struct AppOnPhone : Engine::TestStage {
    explicit AppOnPhone(Sandbox& sandbox)
        : TestStage({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"}), sandbox(sandbox) {
        device.http.network = &network;
    }

    /// The same phone later: what was stored is still there.
    AppOnPhone(AppOnPhone& before) : AppOnPhone(before.sandbox) {
        device.store.values = before.device.store.values;
    }

    /// Changes build settings; before `Open`.
    void Build(const std::string& json) { device.assets.extra["settings/BuildSettings.json"] = json; }
    void Open() {
        OpenApp(stage, sandbox.Address());
        Advance();
    }

    bool WaitFor(std::string_view what, float seconds = 10) {
        return AdvanceUntil([&] { return Sees(what); }, seconds);
    }
    /// Taps a field, or what shows in it, and writes there.
    void Fill(std::string_view field, std::string_view text) {
        for (auto& thing : Things()) {
            if (thing.text != field) continue;
            TapAt(thing.box.Centre());
            break;
        }
        Type(text);
    }
    Scene ActiveScene() { return container.Get<SceneChanger>()->activeScene.Get(); }
    UserPreferences& Preferences() { return *container.Get<UserPreferences>(); }

    Sandbox& sandbox;
    Engine::CurlClient network{scheduler};
};

} // namespace Tavro
