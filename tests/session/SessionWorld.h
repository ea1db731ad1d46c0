/*
 * Builds the session's services in the container of a test stage, loads the boot scene and offers
 * shortcuts for signing in, scripting the backend and reading back what was asked. A test queues
 * replies with Answer, lets the stage's time pass and then looks at Paths, Sent or the services
 * from Get. Tokens take their expiry from the stage's clock, so they age with simulated time.
 */
#pragma once

#include "client/BindClient.h"
#include "client/ClientWorld.h"
#include "core/localisation/BindTexts.h"
#include "core/services/ServiceRecorder.h"
#include "engine/scene/Scenes.h"
#include "engine/testing/Base64Text.h"
#include "engine/testing/TestStage.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/AuthenticateUser.h"
#include "session/BindSession.h"
#include "session/SceneChanger.h"
#include "session/TokenRefresher.h"
#include "session/state/LoginState.h"
#include "session/testing/HeldLevelTestState.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace Tavro {

/// The session as the app has it, with empty scenes and a backend that a test scripts.
struct SessionWorld {
    SessionWorld() {
        settings.version = "v1.9.12";
        settings.restBaseUrl = "http://backend";
        container.Bind<BuildSettings>().To(settings);
        container.Bind<TavroAnalytics>().To(analytics);
        container.Bind<OutsideServices, ServiceRecorder>().One<ServiceRecorder>();
        container.Bind<UserPreferences>().One();
        BindTexts(container);
        BindClient(container);
        BindSession(container);
        HeldLevelTestState::Bind(container);
        // Comes after the bindings above and before the first Get.
        container.Start();

        auto& scenes = Get<Engine::Scenes>();
        // Each scene of the table gets an empty builder, so a switch can load it; a test may
        // register a name again to make it fail.
        for (auto& scene : TableOf(Scene{}))
            scenes.Register(std::string(scene.name), [](Engine::Node&) {});
        scenes.Load("SceneChanger")
            .Subscribe(
                life, [](auto&) {}, nullptr);
        stage.Advance();
    }

    template<class T>
    T& Get(const std::string& id = {}) {
        return *container.Get<T>(id);
    }
    UserPreferences& Preferences() { return Get<UserPreferences>(); }

    /// A token that expires so many seconds from now.
    std::string Token(double seconds) const {
        auto expiry = std::chrono::floor<std::chrono::seconds>(stage.device.clock.Utc().time_since_epoch());
        // Whole seconds only: at 1000.7 s, Token(100) expires at 1100. Two calls within one second
        // and with the same argument give equal texts, which tests rely on.
        return "e30." + Base64Url("{\"exp\":" + std::to_string(expiry.count() + int64_t(seconds)) + "}") +
               ".x";
    }
    Model::Ref<Model::LoginResponse> Login(double seconds, Model::UserFeatures features = {}) const {
        // The learner and refresh token are the same in each call, but the objects are new, so a
        // test may alter one without touching another.
        return Make(Model::LoginResponse{
            .token = Token(seconds),
            .refreshToken = "r",
            .user = Make(Model::User{.uuid = *Uuid::Parse("0b9c5d0e-1f5e-4c9e-8a3b-2d1f00112233"),
                                     .email = "mariana@example.org",
                                     .firstName = "Mariana"}),
            .features = Make(std::move(features)),
        });
    }
    /// Signs a learner in whose questionnaire is done.
    void SignIn(Model::UserFeatures features = {}, double seconds = 3600) {
        if (!features.questionnaire)
            features.questionnaire = Make(Model::UserFeaturesQuestionnaire{.completed = true});
        // Skips the comparison with the stored pair; a test can thus sign in again with tokens
        // that expire sooner.
        Get<TokenRefresher>().OnNextSkipCheck(Login(seconds, std::move(features)));
        Preferences().questionnaireCompleted.Set(true);
    }

    /// With a page of each kind; other requests don't look at it.
    static constexpr auto dashboard = R"({"goals":[{"id":1,"courses":[{"id":11}]}],"selectedGoalId":1,
        "practiceDay":{"lessons":[{}]},"personalisedDashboard":{"practiceDay":{"lessons":[{}]}},
        "startingLevelDashboard":{"dashboardItems":[{}]}})";
    // Replies for one path are used in the order they were queued; the delay is in seconds.
    void Answer(const std::string& path, int status, const std::string& body = dashboard, double delay = 0) {
        stage.device.http.Next(path, {.status = status, .body = body}, delay);
    }
    /// The paths of all requests so far, in order.
    std::vector<std::string> Paths() const {
        std::vector<std::string> paths;
        for (auto& request : stage.device.http.Requests())
            paths.push_back(request.address.substr(settings.restBaseUrl.size()));
        return paths;
    }
    long Sent(const std::string& path) const { return std::ranges::count(Paths(), path); }

    HeardAnalytics analytics; // hears of requests that end with the stage
    Engine::TestStage stage{{TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"}};
    Engine::Container& container = stage.container;
    BuildSettings settings;
    // Declared after the stage and so destroyed before it.
    Engine::Lifetime life;

private:
    static std::string Base64Url(std::string_view bytes) {
        std::string text = Engine::ToBase64(bytes);
        std::ranges::replace(text, '+', '-');
        std::ranges::replace(text, '/', '_');
        // Padding is cut off at the first '='. Without one, find gives npos and substr returns the
        // whole text.
        return text.substr(0, text.find('='));
    }
};

} // namespace Tavro
