#pragma once

#include "app/testing/AppStage.h"
#include "core/localisation/MissingTranslationsSink.h"
#include "sandbox/Sandbox.h"

#include <fstream>
#include <gmock/gmock.h>

namespace Tavro {

/// How often the app sends a request that fails.
constexpr int everyAttempt = 3;
constexpr double never = 1e6;

/// The whole app on a phone, with the sandbox as its backend.
struct AppOnPhone : AppStage {
    explicit AppOnPhone(Sandbox& sandbox) : AppStage(sandbox.Address()), sandbox(sandbox) {}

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

    /// Opens the app and logs in a learner of the sandbox.
    void LogIn(const std::string& learnerKey) {
        Open();
        auto learner = sandbox.LearnerNamed(learnerKey);
        FillLogin(learner.email, learner.password);
        Tap("Iniciar sesión");
    }
    /// The link in a password mail to this learner.
    std::string ResetLinkOf(const std::string& learnerKey) {
        return sandbox.SendResetMail(sandbox.LearnerNamed(learnerKey).email);
    }
    /// The server accepts what is sent and doesn't answer, until it is back.
    void LoseServer() {
        for (int i = 0; i < 1000; ++i)
            silence.Next("", {}, never);
        device.http.network = &silence;
    }
    /// It is gone, and a gateway before it says so.
    void LoseServerBehindGateway(int status) {
        device.http.otherwise = [status](auto&) { return Engine::HttpResponse{.status = status}; };
    }
    void ServerIsBack() {
        device.http.otherwise = nullptr;
        device.http.network = &network;
    }

    Sandbox& sandbox;
    Engine::ScriptedHttp silence{scheduler};
};

} // namespace Tavro
