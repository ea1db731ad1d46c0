#pragma once

#include "app/compose/OpenApp.h"
#include "client/TavroClient.h"
#include "core/localisation/MissingTranslationsSink.h"
#include "core/preferences/UserPreferences.h"
#include "engine/net/CurlClient.h"
#include "engine/testing/TestStage.h"
#include "model/service/Account.h"
#include "sandbox/Sandbox.h"
#include "session/SceneChanger.h"
#include "ui/controls/ButtonBase.h"

#include <fstream>
#include <gmock/gmock.h>

namespace Tavro {

/// How often the app sends a request that fails.
constexpr int everyAttempt = 3;
constexpr double never = 1e6;
/// Settings for `AppOnPhone::Build`.
constexpr auto debugBuild =
    R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.dev", "isDebugMode": true})";

/// The whole app on a phone, with the sandbox as its backend.
struct AppOnPhone : Engine::TestStage {
    explicit AppOnPhone(Sandbox& sandbox)
        : TestStage({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"}), sandbox(sandbox) {
        device.http.network = &network;
    }

    /// The same phone later: what was stored is still there.
    AppOnPhone(AppOnPhone& before) : AppOnPhone(before.sandbox) { TakeOver(before); }
    void TakeOver(AppOnPhone& before) {
        device.store.values = before.device.store.values;
        for (std::string file : {"en.mo", "es.mo"}) {
            if (auto stored = before.device.files.Read(file)) device.files.Write(file, *stored);
        }
    }

    /// Texts of the backend are known only once they are asked for: `./test` ends with those without Spanish.
    ~AppOnPhone() {
        std::ofstream list(TAVRO_BUILD_DIR "/texts-without-spanish.txt", std::ios::app);
        list << device.files.Read("en.json").value_or("");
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
    /// Taps the topmost field with this label and writes there.
    void Fill(std::string_view field, std::string_view text) {
        auto things = Things();
        auto label =
            std::find_if(things.rbegin(), things.rend(), [&](auto& thing) { return thing.text == field; });
        if (label == things.rend()) throw std::runtime_error("No field is called " + std::string(field));
        TapAt(label->box.Centre() - Engine::Vec2{0, 14}); // the label may stand above the text
        Type(text);
    }
    /// From the start to the filled login screen.
    void FillLogin(const std::string& email, const std::string& password) {
        if (!WaitFor("Ya tengo una cuenta"))
            throw std::runtime_error("No get-started screen:\n" + Describe());
        Advance(1);
        Tap("Ya tengo una cuenta");
        Advance(1);
        Fill("Correo electrónico", email);
        Fill("Contraseña", password);
    }
    /// Opens the app and logs in a learner of the sandbox.
    void LogIn(const std::string& learnerKey) {
        Open();
        auto learner = sandbox.LearnerNamed(learnerKey);
        FillLogin(learner.email, learner.password);
        Tap("Iniciar sesión");
    }
    /// The link in a password mail to this learner. The app has to be open.
    std::string ResetLinkOf(const std::string& learnerKey) {
        std::string email = sandbox.LearnerNamed(learnerKey).email;
        std::string before = sandbox.ResetLink(email);
        auto request = Model::Make(Model::ForgotPasswordRequest{.email = email});
        Engine::Lifetime life;
        container.Get<TavroClient>()->UserApi().ForgotPasswordAsync(request).Subscribe(life, nullptr,
                                                                                       nullptr);
        if (!AdvanceUntil([&] { return sandbox.ResetLink(email) != before; }))
            throw std::runtime_error("No mail came");
        return sandbox.ResetLink(email);
    }
    /// The next lessons end without a question how the learner likes the app.
    void DontAskForStars() { device.store.Set("KeyShowRatingScreen", 0); }
    /// Whether the button with this text works.
    bool Works(std::string_view text) {
        for (auto& thing : Things()) {
            auto* button = thing.text == text ? thing.node->GetInParents<UI::ButtonBase>() : nullptr;
            if (button) return button->Interactable();
        }
        return false;
    }
    /// The server accepts what is sent and doesn't answer, until it is back.
    void LoseServer() {
        for (int i = 0; i < 1000; ++i)
            silence.Next("", {}, never);
        device.http.network = &silence;
    }
    void ServerIsBack() { device.http.network = &network; }
    /// What the log has.
    std::vector<std::string> Errors() {
        std::vector<std::string> errors;
        for (auto& line : device.console.Lines())
            if (line.kind == Engine::ConsoleLine::Kind::Error ||
                line.kind == Engine::ConsoleLine::Kind::Exception)
                errors.push_back(line.text);
        return errors;
    }
    Scene ActiveScene() { return container.Get<SceneChanger>()->activeScene.Get(); }
    UserPreferences& Preferences() { return *container.Get<UserPreferences>(); }

    Sandbox& sandbox;
    Engine::CurlClient network{scheduler};
    Engine::ScriptedHttp silence{scheduler};
};

} // namespace Tavro
