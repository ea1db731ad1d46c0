#pragma once

#include "client/api/Apis.h"
#include "engine/inject/Inject.h"

#include <tuple>

namespace Tavro {

class HostResolver;
class ProxyResolver;
class UserAgentResolver;

/// The way to the backend's operations, and the headers that go with every request. Belongs to the main
/// thread.
///
///     client->Create().DashboardApi().GetDashboardWithHttpInfoAsync(request)
class TavroClient {
public:
    static constexpr auto XTavroDeviceid = "X-Tavro-DeviceId";
    static constexpr auto XTavroSessionid = "X-Tavro-SessionId";
    static constexpr auto XTavroClientVersion = "X-Tavro-ClientVersion";
    static constexpr auto Authorization = "Authorization";

    /// Brings the client version and the proxy up to date in all families first.
    TavroClient& Create();

    Api::UserApi& UserApi() { return Get<Api::UserApi>(); }
    Api::FeatureApi& FeatureApi() { return Get<Api::FeatureApi>(); }
    Api::JwtzendeskApi& ZendeskApi() { return Get<Api::JwtzendeskApi>(); }
    Api::RoleplayBotApi& RoleplayBotApi() { return Get<Api::RoleplayBotApi>(); }
    Api::VokonApi& VokonApi() { return Get<Api::VokonApi>(); }
    Api::NlpApi& NlpApi() { return Get<Api::NlpApi>(); }
    Api::FeedbackApi& FeedbackApi() { return Get<Api::FeedbackApi>(); }
    Api::ConfigApi& ConfigApi() { return Get<Api::ConfigApi>(); }
    Api::PersonalizedDashboardApi& PersonalizedDashboardApi() { return Get<Api::PersonalizedDashboardApi>(); }
    Api::DashboardApi& DashboardApi() { return Get<Api::DashboardApi>(); }
    Api::StartingLevelTestApi& StartingLevelTestApi() { return Get<Api::StartingLevelTestApi>(); }
    Api::EventApi& EventApi() { return Get<Api::EventApi>(); }
    Api::QuestionnaireApi& QuestionnaireApi() { return Get<Api::QuestionnaireApi>(); }
    Api::ExerciseApi& ExerciseApi() { return Get<Api::ExerciseApi>(); }

    // In all families. One family alone is changed through its own `SetHeader` and `RemoveHeader`.
    void SetHeader(const std::string& header, const std::string& value);
    void SetProxy(const std::string& proxy);
    void SetDeviceId(const std::string& deviceId) { SetHeader(XTavroDeviceid, deviceId); }
    void SetSessionId(const std::string& sessionId) { SetHeader(XTavroSessionid, sessionId); }
    void SetJwtToken(const std::string& token) { SetHeader(Authorization, "Bearer " + token); }
    /// The header stays, without a token.
    void Logout() { SetJwtToken(""); }

private:
    template<class... Families>
    using Made = std::tuple<std::unique_ptr<Families>...>;

    /// Made at its first use, and kept: the address and the user agent don't change afterwards.
    template<class Family>
    Family& Get() {
        auto& family = std::get<std::unique_ptr<Family>>(families);
        if (!family) family = std::make_unique<Family>(*http, *scheduler, NewConfiguration());
        return *family;
    }
    Client::Configuration NewConfiguration() const;
    void ForEach(const std::function<void(Api::ApiFamily&)>& change);

    Engine::Inject<Engine::HttpClient> http;
    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<HostResolver> hostResolver;
    Engine::Inject<UserAgentResolver> userAgentResolver;
    Engine::Inject<ProxyResolver> proxyResolver;
    Made<Api::UserApi, Api::FeatureApi, Api::JwtzendeskApi, Api::RoleplayBotApi, Api::VokonApi, Api::NlpApi,
         Api::FeedbackApi, Api::ConfigApi, Api::PersonalizedDashboardApi, Api::DashboardApi,
         Api::StartingLevelTestApi, Api::EventApi, Api::QuestionnaireApi, Api::ExerciseApi>
        families;
};

} // namespace Tavro
