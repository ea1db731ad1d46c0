/*
 * Checks that what a learner does while the backend can't take it isn't lost, but arrives later
 * and shows on this phone and on another. The table of deeds says for each how to get there, what
 * to do, and how to read the outcome from the app. The fixtures share UnsentDeed, whose Begin
 * leads up to the deed and whose Do performs it and waits until its request has run out of
 * attempts. Parameterised tests combine the deeds with outages, with what happens to the phone,
 * and with answers that never get better. One more checks that deleting the account also deletes
 * what is unsent.
 */
#include "LevelTestTaker.h"

#include "client/items/ObservableSessionItemProvider.h"
#include "model/service/User.h"
#include "model/service/WeekOneDashboard.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro {
namespace {

// ---- What is done, and what there is to see of it afterwards

void ToEndOfSection(LevelTestTaker& taker) {
    // Has to be set before the questions are taken: wrong answers lead to the offer of a lower
    // level that the deed accepts.
    taker.answersRight = false;
    taker.TakeUntilPage(46);
}
std::string SectionsDone(LevelTestTaker& taker) {
    auto& state = *taker.Test().State();
    // Within the first test the current step isn't done yet, so it is subtracted: index 1 with
    // step 2 gives "1". From the second test on the step counts as it is: index 2 with step 1
    // gives "1" too.
    return std::to_string(state.testIndex > 1 ? state.step : state.step - 1);
}

void ToEndOfTest(LevelTestTaker& taker) {
    taker.TakeUntilPage(46);
}
std::string Goal(LevelTestTaker& taker) {
    // Returns the empty string while neither goal is shown, which Shows takes as a reason to go on
    // waiting.
    for (auto* goal : {"Inglés para el trabajo", "Inglés para viajar"})
        if (taker.Sees(goal)) return goal;
    return "";
}

void ToLastExercise(LevelTestTaker& taker) {
    taker.Tap("En la cafetería");
    // Names the base class because Begin of a LevelTestTaker takes a learner, while this one takes
    // the number of a lesson.
    taker.LessonPlayer::Begin(4);
    // Stops at the exercise after which nothing follows: the first of the following items is there
    // but holds no session item. An empty list doesn't count as the end.
    taker.Play({}, [&] {
        auto following = taker.container.Get<ObservableSessionItemProvider>()->GetFollowingItems();
        return !following.empty() && !following[0]->sessionItem;
    });
    taker.Advance(1);
}
void AnswerExercise(LevelTestTaker& taker) {
    taker.ExerciseShown()->SkipCorrect();
}
std::string LessonsDone(LevelTestTaker& taker) {
    // Also looks for "3", so that a lesson that wasn't counted shows up in the failure message. If
    // neither is seen it taps its way on, so calling this can change the screen, and a later call
    // may find the number.
    for (std::string done : {"3", "4"})
        if (taker.Sees(done + " de 7 completadas")) return done;
    taker.TapAny({"En la cafetería", "Continuar"});
    return "";
}

void ToDashboard(LevelTestTaker& taker) {
    taker.Arrive();
}
std::string ReminderDays(LevelTestTaker& taker) {
    // Strings the days together, so that 3 and 4 give "34". Without a user or reminders it stays
    // empty.
    std::string days;
    auto user = taker.container.Get<LoginState>()->User().Get();
    if (user && user->reminders)
        for (int day : user->reminders->days)
            days += std::to_string(day);
    return days;
}
std::string StepOfWeek(LevelTestTaker& taker) {
    auto state = taker.container.Get<PersonalizedDashboardState>()->WeekOneState();
    return state ? std::to_string(state->step) : "";
}

// The returned function owns the list but not the characters, so pass literals and no temporary
// strings.
auto Tap(std::vector<std::string_view> things) {
    return [things](LevelTestTaker& taker) {
        for (auto thing : things)
            taker.Tap(thing);
    };
}

struct Deed {
    const char* name;
    const char* learner;
    const char* request; ///< that tells it to the backend
    void (*before)(LevelTestTaker&);
    // A std::function, because what Tap returns has captures and doesn't fit into a plain function
    // pointer.
    std::function<void(LevelTestTaker&)> act;
    std::string (*outcome)(LevelTestTaker&);
    // Must not be empty, since the outcomes return an empty string for what can't be seen yet.
    const char* expected;
    bool phoneKnows = false; ///< it, also before the backend does
};
// GoogleTest finds this through the namespace of its argument, so it has to stay in the same one
// as Deed.
void PrintTo(const Deed& deed, std::ostream* out) {
    *out << deed.name;
}
// Tests pick the level test as deeds[1] and the reminders as deeds[3], so new rows belong at the
// end. The names become parts of test names and may hold only letters and digits.
const std::vector<Deed> deeds = {
    {"Section", "hugo", "/slt-state", ToEndOfSection, Tap({"Sí, mejor más abajo"}), SectionsDone, "1", true},
    {"LevelTest", "carmen", "/slt-state", ToEndOfTest, Tap({"Ahora no"}), Goal, "Inglés para el trabajo"},
    {"Lesson", "lucia", "/exercise", ToLastExercise, AnswerExercise, LessonsDone, "4"},
    {"Reminders", "v7-lesson", "/update-reminders", ToDashboard,
     Tap({"Menu", "Ajustes", "Recordatorios de práctica", "Switch", "J", "Back", "Recordatorios de práctica",
          "V", "Back"}),
     ReminderDays, "34", true},
    {"FirstWeek", "v5-week-one", "/week-one-state", ToDashboard,
     Tap({"Así practicas aquí", "Continuar", "Leyendo", "Entendido"}), StepOfWeek, "1", true},
};

// ---- What comes in between

enum class Outage { NoConnection, Silence, Gateway, Firewall, Overtaken };
// The names must stand in the order of the enumerators, which serve as index: Firewall is 3 and
// picks the fourth. They end up in test names too.
void PrintTo(Outage outage, std::ostream* out) {
    *out << std::array{"NoConnection", "Silence", "Gateway", "Firewall", "Overtaken"}[size_t(outage)];
}

enum class Phone { StaysOpen, IsClosed, IsLent };
void PrintTo(Phone phone, std::ostream* out) {
    *out << std::array{"StaysOpen", "IsClosed", "IsLent"}[size_t(phone)];
}

/// The learner of a deed, up to the moment before it.
struct UnsentDeed : testing::Test {
    void Begin(const Deed& deed) {
        taker->Begin(deed.learner);
        deed.before(*taker);
    }
    void Do(const Deed& deed) {
        deed.act(*taker);
        taker->Advance(20); // longer than all attempts of a request
    }
    void LogIn(const char* learner) {
        auto account = sandbox.LearnerNamed(learner);
        taker->FillLogin(account.email, account.password);
        taker->AppStage::Tap("Iniciar sesión"); // the keyboard would be over it
        taker->Advance(15);
    }

    Sandbox sandbox;
    // A pointer, so that a test can replace the taker by a new one made from it, which is how the
    // app gets closed and opened again.
    std::unique_ptr<LevelTestTaker> taker = std::make_unique<LevelTestTaker>(sandbox);
};

struct Unsent : UnsentDeed, testing::WithParamInterface<std::tuple<Deed, Outage, Phone>> {
    // Hides the Begin of UnsentDeed, which the test therefore calls by its full name.
    void Begin(Outage outage, const char* request) {
        switch (outage) {
        case Outage::NoConnection: return taker->LoseServerBehindGateway(0);
        case Outage::Silence: return taker->LoseServer();
        case Outage::Gateway: return taker->LoseServerBehindGateway(503);
        case Outage::Firewall: return taker->LoseServerBehindGateway(403);
        // Affects only the request of the deed, while the other outages concern the whole server.
        case Outage::Overtaken: return taker->HoldUp(request, 7);
        }
    }
    // Ends the outage in one of three ways. A closed app is replaced by a new one at once. An open
    // one gets its server back and goes on. A lent one is logged out first, used by somebody else,
    // and then returned to its learner.
    void End(Phone phone, const char* learner) {
        if (phone == Phone::IsClosed) {
            // The new taker is built while the old one still exists; only the assignment destroys
            // the old one.
            taker = std::make_unique<LevelTestTaker>(*taker);
            return taker->Advance(1);
        }
        // Before the server is back, so that the deed has to outlast the logout without having
        // been sent.
        if (phone == Phone::IsLent) LogOut();
        taker->ServerIsBack();
        taker->Advance(15);
        if (phone == Phone::StaysOpen) return;
        // No deed belongs to her, so she is a stranger in each case.
        LogIn("sofia");
        LogOut();
        LogIn(learner);
    }
    void LogOut() {
        taker->container.Get<AuthenticateUser>()->LogOut();
        taker->Advance(3);
        taker->TapAny({"Reintentar", "Aceptar"}); // what was told before
    }
};

/// What failed is tried again.
bool Shows(LevelTestTaker& phone, const Deed& deed) {
    // Repeats until the outcome fits or the time is up. Messages are tapped away first, as they
    // could hide the outcome or hold up another attempt.
    return phone.Await([&] {
        phone.TapAny({"Reintentar", "Aceptar"});
        return deed.outcome(phone) == deed.expected;
    });
}

TEST_P(Unsent, ReachesTheBackendAllTheSame) {
    auto& [deed, outage, phone] = GetParam();
    UnsentDeed::Begin(deed);
    Begin(outage, deed.request);
    Do(deed);
    End(phone, deed.learner);
    EXPECT_TRUE(Shows(*taker, deed)) << deed.outcome(*taker) << "\n" << taker->Describe();

    // The first phone might show the deed from its own memory. A new one can know it only from the
    // backend.
    LevelTestTaker other(sandbox);
    other.Begin(deed.learner);
    EXPECT_TRUE(Shows(other, deed)) << "On another phone: " << deed.outcome(other) << "\n"
                                    << other.Describe();
}

std::string NameOfCase(const testing::TestParamInfo<Unsent::ParamType>& info) {
    auto& [deed, outage, phone] = info.param;
    // Gives names such as SectionNoConnectionStaysOpen.
    return deed.name + testing::PrintToString(outage) + testing::PrintToString(phone);
}
using testing::Combine, testing::Values, testing::ValuesIn;
// Five deeds, five outages and two fates of the phone make 50 cases; lending it adds five under a
// prefix of its own.
INSTANTIATE_TEST_SUITE_P(, Unsent,
                         Combine(ValuesIn(deeds),
                                 Values(Outage::NoConnection, Outage::Silence, Outage::Gateway,
                                        Outage::Firewall, Outage::Overtaken),
                                 Values(Phone::StaysOpen, Phone::IsClosed)),
                         NameOfCase);
INSTANTIATE_TEST_SUITE_P(ToOthers, Unsent,
                         Combine(ValuesIn(deeds), Values(Outage::NoConnection), Values(Phone::IsLent)),
                         NameOfCase);

TEST_F(UnsentDeed, IsntGivenUpAfterOneRefusal) {
    auto& levelTest = deeds[1];
    Begin(levelTest);
    taker->LoseServerBehindGateway(0);
    Do(levelTest);
    taker->ServerIsBack();
    // Queued once the server is back, so that the deed first meets a lost connection and then a
    // whole round of refusals. Only a further round can deliver it.
    sandbox.Next(levelTest.request, {.status = 500, .times = everyAttempt});
    EXPECT_TRUE(Shows(*taker, levelTest)) << taker->Describe();
}

/// Whether or not the answer to its deletion is heard.
struct UnsentOfDeletedAccount : UnsentDeed, testing::WithParamInterface<bool> {};

TEST_P(UnsentOfDeletedAccount, DoesntStayOnThePhone) {
    auto& reminders = deeds[3];
    Begin(reminders);
    // Outlasts the test, so the deed can't leave the phone by being delivered.
    sandbox.Next(reminders.request, {.status = 503, .times = 1000});
    Do(reminders);
    auto& unsent = taker->container.Get<UserPreferences>()->unsent;
    // Without something unsent to begin with, the last check would prove nothing.
    ASSERT_NE(unsent.Get(), "");
    if (!GetParam())
        taker->HoldUp("/delete-user", 5.5); // until nobody waits for it, but before the next attempt
    auto isOut = [&] {
        taker->TapAny({"Eliminar mi cuenta"});
        return taker->ActiveScene() == Scene::SignupScene;
    };
    EXPECT_TRUE(taker->Await(isOut, 30)) << taker->Describe();
    // Leaves time for a late attempt that might store the deed again.
    taker->Advance(30);
    EXPECT_EQ(unsent.Get(), "");
}
INSTANTIATE_TEST_SUITE_P(, UnsentOfDeletedAccount, testing::Bool());

// ---- A backend that never takes it

struct Resistance {
    const char* name;
    int status;
    const char* body = "";
};
void PrintTo(const Resistance& resistance, std::ostream* out) {
    *out << resistance.name;
}

struct UnsentForLong : UnsentDeed, testing::WithParamInterface<std::tuple<Deed, Resistance>> {
    /// By all that an app asks for which meets a failure.
    bool GetsIn(bool hearsOfFailures) {
        taker->Advance(5);
        // Logs in only if the restart led to the signup scene; otherwise the learner is still
        // logged in.
        if (taker->ActiveScene() == Scene::SignupScene) LogIn(std::get<Deed>(GetParam()).learner);
        return taker->Await([=, this] {
            // If no failure is to be heard of, no message is tapped away, so one that bars the way
            // fails the test.
            if (hearsOfFailures) taker->TapAny({"Reintentar", "Aceptar", "Iniciar sesión"});
            auto scene = taker->ActiveScene();
            return scene != Scene::SceneChanger && scene != Scene::SignupScene;
        });
    }
};

TEST_P(UnsentForLong, KeepsNobodyOut) {
    auto& [deed, resistance] = GetParam();
    Begin(deed);
    sandbox.Next(deed.request, {.status = resistance.status, .body = resistance.body, .times = 1000});
    Do(deed);
    // Restarts the app while the backend still answers the deed's request in the same way.
    taker = std::make_unique<LevelTestTaker>(*taker);
    // An unreadable answer with status 200 still counts as delivered, so no messages are expected.
    // Only after a 503 is the deed sure to be kept, so only then is its outcome compared, and only
    // for deeds that the phone itself knows.
    bool hasArrived = resistance.status == 200, waits = resistance.status == 503;
    EXPECT_TRUE(GetsIn(!hasArrived)) << taker->Describe();
    taker->Advance(3);
    if (waits && deed.phoneKnows) {
        EXPECT_EQ(deed.outcome(*taker), deed.expected) << taker->Describe();
    }
}

std::string NameOfResistance(const testing::TestParamInfo<UnsentForLong::ParamType>& info) {
    auto& [deed, resistance] = info.param;
    return std::string(deed.name) + resistance.name;
}
// Five deeds and five answers make 25 cases.
INSTANTIATE_TEST_SUITE_P(, UnsentForLong,
                         Combine(ValuesIn(deeds),
                                 Values(Resistance{"Refused", 500}, Resistance{"Forbidden", 403},
                                        Resistance{"Unauthorized", 401}, Resistance{"OutOfReach", 503},
                                        Resistance{"Unreadable", 200, "[]"})),
                         NameOfResistance);

} // namespace
} // namespace Tavro
