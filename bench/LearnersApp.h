#pragma once

#include "app/compose/OpenApp.h"
#include "engine/testing/TestStage.h"
#include "session/SceneChanger.h"

/// The app as learners have it, which asks for no switches. There is no backend, but new learners get to the
/// start all the same.
struct LearnersApp : Engine::TestStage {
    LearnersApp() : TestStage({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"}) {
        device.assets.extra["settings/BuildSettings.json"] =
            R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro"})";
        device.http.otherwise = [](auto&) { return Engine::HttpResponse{.status = 404}; };
    }
    void Open() { Tavro::OpenApp(stage, "http://backend.invalid"); }
    void OpenStart() {
        Open();
        Advance();
        container.Get<Tavro::SceneChanger>()->SwitchScene(Tavro::Scene::SignupScene);
    }
};
