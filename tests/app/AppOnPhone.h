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

/// The first requests for a path arrive late, also when the app has given them up; others overtake them.
struct Detour : Engine::HttpClient {
    Detour(Engine::HttpClient& network, Engine::Scheduler& scheduler)
        : network(network), scheduler(scheduler) {}

    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override {
        if (times == 0 || !request.address.ends_with(path)) return network.Send(request, done, thread);
        --times;
        scheduler.After(life, seconds, [=, this] { network.Send(request, done, thread); });
        return {};
    }
    std::string path;
    double seconds = 0;
    int times = 0;

private:
    Engine::HttpClient& network;
    Engine::Scheduler& scheduler;
    Engine::Lifetime life;
};

/// The whole app on a phone, with the sandbox as its backend.
struct AppOnPhone : AppStage {
    /// Time goes by for the sandbox whenever it does for one of its phones, whatever their clocks show.
    explicit AppOnPhone(Sandbox& sandbox) : AppStage(sandbox.Address()), sandbox(sandbox) {
        sandbox.BeginAt(device.clock.Utc());
        device.clock.SetUtc(std::chrono::floor<std::chrono::milliseconds>(sandbox.Now()));
        device.clock.onAdvance = [&sandbox](double seconds) {
            sandbox.PassTime(std::chrono::duration<double>(seconds));
        };
    }

    /// The same phone later: what was stored is still there, and its clock is as wrong as before.
    AppOnPhone(AppOnPhone& before) : AppOnPhone(before.sandbox) { TakeOver(before); }
    void TakeOver(AppOnPhone& before) {
        device.clock.SetUtc(before.device.clock.Utc());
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
    /// The link in a new password mail to this learner.
    std::string ResetLinkOf(const std::string& learnerKey) { return sandbox.SendResetMail(learnerKey); }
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
    /// The next requests there take a `Detour` of so many seconds.
    void HoldUp(const std::string& path, double seconds, int times = 1) {
        detour.path = path;
        detour.seconds = seconds;
        detour.times = times;
        device.http.network = &detour;
    }
    void ServerIsBack() {
        device.http.otherwise = nullptr;
        device.http.network = &network;
    }

    Sandbox& sandbox;
    Engine::ScriptedHttp silence{scheduler};
    Detour detour{network, scheduler};
};

} // namespace Tavro
