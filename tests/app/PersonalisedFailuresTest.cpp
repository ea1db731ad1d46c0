/*
 * Spoils one request at a chosen place in a learner's programme and checks that the app tells her
 * and leaves a page from which she can go on. A Seam says who she is, how she gets there and which
 * touch sends the request; a Failure says what the backend does to it. The parameterised test goes
 * up to the seam, sets up the failure, sends, waits for the popup, ends the failure and looks for
 * the next lesson. The last test takes the server away for a minute instead.
 */
#include "ProgrammeLearner.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "ui/overlays/PopupGeneric.h"

namespace Tavro {
namespace {

using testing::Contains;
using testing::Values;

/// A request that fails, and the way there.
struct Seam {
    // Becomes part of the test's name, so it has to be alphanumeric and unique within its suite.
    const char* name;
    const char* learner;
    const char* path;
    std::function<void(ProgrammeLearner&)> before;  ///< all that succeeds
    std::function<void(ProgrammeLearner&)> sending; ///< the touch that leads to the request
    const char* next;                               ///< lesson, once the failure is over
};
// GoogleTest finds this by the type of its argument and prints the name instead of the raw bytes.
void PrintTo(const Seam& seam, std::ostream* out) {
    *out << seam.name;
}

// The order has to match the names in PrintTo, which picks them by value: OutOfReach is 2 and
// takes the third.
enum class Failure { Refused, Unauthorized, OutOfReach, Empty };
void PrintTo(Failure failure, std::ostream* out) {
    *out << std::array{"Refused", "Unauthorized", "OutOfReach", "Empty"}[size_t(failure)];
}

// Goes by the popup being there, not by its text. It stands outside the fixture because TakeLesson
// needs it too.
bool AFailureIsTold(ProgrammeLearner& learner) {
    return !learner.Root().GetInChildren<UI::PopupGeneric>().empty();
}

struct PersonalisedFailures : testing::TestWithParam<std::tuple<Seam, Failure>> {
    /// Until the app has given up.
    void SendInVain(const Seam& seam, Failure failure) {
        // More than the app tries, so the failure lasts until Return ends it.
        constexpr int always = 100;
        // Stays invalid unless the backend is to be lost, which is why it is checked before get.
        std::future<void> gone;
        switch (failure) {
        case Failure::OutOfReach: gone = learner.LoseBackendAt(seam.path); break;
        case Failure::Refused: sandbox.Next(seam.path, {.status = 500, .times = always}); break;
        case Failure::Unauthorized: sandbox.Next(seam.path, {.status = 401, .times = always}); break;
        case Failure::Empty: sandbox.Next(seam.path, {.status = 200, .body = "{}", .times = always}); break;
        }
        seam.sending(learner);
        ASSERT_TRUE(learner.Await([this] { return IsTold(); }, 40)) << learner.Describe();
        learner.Advance(10); // nothing is told twice
        // Waits until the backend is really gone, so that Return does not start it too early.
        if (gone.valid()) gone.get();
    }
    void Return(Failure failure) {
        // A stopped backend has to be started again; otherwise it is enough to drop what is left
        // of the arranged answers.
        if (failure == Failure::OutOfReach)
            sandbox.Start();
        else
            sandbox.AnswerAsUsual();
    }
    bool IsTold() { return AFailureIsTold(learner); }
    bool SplashIsReady() {
        auto splashes = learner.Root().GetInChildren<UI::ScreenLessonStartBase>();
        return !splashes.empty() && splashes.back()->IsReady();
    }

    Sandbox sandbox;
    ProgrammeLearner learner{sandbox};
};

TEST_P(PersonalisedFailures, LeaveAPageThatCanBeUsed) {
    auto& [seam, failure] = GetParam();
    learner.Begin(seam.learner);
    seam.before(learner);
    SendInVain(seam, failure);

    // A 401 ends the session: she can only go to the signup page and log in again. There is no
    // dashboard to check, so the test ends here.
    if (failure == Failure::Unauthorized) {
        learner.Tap("Continuar");
        EXPECT_EQ(learner.ActiveScene(), Scene::SignupScene);
        learner.Tap("Ya tengo una cuenta");
        EXPECT_TRUE(learner.WaitFor("Contraseña"));
        return;
    }
    // Comes before the tap, because the button may send the request again at once.
    Return(failure);
    learner.TapAny({"Aceptar", "Continuar", "Reintentar"});
    EXPECT_FALSE(IsTold()) << learner.Describe();
    learner.Advance(10);
    ASSERT_TRUE(learner.IsOnDashboard()) << learner.Describe();
    if (!SplashIsReady()) { // else the lesson came by itself, when the backend did
        auto& page = learner.Root().GetInChildren<UI::ScrollViewPdV3>().front()->node;
        // The page has to stand in the middle, not stay swiped aside.
        EXPECT_EQ(page.rect.CanvasCentre().x, learner.Root().rect.CanvasCentre().x);
        EXPECT_THAT(learner.NextLessonSays(), Contains(seam.next)) << learner.Describe();
        learner.OpenNextLesson();
    }
    // Holds for both ways, whether she opened the lesson or it came by itself.
    EXPECT_TRUE(learner.Await([this] { return SplashIsReady(); })) << learner.Describe();
}

// ---- Where it happens

void Nothing(ProgrammeLearner&) {}
void ToSplash(ProgrammeLearner& learner) {
    learner.OpenNextLesson();
}
// Taps whichever of the two the current page offers.
void GoOn(ProgrammeLearner& learner) {
    learner.TapAny({"Continuar", "¡Vamos!"});
}
// The condition ends the lesson as soon as the failure is told, since the popup is then in the
// way.
void TakeLesson(ProgrammeLearner& learner) {
    learner.TakeNextLesson({}, [&] { return AFailureIsTold(learner); });
}
void ToLastPage(ProgrammeLearner& learner) {
    learner.TakeNextLesson();
    learner.Tap("Ver todo mi programa");
}
/// The sandbox has no such learner in the first week.
void ToSplashWithoutQuota(ProgrammeLearner& learner) {
    // These answers make the app believe that the quota is used up, so the splash appears as it
    // would for such a learner.
    learner.sandbox.Next("/start-exercise",
                         {.status = 200, .body = R"({"sessionId":"s","metaData":{"quotaLimiter":"User"}})"});
    learner.sandbox.Next("/exercise", {.status = 200, .body = "{}"});
    learner.OpenNextLesson();
}

constexpr auto dashboard = "/weekone-personalized-dashboard", step = "/week-one-state";
constexpr auto lastOfDay2 = "Una receta por teléfono", roleplay = "Una sopa para dos";

// Joins both parts, as in "ItemRefused".
std::string NameOf(const testing::TestParamInfo<std::tuple<Seam, Failure>>& info) {
    return std::get<0>(info.param).name + testing::PrintToString(std::get<1>(info.param));
}

// Seven seams with three failures each make 21 tests. Empty is left to the dashboards below.
INSTANTIATE_TEST_SUITE_P(
    , PersonalisedFailures,
    testing::Combine(Values(Seam{"Start", "v3-day", "/start-exercise", Nothing, ToSplash, "Un boleto de ida"},
                            Seam{"Item", "v3-day", "/exercise", Nothing, ToSplash, "Un boleto de ida"},
                            Seam{"RevisionSave", "v7-revision", step, ToSplash, GoOn, "Un boleto de ida"},
                            Seam{"QuotaStart", "v7-quota", "/start-exercise", Nothing, ToSplash, roleplay},
                            Seam{"QuotaItem", "v7-quota", "/exercise", ToSplash, GoOn, roleplay},
                            Seam{"QuotaSave", "v7-lesson", step, ToSplashWithoutQuota, GoOn, lastOfDay2},
                            Seam{"LastSave", "v7-week", step, ToLastPage, GoOn, roleplay}),
                     Values(Failure::Refused, Failure::Unauthorized, Failure::OutOfReach)),
    NameOf);

// Four seams with four failures make 16 tests. An answer of 200 with "{}" counts as a failure
// here, because it has no dashboard in it. The prefix keeps this instantiation apart from the one
// above.
INSTANTIATE_TEST_SUITE_P(
    Dashboard, PersonalisedFailures,
    testing::Combine(Values(Seam{"Refresh", "v3-lesson", "/personalized-dashboard-v3", Nothing, TakeLesson,
                                 "Invita a alguien a cenar"},
                            Seam{"RevisionRefresh", "v7-revision", dashboard, ToSplash, GoOn,
                                 "Un boleto de ida"},
                            Seam{"QuotaRefresh", "v7-quota", dashboard, ToSplash, GoOn, roleplay},
                            Seam{"LastRefresh", "v7-week", dashboard, ToLastPage, GoOn, roleplay}),
                     Values(Failure::Refused, Failure::Unauthorized, Failure::OutOfReach, Failure::Empty)),
    NameOf);

// A minute is longer than all attempts to save the step and to fetch what follows.
TEST(PersonalisedOutage, OfAMinuteCostsNoStep) {
    struct Case {
        const char* learner;
        void (*before)(ProgrammeLearner&);
        const char* next;
    };
    for (auto& [name, before, next] :
         {Case{"v7-revision", ToSplash, "Un boleto de ida"}, {"v7-week", ToLastPage, roleplay}}) {
        SCOPED_TRACE(name);
        // New for each case, so that the progress of one learner cannot touch the other.
        Sandbox sandbox;
        ProgrammeLearner learner(sandbox);
        learner.Begin(name);
        before(learner);
        learner.LoseServer();
        GoOn(learner);
        // The condition is false whatever it taps, so this lasts the full 60 and closes the popups
        // that come up meanwhile. The result is of no interest.
        learner.Await([&] { return learner.TapAny({"Aceptar"}), false; }, 60);
        learner.ServerIsBack();
        // Goes on closing popups, since one from the outage may still cover the page when the
        // server is back.
        auto isThere = [&] {
            learner.TapAny({"Aceptar"});
            return std::ranges::count(learner.NextLessonSays(), next) > 0;
        };
        EXPECT_TRUE(learner.Await(isThere, 20)) << learner.Describe();
        learner.Advance(5);
        // Being listed is not enough: the lesson also has to be playable to its end.
        learner.TakeNextLesson();
    }
}

} // namespace
} // namespace Tavro
