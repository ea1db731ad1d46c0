/*
 * Plays learners through the personalised dashboard against a Sandbox that answers in place of the
 * backend, and checks the texts in front of them before, during and after a step. The table-driven
 * journey goes from the first page through a lesson, its told changes and the button that leads on
 * to the next splash. The SpecialWay tests move on without an ordinary lesson, and later ones
 * leave a lesson or close the app at chosen moments. The Sandbox comes first, then the learner
 * built on it, then Begin with a learner's key. Time passes through Advance and the waits, so what
 * is expected depends on the seconds before it.
 */
#include "LevelTestTaker.h"
#include "ProgrammeLearner.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/widgets/AnimatedLogo.h"

namespace Tavro {
namespace {

using testing::Contains;
using testing::IsEmpty;
using testing::IsSupersetOf;

/// One lesson, and what it changes in front of the learner.
struct ToldLesson {
    // The key handed to Begin. It also names the pictures and the test, and GoogleTest wants
    // unique test names, so it has to differ from row to row.
    const char* learner;
    std::string before;               ///< on the first page
    // Empty in the rows whose heading is the same before and after; the loop over it then checks
    // nothing.
    std::vector<std::string> changes; ///< told one after the other
    // Empty when no button follows, and then `after` is looked for without a tap.
    std::string button;               ///< that leads on
    std::string after;                ///< on the page behind it
};
// GoogleTest finds this overload through the namespace of the argument and prints the key instead
// of the bytes of the struct.
void PrintTo(const ToldLesson& lesson, std::ostream* out) {
    *out << lesson.learner;
}

struct PersonalisedJourney : testing::TestWithParam<ToldLesson> {};

TEST_P(PersonalisedJourney, ALessonIsCountedAndItsChangeTold) {
    auto& lesson = GetParam();
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    learner.Begin(lesson.learner);
    // The number in the ending keeps a learner's pictures in the order of the journey, from
    // programme/ana-1-before.png to programme/ana-6-next.png.
    auto shot = [&](const char* when) { learner.Shot("programme/" + std::string(lesson.learner) + when); };
    EXPECT_TRUE(learner.Sees(lesson.before)) << learner.Describe();
    shot("-1-before.png");

    learner.TakeNextLesson();
    learner.Advance(0.4f);
    shot("-2-back.png");
    for (auto& change : lesson.changes)
        EXPECT_TRUE(learner.WaitFor(change)) << change << "\n" << learner.Describe();
    learner.Advance(3);
    shot("-3-told.png");
    learner.Advance(6);
    shot("-4-at-rest.png");

    if (!lesson.button.empty()) {
        // Ends the test here, since without the button the page behind it can't be reached and the
        // later checks would only hide the cause.
        ASSERT_TRUE(learner.Sees(lesson.button)) << learner.Describe();
        learner.Tap(lesson.button);
        learner.Advance(4);
    }
    EXPECT_TRUE(learner.Finds(lesson.after)) << learner.Describe();
    shot("-5-after.png");
    // A page that offers no further lesson passes as well; the splash is checked only where there
    // is one.
    if (learner.NextLesson()) {
        learner.OpenNextLesson();
        EXPECT_TRUE(learner.WaitFor("¡Vamos!")) << learner.Describe();
        shot("-6-next.png");
    }
    EXPECT_THAT(learner.Errors(), IsEmpty());
}

// The week's end is still being told when the learner drags the page by 200. The heading must stay
// in sight and the button for the next week out of it, so a page that scrolled back to its change
// by itself would fail here.
TEST(PersonalisedDashboard, DoesNotTakeBackWhoScrollsOn) {
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    learner.Begin("v3-level");
    learner.TakeNextLesson();
    learner.Advance(7); // the level's badge is filled
    learner.DragFrom({0, 0}, {0, 200});
    learner.Advance(4);
    EXPECT_TRUE(learner.Sees("Básico")) << learner.Describe();
    EXPECT_FALSE(learner.Sees("Ir a la siguiente semana"));
}

// The empty first argument leaves the suite without a prefix. Most telling are the pairs of before
// and after: v3-day completes day 18 and its button leads to 19, while v3-lesson stays on day 17
// because more of that day is left. The row v3-programme tells a change but has no button, as no
// week follows the 24th; its last page speaks of day 168, which is 24 times 7.
INSTANTIATE_TEST_SUITE_P(
    , PersonalisedJourney,
    testing::Values(
        ToldLesson{
            "ana", "Día de práctica 17", {"¡Día de práctica completado!"}, nextDay, "Día de práctica 18"},
        ToldLesson{"v3-lesson", "Día de práctica 17", {}, "", "Día de práctica 17"},
        ToldLesson{
            "v3-day", "Día de práctica 18", {"¡Día de práctica completado!"}, nextDay, "Día de práctica 19"},
        ToldLesson{
            "v3-week", "Semana de práctica 3", {"¡Semana completada!"}, nextWeek, "Semana de práctica 4"},
        ToldLesson{
            "v3-level", "Semana de práctica 6", {"¡Semana completada!"}, nextWeek, "Semana de práctica 7"},
        ToldLesson{
            "v3-programme", "Semana de práctica 24", {"¡Semana completada!"}, "", "Día de práctica 168"},
        ToldLesson{"lucia-day-17", "Día de práctica 17", {}, "", "Día de práctica 17"},
        ToldLesson{"mateo", "Tu primera semana", {}, "", "Tu primera semana"},
        ToldLesson{"v7-lesson", "Día 2", {}, "", "Día 2"},
        ToldLesson{"v7-day", "Día 2", {"¡Día de práctica completado!"}, nextDay, "Día 3"}),
    [](auto& info) { return TestName(info.param.learner); });

// ---- Other ways than through a lesson

struct SpecialWay : testing::Test {
    // Waits for the text instead of looking once, and prints the whole page if it doesn't come in
    // time.
    void Sees(std::string_view text, float seconds = 10) {
        EXPECT_TRUE(learner.WaitFor(text, seconds)) << text << "\n" << learner.Describe();
    }
    // Contains compares whole texts, so a title that is just a part of a longer label doesn't
    // count.
    void IsNext(const std::string& lesson) {
        learner.Advance(5); // all is told
        EXPECT_THAT(learner.NextLessonSays(), Contains(lesson)) << learner.Describe();
    }
    // Runs after each test of this fixture, so the tests themselves needn't look for errors.
    void TearDown() override { EXPECT_THAT(learner.Errors(), IsEmpty()); }

    // Has to stand before the learner, which is built from it: members are made in the order of
    // declaration and destroyed in reverse.
    Sandbox sandbox;
    ProgrammeLearner learner{sandbox};
};

TEST_F(SpecialWay, PagesToReadAreAStepLikeALesson) {
    learner.Begin("v5-week-one");
    EXPECT_FALSE(learner.NextLesson()); // the pages come first
    // These touches lead from the card through its pages to the closing button. Only then does the
    // first lesson become the next step, and taking it brings the second.
    for (auto* touch : {"Así practicas aquí", "Continuar", "Leyendo", "Entendido"})
        learner.Tap(touch);
    IsNext("Tu primer pedido");
    learner.TakeNextLesson();
    IsNext("Invita a alguien a cenar");
}

TEST_F(SpecialWay, ARevisionWithNothingToReviewHandsOver) {
    learner.Begin("v7-revision");
    IsNext("Repaso");
    learner.OpenNextLesson();
    // The notice stands where the exercise would be, and its button moves the programme on without
    // a lesson having been played.
    Sees("Hoy no tienes nada que repasar.");
    learner.Tap("Continuar");
    IsNext("Un boleto de ida");
}

TEST_F(SpecialWay, ARoleplayBeyondTheQuotaIsSkipped) {
    learner.Begin("v7-quota");
    learner.OpenNextLesson();
    Sees("Por ahora el juego de roles no está disponible. Tu programa sigue en la próxima lección.");
    learner.Tap("Continuar");
    // The tap alone must not change the day. The heading has to stay away for these three seconds
    // and come within the next three, once the skipped step is counted.
    EXPECT_FALSE(learner.WaitFor("Día de práctica 18", 3)) << "The backend hasn't counted it yet";
    // Takes the second request to this path; if there were fewer, at() would throw and fail the
    // test instead of reading past the end.
    EXPECT_THAT(sandbox.Requests("/exercise").at(1).body,
                testing::HasSubstr(R"("userAnswer":"Skipped","durationMs":1,"exercisingDurationMs":1})"));
    Sees("Día de práctica 18", 3);
    IsNext("Un fin de semana rico");
    learner.TakeNextLesson();
    IsNext("Un boleto de ida");
}

TEST_F(SpecialWay, WhatElseTheQuotaLeavesIsPractised) {
    learner.Begin("v7-quota");
    std::string item = CoffeeItem(R"(,"sessionProgress":{"numerator":0,"denominator":1})");
    // Prepared before the lesson is opened, for two requests. With an item in the answer, the same
    // Continuar that skips the roleplay above leads to a lesson that can be started.
    sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + item + "}", .times = 2});
    learner.OpenNextLesson();
    learner.Tap("Continuar");
    learner.Tap("¡Vamos!"); // now the lesson is there
    Sees("a cup of coffee");
}

// Whatever the backend says of the last day's lessons.
TEST_F(SpecialWay, AFinishedProgrammeHasNoMoreLessons) {
    learner.Begin("v3-programme");
    auto& state = *learner.container.Get<PersonalizedDashboardState>();
    // The edits go into a copy, so that the programme is still unfinished for the check before
    // SetResponse.
    auto finished = Model::Copy(state.ResponseV3());
    for (auto& level : finished->userProgram->userProgramItems)
        level->status = Model::UserProgramItemStatus::Completed;
    // Without this check, a learner who had no next lesson from the start would pass the last
    // expectation too.
    EXPECT_TRUE(learner.NextLesson());
    state.SetResponse(finished);
    learner.Advance(3);
    Sees("¡Semana completada!");
    EXPECT_FALSE(learner.NextLesson());
}

// From the last lesson, or a revision in its place, to the whole programme.
TEST(PersonalisedJourneys, LeadFromTheFirstWeekToTheWholeProgramme) {
    for (bool nothingToReview : {false, true}) {
        SCOPED_TRACE(nothingToReview);
        Sandbox sandbox;
        ProgrammeLearner learner(sandbox);
        learner.Begin("v7-week");
        // The way on must be closed until the week's last step is done, or the tap on it further
        // down would prove little.
        EXPECT_FALSE(learner.Works("Ver todo mi programa"));
        if (nothingToReview) {
            // Status 204 carries no content, so the start request brings no exercise and the step
            // ends without one. It is queued before the lesson is opened, because it answers the
            // next request to this path.
            sandbox.Next("/start-exercise", {.status = 204});
            learner.OpenNextLesson();
            learner.Tap("¡Vamos!");
        } else {
            learner.TakeNextLesson();
        }
        // The text must stay away for four seconds and then come, which shows that the end of the
        // week is told after the return and wasn't on the page already.
        EXPECT_FALSE(learner.WaitFor("¡Terminaste tu primera semana!", 4)) << "Nothing was told before";
        EXPECT_TRUE(learner.WaitFor("¡Terminaste tu primera semana!")) << learner.Describe();
        learner.Tap("Ver todo mi programa");
        EXPECT_TRUE(learner.WaitFor("¡Primera semana lista!")) << learner.Describe();
        learner.Tap("Continuar");
        EXPECT_TRUE(learner.WaitFor("Día de práctica 8")) << learner.Describe();
        learner.Advance(3);
        // One more lesson in the whole programme doesn't finish day 8, so the heading has to be
        // the same afterwards.
        learner.TakeNextLesson();
        EXPECT_TRUE(learner.WaitFor("Día de práctica 8")) << learner.Describe();
        EXPECT_THAT(learner.Errors(), IsEmpty());
    }
}

// ---- Interruptions

TEST(PersonalisedInterruption, ALessonLeftHalfWayWaitsForTheLearner) {
    // A map sorts by key, so the cases run in alphabetical order, and a key written twice would
    // keep just one of its lessons.
    for (auto& [name, lesson] : std::map<std::string, std::string>{{"ana", "Invita a alguien a cenar"},
                                                                   {"v3-day", "Un boleto de ida"},
                                                                   {"mateo", "Tu primer pedido"},
                                                                   {"v7-day", "Una receta por teléfono"},
                                                                   {"v7-week", "El tren se retrasó"}}) {
        SCOPED_TRACE(name);
        Sandbox sandbox;
        ProgrammeLearner learner(sandbox);
        learner.Begin(name);
        EXPECT_THAT(learner.NextLessonSays(), IsSupersetOf<std::string>({lesson, "¡Vamos!"}));
        learner.OpenNextLesson();
        learner.Tap("¡Vamos!");
        learner.Tap("Back");
        ASSERT_TRUE(learner.AdvanceUntil([&] { return learner.IsOnDashboard(); }));
        learner.Advance(3);
        // The lesson is the same but its button now says Continuar instead of ¡Vamos!, which is
        // how the page shows that it was begun.
        EXPECT_THAT(learner.NextLessonSays(), IsSupersetOf<std::string>({lesson, "Continuar"}));
        learner.OpenNextLesson();
        EXPECT_TRUE(learner.WaitFor("¡Vamos!")) << learner.Describe();
        EXPECT_THAT(learner.Errors(), IsEmpty());
    }
}

TEST(PersonalisedInterruption, TheAppCanBeClosedAtAnyTime) {
    constexpr auto lastOfDay2 = "Una receta por teléfono", firstOfDay3 = "Un fin de semana rico";
    struct Case {
        const char* when;
        const char* learner;
        std::function<void(ProgrammeLearner&)> way;
        std::string next; ///< lesson or button, once the app is open again
    };
    // The touches are captured by copy because the returned function runs after this call is over.
    // With no touches the fold does nothing, so pass() stops on the splash.
    auto pass = [](auto... touches) {
        return [=](ProgrammeLearner& learner) {
            learner.OpenNextLesson();
            (learner.Tap(touches), ...);
        };
    };
    // Plays the lesson to its end before the touches. It serves for the end of a day as well as of
    // a week.
    auto endWeek = [](auto... touches) {
        return [=](ProgrammeLearner& learner) {
            learner.TakeNextLesson();
            (learner.Tap(touches), ...);
        };
    };
    // Cases of one learner differ in how far the way goes. On v7-day, pass("¡Vamos!") leaves the
    // lesson undone, so the last lesson of day 2 is still next; endWeek() finishes it, and the
    // first lesson of day 3 is next although its change was never told.
    for (auto& [when, name, way, next] : std::vector<Case>{
             {"on the splash", "v7-day", pass(), lastOfDay2},
             {"in the lesson", "v7-day", pass("¡Vamos!"), lastOfDay2},
             {"before the change is told", "v7-day", endWeek(), firstOfDay3},
             {"before the next day is opened", "v7-day", endWeek("Ir al siguiente día"), firstOfDay3},
             {"on the splash of a revision", "v7-revision", pass(), "Repaso"},
             {"after it", "v7-revision", pass("Continuar"), "Un boleto de ida"},
             {"while the quota is skipped", "v7-quota", pass("Continuar"), firstOfDay3},
             {"before the end of the week is told", "v7-week", endWeek(), "Ver todo mi programa"},
             {"on the week's last pages", "v7-week", endWeek("Ver todo mi programa"), "Ver todo mi programa"},
             {"behind the logo", "v7-week", endWeek("Ver todo mi programa", "Continuar"),
              "Una sopa para dos"}}) {
        SCOPED_TRACE(when);
        Sandbox sandbox;
        ProgrammeLearner learner(sandbox);
        learner.Begin(name);
        way(learner);
        // Stands for the app opened again, made from the first learner right after the way was
        // gone, with no time to finish what was under way.
        ProgrammeLearner later(learner);
        // A lesson's title is found among the texts of the next lesson and a button by whether it
        // works, so either one is enough.
        EXPECT_TRUE(std::ranges::count(later.NextLessonSays(), next) || later.Works(next))
            << later.Describe();
        EXPECT_THAT(later.Errors(), IsEmpty());
    }
}

TEST(PersonalisedJourneys, BeginWithALogoThatOpensOnce) {
    Sandbox sandbox;
    LevelTestTaker taker(sandbox);
    taker.answersRight = false;
    taker.Begin("hugo");
    taker.TakeAll();
    std::string seen; // L for the logo, P for the page
    for (int frame = 0; frame < 100; ++frame) {
        taker.Advance(0.1f);
        char now = taker.Root().GetInChildren<UI::AnimatedLogo>().empty() ? 'P' : 'L';
        // A letter is added only when it differs from the last one, so a hundred frames shrink to
        // the order of changes. A logo that opened a second time would give "LPLP", and one that
        // never went away "L".
        if (seen.empty() || seen.back() != now) seen += now;
    }
    EXPECT_EQ(seen, "LP");
    EXPECT_TRUE(taker.Sees("Tu primera semana")) << taker.Describe();
    EXPECT_THAT(taker.Errors(), IsEmpty());
}

} // namespace
} // namespace Tavro
