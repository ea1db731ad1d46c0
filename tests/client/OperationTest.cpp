/*
 * Checks the requests that leave the client and how answers, errors and settings come back, all
 * against a test device without a network. OperationTest's Call subscribes, moves virtual time and
 * turns the outcome into one line of text, while Last and Header look at the newest request
 * recorded. Answers are queued by path before a call; what isn't queued gets an empty 204. The
 * later tests build a ClientWorld of their own and cover configuration, feature flags, validators,
 * media types and the proxy.
 */
#include "ClientWorld.h"

#include "client/FeatureFlagsService.h"
#include "client/Validator.h"
#include "client/core/ClientUtils.h"
#include "model/service/Account.h"
#include "model/service/Dashboard.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

/// What callers read in an error: also what the backend told.
static std::string WhatOf(const std::exception_ptr& error) {
    // Rethrowing is the only way to reach the exception behind the pointer. One that doesn't
    // derive from std::exception passes on to the caller.
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    }
}

/// What leaves the client, and what comes back from an answer.
class OperationTest : public testing::Test {
protected:
    OperationTest() {
        world.device.http.otherwise = [](const auto&) { return Engine::HttpResponse{.status = 204}; };
    }
    /// The outcome as a text.
    template<class T>
    std::string Call(const Engine::Stream<Client::ApiResponse<T>>& stream) {
        // Returned unchanged if the stream stays silent. A value gives the status, a space and the
        // error text, so a plain 204 reads "204 " with the space at its end; an error gives its
        // message alone.
        std::string heard = "nothing";
        stream.Subscribe(world.life, [&](const auto& outcome) {
            heard = outcome.value ? std::to_string(outcome.value->statusCode) + " " + outcome.value->errorText
                                  : WhatOf(outcome.error);
        });
        // Two hundred virtual seconds leave room for timers to run out and cost no real waiting.
        world.AdvanceTo(world.Now() + 200);
        return heard;
    }
    // Needs at least one recorded request, since back() on an empty list is undefined.
    Engine::HttpRequest Last() const { return world.device.http.Requests().back(); }
    std::string_view Header(const char* name) const {
        // The view returned points into this copy, so the copy is kept in a member. It holds only
        // until the next call of Header.
        last = Last();
        return last.headers.Get(name);
    }

    ClientWorld world;
    mutable Engine::HttpRequest last;
};

TEST_F(OperationTest, WritesPathAndQuery) {
    auto& client = world.Client();
    auto flag = Make(Model::FeatureFlagRequest{.trafficId = "t"});
    // The slash is escaped as well, so the name stays a single part of the path.
    Call(client.FeatureApi().FeatureFlagWithHttpInfoAsync({"a/b c", flag}));
    EXPECT_EQ(Last().address, "http://backend/feature/a%2Fb%20c");
    Call(client.ConfigApi().GetConfigWithHttpInfoAsync({.version = "1&2", .osLanguage = "Español"}));
    // The ampersand is escaped so that it doesn't start a new parameter, and "ñ" becomes its two
    // UTF-8 bytes, C3 and B1.
    EXPECT_EQ(Last().address, "http://backend/config?version=1%262&osLanguage=Espa%C3%B1ol");
    Call(client.ConfigApi().GetConfigWithHttpInfoAsync());
    EXPECT_EQ(Last().address, "http://backend/config");
    // An empty text is still a value and is written as "version=", whereas an absent one leaves
    // the parameter out altogether.
    Call(client.ConfigApi().GetConfigWithHttpInfoAsync({.version = ""}));
    EXPECT_EQ(Last().address, "http://backend/config?version=");
    EXPECT_EQ(Last().method, "GET");
    EXPECT_FALSE(Last().body || Last().headers.Has("Content-Type"));
}

TEST_F(OperationTest, ABodyMayBeAbsent) {
    Call(world.Client().ExerciseApi().StartExerciseWithHttpInfoAsync());
    EXPECT_EQ(Last().method, "POST");
    EXPECT_FALSE(Last().body);
    EXPECT_EQ(Header("Accept"), "application/json");
    // A POST names its content type even without a body, unlike the GET above.
    EXPECT_EQ(Header("Content-Type"), "application/json");
}

TEST_F(OperationTest, NothingIsSentWithoutARequiredParameter) {
    auto& client = world.Client();
    auto recording = Engine::ShareBytes("RIFF");
    std::string missing = "Missing required parameter ";
    // The first parameter missing is the one named: with nothing given it is 'feature', and once
    // that is set it is 'body'.
    EXPECT_EQ(Call(client.FeatureApi().FeatureFlagWithHttpInfoAsync()),
              missing + "'feature' when calling FeatureApi->FeatureFlag");
    EXPECT_EQ(Call(client.FeatureApi().FeatureFlagWithHttpInfoAsync({.feature = "f"})),
              missing + "'body' when calling FeatureApi->FeatureFlag");
    EXPECT_EQ(Call(client.VokonApi().VokonWithHttpInfoAsync()),
              missing + "'audioSample' when calling VokonApi->Vokon");
    EXPECT_EQ(Call(client.RoleplayBotApi().RpbTranscriptionWithHttpInfoAsync({.audioSample = recording})),
              missing + "'vokonMetaData' when calling RoleplayBotApi->RpbTranscription");
    // The blocking form throws what the stream delivers as an error.
    EXPECT_THROW(client.VokonApi().Vokon(), Client::ApiException);
    // All the calls above failed before anything reached the HTTP client.
    EXPECT_THAT(world.device.http.Requests(), ElementsAre());
}

TEST_F(OperationTest, ARecordingGoesBeforeItsDescription) {
    auto recording = Engine::ShareBytes("RIFF");
    Call(world.Client().VokonApi().VokonWithHttpInfoAsync({.audioSample = recording, .vokonMetaData = "{}"}));
    // A copy, because Last() returns a temporary whose parts would be gone after this statement.
    auto parts = Last().parts;
    ASSERT_EQ(parts.size(), 2);
    EXPECT_EQ(parts[0].name + " " + parts[0].fileName, "audioSample no_file_name_provided");
    EXPECT_EQ(parts[0].bytes, recording); // the very same bytes, which all attempts share
    EXPECT_EQ(parts[1].name + " " + *parts[1].bytes, "vokonMetaData {}");
}

TEST_F(OperationTest, HeadersGoWithEveryFamilyButOneMayDiffer) {
    world.device.platform.kind = Engine::PlatformKind::Android;
    // The line break must not reach the header, where the rest would become a header of its own.
    // It is dropped, and the text on both sides is joined to "Android 14X-Evil: 1".
    world.device.platform.system = "Android 14\r\nX-Evil: 1";
    auto& client = world.Client();
    client.SetDeviceId("d1");
    client.SetJwtToken("t1");
    Call(client.UserApi().DeleteUserWithHttpInfoAsync());
    EXPECT_EQ(Header("X-Tavro-DeviceId"), "d1");
    EXPECT_EQ(Header("X-Tavro-ClientVersion"), "Tavro/v1.4.2");
    EXPECT_EQ(Header("Authorization"), "Bearer t1");
    EXPECT_EQ(Header("User-Agent"), "Android/Android 14X-Evil: 1");

    // Both changes stay within one family of calls: events lose the authorization, which the
    // dashboard still sends, and the header set for users doesn't appear on events.
    client.EventApi().RemoveHeader("Authorization");
    client.UserApi().SetHeader("X-Tavro-RafflePD", "off");
    Call(client.EventApi().SendEventWithHttpInfoAsync());
    EXPECT_FALSE(Last().headers.Has("Authorization") || Last().headers.Has("X-Tavro-RafflePD"));
    Call(client.DashboardApi().GetDashboardWithHttpInfoAsync());
    EXPECT_EQ(Header("Authorization"), "Bearer t1");
    // Gives every family an empty token again, also the events, whose header had been removed.
    client.Logout();
    Call(client.EventApi().SendEventWithHttpInfoAsync());
    EXPECT_EQ(Header("Authorization"), "Bearer ");
}

TEST_F(OperationTest, OnlyAStatusIsAnError) {
    auto& api = world.Client().ExerciseApi();
    // Queues one answer and makes one call, so each line below stands for itself.
    auto outcome = [&](Engine::HttpResponse answer) {
        world.device.http.Next("/exercise", std::move(answer));
        return Call(api.ExerciseWithHttpInfoAsync());
    };
    // The border lies at 400: a 399 is still a value, and a 401 is an error with the body in its
    // message. Without any answer the outcome is a value with status 0, and a timeout always reads
    // as a cancelled task, whatever text came with it.
    EXPECT_EQ(outcome({.status = 399}), "399 ");
    EXPECT_EQ(outcome({.status = 204}), "204 ");
    EXPECT_EQ(outcome({.error = "no route"}), "0 no route");
    EXPECT_EQ(outcome({.error = "slow", .timedOut = true}), "0 A task was canceled.");
    EXPECT_EQ(outcome({.status = 401, .body = "why"}), "Error calling Exercise: why");
    EXPECT_EQ(outcome({.status = 404, .body = "<html>"}), "Error calling Exercise: <html>");
}

TEST_F(OperationTest, WhatTellsAboutTheLearnerStaysOutOfLogs) {
    // The member holds an object where the record expects something else, so decoding fails. The
    // error may name the member but not quote its value.
    world.device.http.Next("/jwt-zendesk", {.status = 200, .body = R"({"jwt":{"my":"secret"}})"});
    world.device.http.Next("/update-name", {.status = 400, .body = "secret"});
    world.device.http.Next("/exercise", {.status = 400, .body = "secret"});
    auto& client = world.Client();
    std::string undecoded = Call(client.ZendeskApi().ZendeskJWTWithHttpInfoAsync());
    EXPECT_THAT(undecoded, HasSubstr("jwt"));
    EXPECT_THAT(undecoded, Not(HasSubstr("secret")));
    // For this call the message gives the status in place of the body.
    EXPECT_EQ(Call(client.UserApi().UpdateNameWithHttpInfoAsync()), "Error calling UpdateName: 400");

    client.ExerciseApi().ExerciseAsync().Subscribe(world.life, [&](const auto& outcome) {
        // The body is part of what() only. MessageOf and DescribeError leave it out, so these are
        // the forms that fit a log.
        EXPECT_EQ(WhatOf(outcome.error), "Error calling Exercise: secret");
        EXPECT_EQ(MessageOf(outcome.error), "Error calling Exercise");
        EXPECT_EQ(DescribeError(outcome.error), "ApiException 400: Error calling Exercise");
    });
    world.AdvanceTo(world.Now() + 1);
}

// Builds the API classes directly from a Configuration, without the container's client, so the
// settings can be tried one by one.
TEST(Configuration, AnOperationMayHaveServersAndKeysOfItsOwn) {
    ClientWorld world;
    Client::Configuration configuration{.basePath = "http://usual/v1/"};
    configuration.apiKey["Authorization"] = "key";
    configuration.apiKeyPrefix["Authorization"] = "Token";
    configuration.operationServers["ConfigApi.Health"] = {
        {.url = "http://{place}.other", .variables = {{"place", "north", {"north", "south"}}}}};
    Api::ConfigApi config(world.device.http, world.scheduler, configuration);
    Api::ExerciseApi exercise(world.device.http, world.scheduler, configuration);
    config.HealthWithHttpInfoAsync().Subscribe(world.life, [](const auto&) {});
    exercise.ExerciseWithHttpInfoAsync().Subscribe(world.life, [](const auto&) {});
    auto sent = world.device.http.Requests();
    EXPECT_EQ(sent[0].address, "http://north.other/health");
    EXPECT_FALSE(sent[0].headers.Has("Authorization"));
    EXPECT_EQ(sent[1].address, "http://usual/v1/exercise");
    // The prefix and the key are joined by a space, and only Exercise carries them here.
    EXPECT_EQ(sent[1].headers.Get("Authorization"), "Token key");

    auto& servers = configuration.operationServers["ConfigApi.Health"];
    EXPECT_EQ(servers[0].Address({{"place", "south"}}), "http://south.other");
    // A value outside the allowed list is refused, as is an index past the single server listed.
    EXPECT_THROW(servers[0].Address({{"place", "west"}}), std::logic_error);
    EXPECT_THROW(configuration.GetOperationServerUrl("ConfigApi.Health", 1), std::logic_error);
}

TEST(Configuration, AnExchangeMayBeRepeatedAtOnce) {
    ClientWorld world;
    // Two refusals and then a success: the policy asks for a repetition after each 503 and stops
    // at the 204. Its bound on made keeps a server that always refuses from being asked forever.
    for (int i = 0; i < 2; ++i)
        world.device.http.Next("/health", {.status = 503});
    world.device.http.Next("/health", {.status = 204});
    auto again = [](const Client::IApiResponse& response, int made) {
        return response.statusCode == 503 && made < 3;
    };
    Api::ConfigApi config(world.device.http, world.scheduler, {.basePath = "http://b", .retryPolicy = again});
    int status = 0;
    config.HealthWithHttpInfoAsync().Subscribe(
        world.life, [&](const auto& outcome) { status = outcome.value->statusCode; });
    // Settling moves no virtual time, so the repetitions must follow without a delay.
    world.Settle();
    EXPECT_EQ(status, 204);
}

TEST(FeatureFlags, OnlyOnIsOn) {
    ClientWorld world;
    // The same service object serves all rounds, so each must ask anew; an answer kept from the
    // first would give true in the second.
    auto flags = world.container.New<FeatureFlagsService>();
    // The raw strings include the quotes, so the body reads {"value":"on"}, while null goes in
    // bare. The match is exact, and "On" counts as off.
    for (auto [value, on] :
         {std::pair(R"("on")", true), {R"("On")", false}, {R"("off")", false}, {"null", false}}) {
        world.device.http.Next("/feature/disable-questionnaire",
                               {.status = 200, .body = std::string(R"({"value":)") + value + "}"});
        // Empty until an outcome arrives, and an empty optional equals neither true nor false, so
        // silence fails the check.
        std::optional<bool> heard;
        flags->ShouldDisableQuestionnaire("t1").Subscribe(
            world.life, [&](const auto& outcome) { heard = outcome.value; });
        world.Settle();
        EXPECT_EQ(heard, on) << value;
    }
    EXPECT_EQ(*world.device.http.Requests()[0].body, R"({"trafficId":"t1"})");
}

TEST(Validators, DecideWhatCanBeSent) {
    struct Case {
        Model::Text input;
        bool general, name, email, password;
    };
    // The first two validators take any text that isn't empty, even a single blank. An address may
    // stand inside a longer text but needs a name before the @ and a dot in its domain. A password
    // needs eight characters: seven fail, and "1234\n5678" fails too, as the line break splits it.
    for (auto& [input, general, name, email, password] : std::vector<Case>{
             {std::nullopt, false, false, false, false},
             {"", false, false, false, false},
             {" ", true, true, false, false},
             {"ana@correo.com", true, true, true, true},
             {"write to ana@correo.com now", true, true, true, true},
             {"ana@correo", true, true, false, true},
             {"@correo.com", true, true, false, true},
             {"1234567", true, true, false, false},
             {"12345678", true, true, false, true},
             {"1234\n5678", true, true, false, false},
         }) {
        EXPECT_EQ(ValidatorGeneral().Validate(input), general) << input;
        EXPECT_EQ(ValidatorName().Validate(input), name) << input;
        EXPECT_EQ(ValidatorEmail().Validate(input), email) << input;
        EXPECT_EQ(ValidatorPassword().Validate(input), password) << input;
    }
}

TEST(ClientUtils, ChoosesMediaTypes) {
    using namespace Client;
    // Case and parameters after a semicolon don't matter, and a "+json" ending counts as JSON as
    // well.
    for (auto type : {"application/json", "Application/JSON; charset=utf-8", "application/vnd.tavro+json",
                      "application/json-patch+json"})
        EXPECT_TRUE(IsJsonMime(type)) << type;
    // Refused are "text/json" and anything that isn't exactly two non-empty parts around one
    // slash, with something before "+json".
    for (auto type : {"text/json", "text/html", "", "  ", "a/b/c+json", "/x+json", "a/+json"})
        EXPECT_FALSE(IsJsonMime(type)) << type;
    // A JSON type is preferred even when it isn't first in the list.
    EXPECT_EQ(SelectHeaderContentType({"text/plain", "application/vnd.tavro+json"}),
              "application/vnd.tavro+json");
    EXPECT_EQ(SelectHeaderContentType({"multipart/form-data"}), "multipart/form-data");
    // The answer is in the usual lower case, whatever the list's spelling. With no JSON type the
    // whole list is joined by commas.
    EXPECT_EQ(SelectHeaderAccept({"text/html", "APPLICATION/JSON"}), "application/json");
    EXPECT_EQ(SelectHeaderAccept({"text/html", "text/plain"}), "text/html,text/plain");
}

TEST(ProxyResolver, FollowsThePreferencesAndThePhone) {
    ClientWorld world;
    auto& proxy = world.Get<ProxyResolver>();
    auto& preferences = world.Get<UserPreferences>();
    auto resolve = [&](const std::string& phone, bool custom = false) {
        // Set again at each call, because UpdateProxyAddress switches the preference off when it
        // finds no proxy, as the check below shows.
        preferences.useProxy.Set(true);
        preferences.useCustomProxy.Set(custom);
        world.device.platform.proxy = phone;
        proxy.UpdateProxyAddress();
        EXPECT_EQ(preferences.useProxy.Get(), !proxy.Proxy().empty());
        return proxy.Proxy();
    };
    EXPECT_EQ(resolve("10.0.0.2:3128"), "http://10.0.0.2:3128");
    // A port that is missing or isn't a number becomes 8888, and the host is kept.
    EXPECT_EQ(resolve("10.0.0.2:port"), "http://10.0.0.2:8888");
    EXPECT_EQ(resolve("10.0.0.2"), "http://10.0.0.2:8888");
    // A host named "null" counts as no proxy, just like an empty text.
    EXPECT_EQ(resolve("null:0"), "");
    EXPECT_EQ(resolve(""), "");
    preferences.proxyIp.Set("localhost");
    preferences.proxyPort.Set(99);
    // With the custom proxy chosen, the address in the preferences wins over the phone's.
    EXPECT_EQ(resolve("10.0.0.2:3128", true), "http://localhost:99");

    // The resolved address must also reach the requests themselves.
    world.Client().ConfigApi().HealthWithHttpInfoAsync().Subscribe(world.life, [](const auto&) {});
    EXPECT_EQ(world.device.http.Requests().back().proxy, "http://localhost:99");
    // Switching the proxy off clears the address at the next update, even though the custom one is
    // still in the preferences.
    preferences.useProxy.Set(false);
    proxy.UpdateProxyAddress();
    EXPECT_EQ(proxy.Proxy(), "");
}

} // namespace
} // namespace Tavro
