/*
 * Runs the client against the sandbox through a CurlClient and follows learners from login through
 * dashboards, exercises and uploads to failures of the network. The fixture joins the parts: Await
 * subscribes to a stream and moves virtual time, Whole compares a decoded record with the raw
 * answer, and SignIn stores the tokens that later calls need. Tests then read the requests the
 * sandbox has noted or change how it answers next.
 */
#include "ClientWorld.h"

#include "client/ClientInfo.h"
#include "engine/audio/Clip.h"
#include "engine/device/DesktopDevice.h"
#include "engine/draw/Image.h"
#include "model/content/ModeSessionItem.h"
#include "model/content/SpeechRequest.h"
#include "model/content/SpeechResponse.h"
#include "model/service/Account.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/Questionnaire.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"
#include "model/service/WeekOneDashboard.h"
#include "sandbox/Sandbox.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <set>

namespace Tavro {
namespace {

using namespace Model;
using nlohmann::json;
using testing::ElementsAre;
using testing::IsEmpty;

/// What the backend sent but its record doesn't hold: a member that the record's table lacks or spells
/// otherwise. Values that stand for "not set" needn't come back.
void CollectLost(const json& sent, const json& held, const std::string& place,
                 std::vector<std::string>& lost) {
    // Skips null, false and zero only. An empty text, list or object still has to come back with
    // the same type.
    bool unset = sent.is_null() || sent == json(false) || sent == json(0) || sent == json(0.0);
    if (unset) return;
    // Compares kinds, not values. Whole and fractional numbers are different types in this
    // library, so a 1 that comes back as 1.0 needs the exception for numbers.
    if (held.type() != sent.type() && !(held.is_number() && sent.is_number())) {
        lost.push_back(place);
    } else if (sent.is_object()) {
        // A name the record lacks reads as null, which then differs in type from the value sent.
        // With {"a":{"b":5}} sent and {"a":{}} held, the place reported is ".a.b".
        for (auto& [name, value] : sent.items())
            CollectLost(value, held.value(name, json()), place + "." + name, lost);
    } else if (sent.is_array()) {
        // Elements beyond the end of the held list count as null and so are reported, unless they
        // are themselves unset.
        for (size_t i = 0; i < sent.size(); ++i)
            CollectLost(sent[i], i < held.size() ? held[i] : json(), place + "[]", lost);
    }
}

/// One second of silence.
Engine::SharedBytes Recording() {
    // The four dots fill the place of the overall size in the header.
    std::string wave = "RIFF....WAVEfmt ";
    // Writes the lowest byte first, as the WAVE format wants: 8000 is 0x1F40, so four bytes of it
    // are 40 1F 00 00.
    auto number = [&](uint32_t value, int size) {
        for (int i = 0; i < size; ++i)
            wave += char(value >> 8 * i);
    };
    // A format block of 16 bytes: plain PCM, one channel, 8000 samples a second, 16000 bytes a
    // second, 2 bytes a sample, 16 bits. The 16000 bytes of data that follow therefore last one
    // second.
    number(16, 4), number(1, 2), number(1, 2), number(8000, 4), number(16000, 4), number(2, 2), number(16, 2);
    wave += "data";
    number(16000, 4);
    return Engine::ShareBytes(wave + std::string(16000, '\0'));
}

/// The true client and the sandbox, over real sockets.
class JourneyTest : public testing::Test {
protected:
    // Set in the body because network is declared after world and exists only once all members are
    // built.
    JourneyTest() { world.device.http.network = &network; }

    /// What the stream gives; fails the test if it gives none.
    template<class T>
    T Await(const Engine::Stream<T>& stream) {
        T result{};
        // Stays as it is if the stream gives nothing, so silence fails the test as an error does.
        // A later outcome replaces an earlier one, both its value and its error.
        std::string error = "no value";
        stream.Subscribe(world.life, [&](const Engine::Outcome<T>& outcome) {
            if (outcome.value) result = *outcome.value;
            error = outcome.value ? "" : DescribeError(outcome.error);
        });
        // Ten seconds of virtual time let delayed steps, such as a retry on a timer, happen
        // without a real wait for them.
        world.AdvanceTo(world.Now() + 10);
        EXPECT_EQ(error, "");
        return result;
    }
    /// Also checks that the answer's record holds all that was sent.
    template<class R>
    Ref<R> Whole(const Client::ApiResponse<Ref<R>>& answer) {
        // Without data there is nothing to compare, and the caller gets the null. Otherwise the
        // record is written back to JSON and held against the raw answer, so a member that was
        // dropped in decoding shows up by its place.
        EXPECT_EQ(answer.errorText, "");
        if (!answer.data) return answer.data;
        std::vector<std::string> lost;
        CollectLost(json::parse(*answer.rawContent), json::parse(ToWire(*answer.data)), "", lost);
        EXPECT_THAT(lost, IsEmpty()) << answer.responseType;
        return answer.data;
    }
    void SignIn(const std::string& key = "lucia") {
        auto learner = sandbox.LearnerNamed(key);
        auto login = Make(LoginRequest{.email = learner.email, .password = learner.password});
        Store(Await(world.Requests().Create("login", client.UserApi().LoginWithHttpInfoAsync(login))));
    }
    void Store(const Ref<LoginResponse>& tokens) {
        // Kept for its refresh token, which the client's header doesn't hold.
        session = tokens;
        client.SetJwtToken(*tokens->token);
    }
    Ref<DashboardResponse> Dashboard() {
        return Await(world.Requests().Create(
            "dashboard", client.DashboardApi().GetDashboardWithHttpInfoAsync(Make(DashboardRequest{}))));
    }

    // The order matters: world needs the sandbox's address, network needs world's scheduler and
    // the clock, and client is taken from world.
    Sandbox sandbox;
    ClientWorld world{sandbox.Address()};
    Engine::SystemClock clock;
    Engine::CurlClient network{world.scheduler, clock};
    TavroClient& client = world.Client();
    Ref<LoginResponse> session;
};

/// In real time: what was asked in vain mustn't be in the way once the server answers again.
TEST_F(JourneyTest, GoesOnWhenASilentServerAnswersAgain) {
    using Clock = std::chrono::steady_clock;
    // Ten retries after 200 ms each take at least 2 seconds, so no call should have given up by
    // the check at 1.5 seconds.
    world.configuration = Make(ConfigResponse{.timeoutMillis = 200, .retryCount = 10, .country = "CO"});
    // Eight calls with ten retries each make at most 88 requests, so 1000 silent answers can't run
    // out before AnswerAsUsual.
    sandbox.Next("/", {.delay = std::chrono::hours(1), .times = 1000});
    constexpr int calls = 8;
    // Counts values only. The null handler leaves errors out, so a call that gave up would keep
    // the final count below eight.
    int answers = 0;
    for (int i = 0; i < calls; ++i)
        world.Requests()
            .Create("config", client.ConfigApi().GetConfigWithHttpInfoAsync({}))
            .Subscribe(
                world.life, [&](const auto&) { ++answers; }, nullptr);

    auto start = Clock::now();
    // Drives the scheduler by the real clock. The end is measured from the common start, so the
    // second call stops at 6 seconds in all, not 6 more, and earlier once every call is answered.
    auto runUntil = [&](double end) {
        for (double now = 0; now < end && answers < calls;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            now = std::chrono::duration<double>(Clock::now() - start).count();
            world.scheduler.Run(now);
        }
    };
    runUntil(1.5);
    EXPECT_EQ(answers, 0);
    sandbox.AnswerAsUsual();
    runUntil(6);
    EXPECT_EQ(answers, calls);
}

TEST_F(JourneyTest, ALearnerFinishesALesson) {
    SignIn();
    auto& items = world.Get<ObservableSessionItemProvider>();
    // Asks for the dashboard anew at each call, so the status is the one the server holds at that
    // moment.
    auto lesson = [this] { return Dashboard()->goals[0]->courses[0]->lessons[3]; };
    EXPECT_EQ(lesson()->status, LessonStatus::NotStarted);

    Await(items.StartExercise(1, 11, lesson()->lessonId, {}, StudyType::Regular));
    int done = 0;
    Ref<SessionItemResult> result;
    // The first round sends a null result, and each later one reports the item before it. The loop
    // ends when the answer holds no further item.
    while (auto item = GetCurrentSessionItem(Await(items.Exercise(result, SkipVokon::DontSkip)))) {
        result =
            Make(SessionItemResult{.sessionItemId = item.Id(), .resultCode = SessionItemResultCode::Correct});
        // Stops a lesson that never ends, which would otherwise keep the loop going forever.
        ASSERT_LT(++done, 20);
    }
    EXPECT_GE(done, 4);
    EXPECT_EQ(lesson()->status, LessonStatus::Completed);
    // One request more than items: with 4 items, the first request has no result and the other 4
    // report one each, the last of them getting no item back.
    EXPECT_EQ(sandbox.Requests("/exercise").size(), done + 1);
}

// Walks through every lesson of the default learner, checks each answer against its record, and
// gathers the modes and content addresses met on the way. The content is fetched and decoded only
// after the walk.
TEST_F(JourneyTest, EveryItemFitsItsRecordAndItsContentDecodes) {
    SignIn();
    std::set<ExerciseModeType> modes;
    std::set<std::string> content;
    auto dashboard = Dashboard();
    for (auto& goal : dashboard->goals) {
        for (auto& course : goal->courses) {
            for (auto& lesson : course->lessons) {
                auto start = Whole(client.ExerciseApi().StartExerciseWithHttpInfo(Make(StartExerciseRequest{
                    .goalId = goal->id, .courseId = course->id, .lessonId = lesson->lessonId})));
                // One request object serves the whole lesson; it starts without results, and each
                // round replaces them with those of the item just received.
                auto next = Make(ExerciseRequest{.sessionId = start->sessionId});
                for (;;) {
                    auto answer = client.ExerciseApi().ExerciseWithHttpInfo(next);
                    auto item = GetCurrentSessionItem(Whole(answer)->sessionItem);
                    if (!item) break;
                    modes.insert(item.ModeType());
                    // Flattening gives one entry for each leaf, with its path as the name, so
                    // "/url" is found at any depth. The result is kept in a variable because
                    // items() refers to it throughout the loop.
                    auto parts = json::parse(*answer.rawContent).flatten();
                    for (auto& [place, value] : parts.items()) {
                        if (place.ends_with("/url")) content.insert(value);
                    }
                    next->results = Make(SessionItemResult{.sessionItemId = item.Id(),
                                                           .resultCode = SessionItemResultCode::Correct});
                }
            }
        }
    }
    // An exact count, so a mode added to the sandbox's lessons or gone from them has to be
    // reflected here.
    EXPECT_EQ(modes.size(), 19);
    EXPECT_GT(content.size(), 100);

    std::string base = *client.ConfigApi().GetConfig()->cdnBaseUrl;
    for (auto& address : content) {
        network.Send({.address = base + address}, [address](const Engine::HttpResponse& response) {
            if (address.ends_with(".mp3"))
                EXPECT_GT(Engine::DecodeClip(response.body)->Seconds(), 0.1) << address;
            else
                EXPECT_GT(Engine::Image::Decode(response.body)->Size().x, 0) << address;
        });
    }
    // The checks sit in the callbacks, so the test must wait here for the downloads to arrive.
    world.Settle();
}

// Signs in as each learner of the sandbox and takes the first road that fits. The order of the
// branches decides: an unfinished level test comes before a personalised dashboard, then the
// questionnaire, then the classic dashboard.
TEST_F(JourneyTest, EveryLearnersRoadFitsItsRecords) {
    std::set<std::string> roads;
    for (auto& learner : sandbox.Learners()) {
        SCOPED_TRACE(learner.about);
        auto login = Whole(client.UserApi().LoginWithHttpInfo(
            Make(LoginRequest{.email = learner.email, .password = learner.password})));
        Store(login);
        auto& features = *login->features;
        if (auto test = features.startingLevelTest; test && test->on && !test->completed) {
            roads.insert("level test " + test->version.OrEmpty());
            EXPECT_TRUE(Whole(
                client.StartingLevelTestApi().GetSLTDashboardWithHttpInfo(Make(SLTDashboardRequest{}))));
        } else if (auto personalised = features.personalizedDashboard; personalised && personalised->on) {
            std::string version = personalised->version.OrEmpty();
            roads.insert("personalised " + version);
            auto& api = client.PersonalizedDashboardApi();
            // Versions compare as text, which orders single digits correctly. An empty version
            // also comes before "3" and takes this branch.
            if (version < "3")
                EXPECT_TRUE(
                    Whole(api.GetPersonalizedDashboardWithHttpInfo(Make(PersonalizedDashboardRequest{}))));
            else if (version == "3")
                EXPECT_TRUE(Whole(
                    api.GetPersonalizedDashboardV3WithHttpInfo(Make(PersonalizedDashboardV3Request{}))));
            else
                EXPECT_TRUE(Whole(api.GetWeekOnePersonalizedDashboardWithHttpInfo(
                    Make(WeekOnePersonalizedDashboardRequest{.version = version}))));
        } else if (!features.questionnaire) {
            // Reached when the login names no questionnaire among its features.
            roads.insert("questionnaire");
            EXPECT_TRUE(Whole(client.QuestionnaireApi().GetQuestionnaireWithHttpInfo()));
        } else {
            roads.insert("classic");
            EXPECT_TRUE(Whole(client.DashboardApi().GetDashboardWithHttpInfo(Make(DashboardRequest{}))));
        }
    }
    // A set is sorted and holds each road once, so a new road must be listed here at its
    // alphabetical place.
    EXPECT_THAT(roads, ElementsAre("classic", "level test 1", "level test 2", "level test 4", "level test 5",
                                   "level test 7", "level test 8", "personalised 2", "personalised 3",
                                   "personalised 5", "personalised 6", "personalised 7", "questionnaire"));
    // The returned records aren't needed, since Whole itself reports an error text or a lost
    // member.
    Whole(client.ConfigApi().GetConfigWithHttpInfo({.version = "v1"}));
    Whole(client.ZendeskApi().ZendeskJWTWithHttpInfo());
    EXPECT_TRUE(client.ConfigApi().Health());
}

TEST_F(JourneyTest, TokensThatRanOutAreRenewedOnTheWay) {
    SignIn();
    // Moves the sandbox's time only, so the client still holds a token that the server now
    // refuses.
    sandbox.PassTime(std::chrono::minutes(10));
    // Runs when the world is asked to renew. UseToken puts the fresh token in both places, so the
    // repeated request carries it.
    world.renew = [this] {
        auto refresh = Make(RefreshRequest{.refreshToken = session->refreshToken});
        world.UseToken(*client.UserApi().Refresh(refresh)->token);
    };
    EXPECT_EQ(Dashboard()->selectedGoalId, 1);
    // The refused request and its repetition, with a single refresh between them.
    EXPECT_EQ(sandbox.Requests("/dashboard").size(), 2);
    EXPECT_EQ(sandbox.Requests("/refresh").size(), 1);
}

TEST_F(JourneyTest, EachAttemptUploadsTheWholeRecording) {
    SignIn();
    auto recording = Recording();
    auto metaData = Make(VokonMetaData{
        .itemData = Make(SpeakingItemData{.speakingItemId = 1}),
        .itemMetaData =
            Make(ItemMetaData{.language = StudyLanguage::EnUS, .sessionItemId = "i", .sessionId = "s"}),
        .speechRecognition =
            Make(SpeechRecognitionMeta{.speechRecognitionService = SpeechRecognitionService::Asr}),
        .clientSystem = ClientInfo::GetSystemInfo(world.device.platform, world.settings),
    });
    // Nothing is sent yet. Each subscription below starts an exchange of its own from the same
    // parameters, so a recording used up by the first would be missing from the second.
    auto upload = client.VokonApi().VokonWithHttpInfoAsync(
        {.audioSample = recording, .vokonMetaData = ToJson(metaData)});
    // Holds an answer back so that the second upload starts while the first is still under way.
    sandbox.Next("/vokon", {.delay = std::chrono::milliseconds(50)});
    for (int attempt = 0; attempt < 2; ++attempt)
        upload.Subscribe(world.life, [](const auto&) {});
    world.Settle();

    auto sent = sandbox.Requests("/vokon");
    ASSERT_EQ(sent.size(), 2);
    for (auto& request : sent) {
        EXPECT_EQ(request.parts.at("audioSample"), *recording);
        EXPECT_EQ(request.parts.at("vokonMetaData"), ToJson(metaData));
        EXPECT_THAT(request.Header("Content-Type"), testing::StartsWith("multipart/form-data; boundary="));
    }
}

// The client object lives through the break. It took the sandbox's address when it was built, so
// Start has to bring the server back at the same one.
TEST_F(JourneyTest, ANetworkMayGoAndComeBack) {
    sandbox.Stop();
    auto gone = client.ConfigApi().HealthWithHttpInfo();
    EXPECT_EQ(gone.statusCode, 0);
    EXPECT_NE(gone.errorText, "");
    sandbox.Start();
    EXPECT_EQ(client.ConfigApi().HealthWithHttpInfo().statusCode, 200);
}

TEST_F(JourneyTest, ACancelledExchangeEndsAtOnce) {
    // The delay makes sure that the cancellation comes before the answer.
    sandbox.Next("/health", {.delay = std::chrono::milliseconds(300)});
    Client::Cancellation cancel;
    std::string heard;
    client.ConfigApi().HealthWithHttpInfoAsync({}, 0, cancel).Subscribe(world.life, [&](const auto& outcome) {
        // Appends rather than assigns, so a second outcome would show as a longer text.
        heard += std::to_string(outcome.value->statusCode) + " " + outcome.value->errorText;
    });
    cancel.Cancel();
    // Checked before any work is run, so the outcome must come from within Cancel itself. The
    // check after Settle shows that nothing follows it.
    EXPECT_EQ(heard, "0 A task was canceled.");
    world.Settle();
    EXPECT_EQ(heard, "0 A task was canceled.");
}

} // namespace
} // namespace Tavro
