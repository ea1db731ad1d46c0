/*
 * Surrounds the client with a test device, virtual time and recorded analytics for tests to share.
 * ClientWorld binds its own members into a container, and itself as HeldConfiguration and
 * TokenRenewal, so a test steers both through the fields configuration and renew. Tests subscribe
 * with life, then call Settle for work that needs no time or AdvanceTo to let timers fire.
 */
#pragma once

#include "client/HostResolver.h"
#include "client/ProxyResolver.h"
#include "client/TavroClient.h"
#include "client/UserAgentResolver.h"
#include "client/core/ApiException.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/AnalyticsRow.h"
#include "core/analytics/TavroAnalytics.h"
#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"
#include "model/service/ClientConfig.h"
#include "model/service/SignIn.h"

#include <algorithm>
#include <cmath>

namespace Tavro {

/// Keeps each event as a line: its name and its values.
class HeardAnalytics : public TavroAnalytics {
public:
    std::vector<std::string> events;

    void SetUserId(const std::string&) override {}
    // Compares only the start of each line, so an event whose name begins with another's name is
    // counted for both.
    size_t Count(const std::string& event) const {
        return std::ranges::count_if(events, [&](auto& line) { return line.starts_with(event); });
    }

private:
    void Report(const Call& call) override {
        // An event "x" with the values "a" and 3 becomes "x a 3". A row without an event name
        // gives a line that starts with the values.
        std::string line = call.row.event ? call.row.event : "";
        for (auto& value : call.values) {
            if (auto* text = std::get_if<std::string>(&value))
                line += " " + *text;
            else
                line += " " + std::to_string(std::get<int64_t>(value));
        }
        events.push_back(line);
    }
    void ReportRequestError(const Call& call, const std::exception_ptr&) override { Report(call); }
    void ReportPopup(const Call& popup, const Call&, const std::exception_ptr&) override { Report(popup); }
    const ActiveExercise& Exercise() const override { throw std::logic_error("no lesson runs"); }
};

/// Everything around the client, in virtual time. Time moves from one timer to the next and stands still
/// while workers are busy.
struct ClientWorld : HeldConfiguration, TokenRenewal {
    explicit ClientWorld(const std::string& address = "http://backend") {
        settings.version = "v1.4.2";
        settings.restBaseUrl = address;
        container.Bind<Engine::Scheduler>().To(scheduler);
        container.Bind<Engine::HttpClient>().To(device.http);
        container.Bind<Engine::Clock>().To(device.clock);
        container.Bind<Engine::Store>().To(device.store);
        container.Bind<Engine::Random>().To(device.random);
        container.Bind<Engine::Platform>().To(device.platform);
        container.Bind<BuildSettings>().To(settings);
        container.Bind<UserPreferences>().One();
        container.Bind<TavroAnalytics>().To(analytics);
        container.Bind<HeldConfiguration>().To(*this);
        container.Bind<TokenRenewal>().To(*this);
        container.Bind<HostResolver>().One();
        container.Bind<UserAgentResolver>().One();
        container.Bind<ProxyResolver>().One();
        container.Bind<TavroClient>().One();
        container.Bind<ObservableRequestFactory>().One();
        container.Bind<ObservableSessionItemProvider>().One();
    }
    // Closes the scheduler while all members still exist, since they are destroyed only after this
    // body.
    ~ClientWorld() { scheduler.Close(); }

    template<class T>
    T& Get() {
        return *container.Get<T>();
    }
    TavroClient& Client() { return Get<TavroClient>().Create(); }
    ObservableRequestFactory& Requests() { return Get<ObservableRequestFactory>(); }
    double Now() const { return device.clock.Steady(); }
    // Rounds, because a sum of binary fractions may fall just short of a whole millisecond and a
    // plain cast would cut it off.
    int NowMillis() const { return int(std::lround(Now() * 1000)); }

    // Steps from timer to timer, so each runs at its own time. From 0 to 10 with a timer at 3, the
    // clock goes to 3, the timer runs, and what it started is settled before the next step is
    // chosen. The lower bound of zero keeps the clock from going back when a timer is overdue or
    // the target is past.
    void AdvanceTo(double seconds) {
        for (;;) {
            Settle();
            double next = std::min(scheduler.NextTimer(), seconds);
            device.clock.Advance(std::max(0.0, next - Now()));
            scheduler.Run(Now());
            if (next >= seconds) break;
        }
        Settle();
    }
    /// Runs all that needs no time.
    void Settle() {
        while (scheduler.HasPending() || scheduler.HasMainTasks()) {
            scheduler.WaitForMain(1);
            scheduler.Run(Now());
        }
    }

    // What the session would say.
    Model::Ref<Model::ConfigResponse> Current() const override { return configuration; }
    // Calls renew at once, not at subscription. If it throws, the exception leaves this method and
    // no stream is returned.
    Engine::Stream<Engine::Done> Renew() override {
        renew();
        return Engine::Stream<Engine::Done>::Of({});
    }
    // Sets the token in both places that hold it, the client's headers and the stored preferences,
    // so that they agree.
    void UseToken(const std::string& token) {
        Client().SetJwtToken(token);
        Get<UserPreferences>().jwtToken.Set(token);
    }

    // Declared before the device, which is built with it. Members are destroyed in reverse order,
    // so life goes first and the scheduler last.
    Engine::Scheduler scheduler{2};
    Engine::TestDevice device{scheduler};
    BuildSettings settings;
    HeardAnalytics analytics;
    // Null until a test sets it, and Current() then returns null too.
    Model::Ref<Model::ConfigResponse> configuration;
    std::function<void()> renew = [] {}; ///< after a refused request; may throw
    Engine::Container container;
    Engine::Lifetime life;
};

} // namespace Tavro
