/*
 * Sends a learner along different roads through the app while ten-minute breaks keep interrupting,
 * and checks that the session lasts and every answer arrives. `roads` says what is done and
 * `troubles` what goes wrong besides; each pair of them is one test. `BusyLearner` hooks into its
 * own touches, so the roads needn't know about the breaks. Afterwards the sandbox's record of
 * requests is compared with the exercises that the learner has met and with the refusals that the
 * trouble permits.
 */
#include "LevelTestTaker.h"
#include "SlowHttp.h"
#include "app/testing/QuestionnaireHands.h"
#include "session/state/LoginState.h"

namespace Tavro {
namespace {

using namespace std::chrono_literals;
using testing::Each;
using testing::Le;
using testing::Pair;

/// What else there is to stand for somebody who is often called away.
struct Trouble {
    const char* name;
    int refusals;             ///< that a request may cost for each token that has expired
    float secondsToLook = 0;  ///< before the first touch after a break
    double secondsToWait = 0; ///< at most, for the first answers after it
    std::vector<std::chrono::minutes> clock{0min}; ///< how wrong it is at first, after one break, and so on
};
void PrintTo(const Trouble& trouble, std::ostream* out) {
    *out << trouble.name;
}
constexpr auto aYear = 365 * 24h;
const std::vector<Trouble> troubles = {
    {"NoTrouble", 1},
    {"LateAnswers", everyAttempt, 0, 4},
    {"ClockAnHourFast", 0, 2, 0, {1h}},
    {"ClockAYearSlow", 0, 2, 0, {-aYear}},
    {"ClockThatIsSet",
     1,
     2,
     0,
     {0min, -5min, 1h, 55min, -aYear, aYear}}, // a break may seem to be a short one
};

/// Does something else for ten minutes before every third touch, and the tokens expire.
struct BusyLearner : LevelTestTaker {
    // Members are complete before this body runs, so the slow network and the questionnaire can be
    // hooked in although they are declared further down.
    BusyLearner(Sandbox& sandbox, const Trouble& trouble) : LevelTestTaker(sandbox), trouble(trouble) {
        device.http.network = &slow;
        SetClock();
        // Touches and arrivals in the questionnaire share one counter: the first two pass, the
        // third brings a break, then the sixth, and so on.
        beforeTouch = questionnaire.onArrival = [this] {
            if (++touches % 3 == 0) TakeBreak();
        };
    }
    // The clock changes before the app is put away, so the app meets the new time together with
    // the ten minutes. Slowness begins only after the return.
    void TakeBreak() {
        ++breaks;
        SetClock();
        PutAway(600);
        slow.longest = trouble.secondsToWait;
        // A new lifetime replaces the one of the break before, so an older timer can't end this
        // slow spell early. After ten seconds answers are quick again.
        scheduler.After(slowness.emplace(), 10, [this] { slow.longest = 0; });
        if (trouble.secondsToLook > 0) Advance(trouble.secondsToLook);
    }
    void SetClock() {
        auto now = std::chrono::floor<std::chrono::milliseconds>(sandbox.Now());
        // Goes round the list by the number of breaks. From 0 to -5 minutes, or from 1 h to 55
        // minutes, a break of ten minutes looks like five. A list with one entry keeps the same
        // error throughout.
        device.clock.SetUtc(now + trouble.clock[breaks % trouble.clock.size()]);
    }
    /// Of a course, to the end.
    void TakeLesson(int number) {
        LessonPlayer::Begin(number);
        // The lesson starts from the dashboard, so the scene alone would end the play at once; an
        // exercise has to have come first.
        Play(Manner::Right, [this] { return !modes.empty() && ActiveScene() == Scene::DashboardScene; });
    }

    // Only a reference: the trouble has to outlive the learner, as the test's parameter does.
    const Trouble& trouble;
    size_t touches = 0, breaks = 0;
    SlowHttp slow{scheduler, network};
    std::optional<Engine::Lifetime> slowness;
    QuestionnaireHands questionnaire{*this};
};

// A name for the test and a way through the app, which has to be long enough for five breaks.
struct Road {
    const char* name;
    std::function<void(BusyLearner&)> take;
};
void PrintTo(const Road& road, std::ostream* out) {
    *out << road.name;
}

auto LessonOf(const char* key, int number) {
    return [=](BusyLearner& learner) {
        learner.OpenCourse(key, "En la cafetería");
        learner.TakeLesson(number);
    };
}
auto LevelTestOf(const char* key) {
    return [=](BusyLearner& learner) {
        learner.Begin(key);
        learner.TakeAll();
    };
}
auto ProgrammeOf(const char* key) {
    return [=](BusyLearner& learner) {
        // Named with its class, because the plain `Begin` is used for the level test.
        learner.ProgrammeLearner::Begin(key);
        learner.TakeNextLesson(Manner::Right);
    };
}
void SignUp(BusyLearner& learner) {
    learner.Open();
    learner.questionnaire.Choose("Empezar", "Empezar");
    learner.questionnaire.AnswerAll("Marisol", "marisol@correo.com");
    learner.TakeUntilPage(2); // of the level test
}
void ComeByMail(BusyLearner& learner) {
    std::string email = learner.sandbox.LearnerNamed("lucia").email;
    learner.Open();
    learner.FillLogin(email, "not-hers");
    learner.Tap("¿Olvidaste tu contraseña?");
    learner.Tap("Enviarme el enlace");
    // Leaves only this function when it fails. The test goes on with its checks but counts as
    // failed.
    ASSERT_TRUE(learner.WaitFor("Revisa tu correo"));
    // An extra break besides those every third touch, so that the tokens are old when the link
    // arrives.
    learner.TakeBreak();
    learner.device.links.opened.Fire(learner.sandbox.ResetLink(email));
    learner.Tap("En la cafetería");
    learner.TakeLesson(4);
}

const std::vector<Road> roads = {
    {"Speaking", LessonOf("camila", 5)},
    {"Roleplay", LessonOf("rosa", 6)},
    {"EarlyLevelTest", LevelTestOf("carmen")},
    {"LateLevelTest", LevelTestOf("julia")},
    {"Programme", ProgrammeOf("v3-lesson")},
    {"FirstWeek", ProgrammeOf("mateo")},
    {"SignUp", SignUp},
    {"Mail", ComeByMail},
};

// Eight roads and five troubles make 40 tests.
struct Breaks : testing::TestWithParam<std::tuple<Road, Trouble>> {};

TEST_P(Breaks, EndNoSessionAndLoseNoAnswer) {
    auto& [road, trouble] = GetParam();
    Sandbox sandbox;
    sandbox.Next("/content/images/", {.status = 404, .times = 10'000}); // they would take half of the time
    BusyLearner learner(sandbox, trouble);
    road.take(learner);
    learner.Advance(15); // what had to wait gets through
    // Guards the test itself: a road with too few touches would prove nothing about breaks.
    EXPECT_GE(learner.breaks, 5u);
    EXPECT_TRUE(learner.container.Get<LoginState>()->IsLoggedIn());

    // A set, because an answer sent again after a lost or late reply is still one answer.
    std::set<std::string> answered;
    std::map<std::string, int> refusals;
    for (auto& request : sandbox.Requests()) {
        if (request.path == "/exercise")
            if (auto result = Model::FromJson<Model::ExerciseRequest>(request.body)->results)
                answered.insert(*result->sessionItemId);
        std::string token = request.Header("Authorization");
        // A token with a dot for which the sandbox recorded no learner is taken as expired.
        // Requests without a token have no dot and don't count.
        bool hasExpired = token.find('.') != token.npos && request.learner.empty();
        // Counted for each token, path and body, so different requests don't add up. The same one
        // sent three times with an old token gives 3, which LateAnswers permits and NoTrouble
        // doesn't.
        if (hasExpired && request.path != "/refresh") ++refusals[token + request.path + request.body];
    }
    EXPECT_EQ(answered.size(), learner.modes.size());
    // Counts begin at one, so a limit of 0 means that there may be no entry; an empty map passes.
    // With a steady wrong clock the app thus has to renew its token before it sends anything.
    EXPECT_THAT(refusals, Each(Pair(testing::_, Le(trouble.refusals))));
}

INSTANTIATE_TEST_SUITE_P(, Breaks, testing::Combine(testing::ValuesIn(roads), testing::ValuesIn(troubles)),
                         [](auto& info) {
                             // Joins both names, as in "SpeakingNoTrouble". GoogleTest wants them
                             // unique and made of letters, digits and underscores, so new names
                             // must keep to that.
                             return std::string(std::get<0>(info.param).name) + std::get<1>(info.param).name;
                         });

} // namespace
} // namespace Tavro
