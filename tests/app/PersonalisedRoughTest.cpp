/*
 * Treats the dashboard roughly and checks that it stays usable: double taps, touches while a
 * change is told, a logout or a new language midway, another learner's link, sparse answers and
 * many repetitions. The typical test brings a learner to a moment, disturbs it, lets time pass and
 * ends with ExpectUsable, which opens the next lesson and goes back. ComeBackFromLesson returns
 * before the change is told, so whatever a test does next falls into the telling. The last two
 * tests compare repeated rounds and look at a page at rest.
 */
#include "Looks.h"
#include "RepeatedLesson.h"
#include "dashboard/shared/SimpleItemDashboard.h"
#include "engine/device/Links.h"
#include "ui/UIExtensions.h"
#include "ui/overlays/Popover.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

/// A learner who doesn't wait for anything.
struct RoughHandling : testing::Test {
    /// Until a change is about to be told.
    void ComeBackFromLesson(const std::string& learnerKey) {
        learner.Begin(learnerKey);
        learner.TakeNextLesson();
    }
    void TapTwice(Engine::Node& what) {
        // Taken once, before the first tap, so the second one lands on the same spot even if the
        // node has moved or gone by then.
        auto place = what.rect.CanvasCentre();
        for (int i = 0; i < 2; ++i) {
            learner.TapAt(place);
            learner.Advance(0.2f);
        }
        learner.Advance(4);
    }
    void TapTwice(std::string_view text) {
        // A failed ASSERT leaves just this helper; the test that called it goes on.
        ASSERT_TRUE(learner.Finds(text)) << learner.Describe();
        // Kept in a variable because find returns an iterator into it, which a temporary list
        // would not outlive.
        auto things = learner.Things();
        TapTwice(*std::ranges::find(things, text, &Engine::TestStage::Thing::text)->node);
    }
    void TakeWay(std::initializer_list<std::string_view> touches) {
        learner.Finds("Menu");
        for (auto touch : touches)
            learner.Tap(touch);
    }
    /// The next lesson opens and closes.
    void ExpectUsable(std::string_view start = "¡Vamos!") {
        ASSERT_TRUE(learner.NextLesson()) << learner.Describe();
        auto& page = *learner.Root().GetInChildren<UI::ScrollViewPdV3>().front();
        // The test before may have left the page anywhere, so the lesson is scrolled into place
        // before it is opened.
        UI::ScrollBelowTop(page.Area(), *learner.NextLesson(), 0.5f);
        learner.OpenNextLesson();
        // The word is a parameter because the interface can be in English by now, where the button
        // says "Let's go".
        ASSERT_TRUE(learner.Await([&] { return learner.CanTap(start); })) << learner.Describe();
        learner.Tap("Back");
        EXPECT_TRUE(learner.NextLesson()) << learner.Describe();
        EXPECT_THAT(learner.Errors(), IsEmpty());
    }

    Sandbox sandbox;
    ProgrammeLearner learner{sandbox};
};

// ---- Two taps

TEST_F(RoughHandling, TwoTapsStartOneLesson) {
    learner.Begin("v3-lesson");
    TapTwice(*learner.NextLesson());
    EXPECT_TRUE(learner.CanTap("¡Vamos!")) << learner.Describe();
    // After two starts the splash could look just the same, so the requests are counted as well.
    EXPECT_THAT(sandbox.Requests("/start-exercise"), SizeIs(1));
}

TEST_F(RoughHandling, TwoTapsLeadToTheNextDayOnce) {
    learner.Build(debugBuild); // it logs what is reported
    ComeBackFromLesson("v3-day");
    learner.Advance(6);
    TapTwice(nextDay);
    EXPECT_TRUE(learner.Sees("Día de práctica 19")) << learner.Describe();
    auto lines = learner.device.console.Lines();
    // Each report leaves a line with this name in the console, so a second line would mean that
    // the second tap was taken too.
    auto isReport = [](auto& line) { return line.text.find("NextDayButton") != std::string::npos; };
    EXPECT_EQ(std::ranges::count_if(lines, isReport), 1);
}

TEST_F(RoughHandling, TwoTapsOpenTheSheetOnce) {
    learner.Begin("v3-lesson");
    TapTwice("Tu nivel inicial");
    // Counts the sheets in the tree, which also reveals a second one lying exactly behind the
    // first.
    EXPECT_THAT(learner.Root().GetInChildren<UI::Popover>(), SizeIs(1));
    // The first tap closes the sheet, so the second can fall on the page beneath it, which must
    // still be usable afterwards.
    TapTwice("Entendido");
    EXPECT_FALSE(learner.Sees("Tu programa en detalle"));
    ExpectUsable();
}

TEST_F(RoughHandling, TwoTapsOnTheMainButtonLeadToTheWholeProgramme) {
    ComeBackFromLesson("v7-week");
    // Leaves time for the end of the week to be told, as the button belongs to what is shown then.
    learner.Advance(10);
    TapTwice("Ver todo mi programa");
    TapTwice("Continuar");
    EXPECT_TRUE(learner.Sees("Día de práctica 8")) << learner.Describe();
    ExpectUsable();
}

// ---- While a change is told

struct Told {
    const char* learner;
    // Empty when the lesson completes neither a day nor a week; the test then looks for `after`
    // without a tap.
    std::string button;
    std::string after;
};
void PrintTo(const Told& told, std::ostream* out) {
    *out << told.learner;
}

struct ChangeUnderTouches : RoughHandling, testing::WithParamInterface<Told> {};

TEST_P(ChangeUnderTouches, IsToldToItsEnd) {
    TakeScreen(learner, 667);
    ComeBackFromLesson(GetParam().learner);
    for (int i = 0; i < 16; ++i) {
        // Looked up again in each round, since the page and its buttons may be replaced while the
        // change is told.
        auto& page = learner.Root().GetInChildren<UI::ScrollViewPdV3>().front()->node;
        auto* firstLesson = page.GetInChildren<UI::ButtonBase>().front(); // done before
        learner.TapAt(firstLesson->node.rect.CanvasCentre());
        // Even rounds drag one way and odd rounds the other, so the page is kept moving without
        // drifting off to one end.
        learner.DragFrom({0, 0}, {0, i % 2 ? 150.f : -150.f});
        // Once, in the seventh round, the app is also put away, so the change has to survive a
        // pause as well as the touches.
        if (i == 6) learner.PutAway(600);
        learner.Advance(0.2f);
    }
    learner.Advance(4);
    if (!GetParam().button.empty()) {
        ASSERT_TRUE(learner.Finds(GetParam().button)) << learner.Describe();
        learner.Tap(GetParam().button);
        learner.Advance(4);
    }
    EXPECT_TRUE(learner.Finds(GetParam().after)) << learner.Describe();
    ExpectUsable();
}

INSTANTIATE_TEST_SUITE_P(, ChangeUnderTouches,
                         testing::Values(Told{"ana", nextDay, "Día de práctica 18"},
                                         Told{"v3-day", nextDay, "Día de práctica 19"},
                                         Told{"v3-week", nextWeek, "Semana de práctica 4"},
                                         Told{"v3-level", nextWeek, "Semana de práctica 7"},
                                         Told{"mateo", "", "Gramática"}, Told{"v7-lesson", "", "Día 2"},
                                         Told{"v7-day", nextDay, "Día 3"}),
                         [](auto& info) { return TestName(info.param.learner); });

TEST_F(RoughHandling, WhoLogsOutMeanwhileComesBackToTheNextDay) {
    ComeBackFromLesson("v3-day");
    TakeWay({"Menu", "Ajustes", "Cerrar sesión", "Ya tengo una cuenta"});
    learner.Fill("Contraseña", sandbox.LearnerNamed("v3-day").password);
    learner.TestStage::Tap("Iniciar sesión"); // above the keyboard or not
    // The lesson was counted before the logout, so day 19 comes up without a tap on the button
    // that leads to the next day.
    ASSERT_TRUE(learner.WaitFor("Día de práctica 19")) << learner.Describe();
    learner.Advance(3);
    ExpectUsable();
}

// ---- The interface language

/// Those with words; that of a lesson belongs to the course.
std::vector<std::string> Texts(Engine::Node& page) {
    std::vector<std::string> texts;
    for (auto* label : page.GetInChildren<Engine::Label>()) {
        // One letter is enough. Labels of digits or signs alone read the same in both languages
        // and would be taken for texts that didn't change.
        bool hasWords = std::ranges::any_of(label->Text(), [](char c) { return std::isalpha(c); });
        if (hasWords) texts.push_back(label->Text());
    }
    return texts;
}

struct LanguageOfPage : RoughHandling, testing::WithParamInterface<const char*> {};

TEST_P(LanguageOfPage, ChangesWithTheSettings) {
    learner.Begin(GetParam());
    // The same node is read before and after, so the page has to outlive the visit to the settings
    // and change its labels in place.
    auto& page = learner.Root().GetInChildren<UI::ScrollViewPdV3>().front()->node;
    auto spanish = Texts(page);
    TakeWay({"Menu", "Ajustes", "Idioma de la app", "Inglés", "Back", "Exit"});
    auto left = Texts(page);
    // Leaves the texts that were already there in Spanish, which are those the change of language
    // didn't reach.
    std::erase_if(left, [&](auto& text) { return !std::ranges::count(spanish, text); });
    // Each lesson button keeps one text, its title in the words of the course. One text more would
    // be a label that stayed Spanish, one fewer a title that was lost.
    size_t lessons = page.GetInChildren<UI::SimpleItemDashboard>().size() +
                     page.GetInChildren<UI::SkillBasedLessonButton>().size();
    EXPECT_THAT(left, SizeIs(lessons));
}

INSTANTIATE_TEST_SUITE_P(, LanguageOfPage, testing::Values("ana", "v3-lesson", "v5-week-one", "v7-lesson"));

TEST_F(RoughHandling, TheLanguageChangesWhileADayIsCelebrated) {
    ComeBackFromLesson("v3-day");
    // The way through the settings falls into the celebration, so the new language has to reach
    // the page while its day is changing.
    TakeWay({"Menu", "Ajustes", "Idioma de la app", "Inglés", "Back", "Exit"});
    EXPECT_TRUE(learner.Finds("Practice day 19")) << learner.Describe();
    ExpectUsable("Let's go");
}

// ---- Somebody else signs in by a link. Their page is the same scene, which is active already.

struct Moment {
    // Becomes the test name as it stands, so it must be unique and made of letters, digits and
    // underscores.
    const char* name;
    const char* learner;
    // Brings the learner to the moment and returns without waiting for what it set off to finish.
    std::function<void(ProgrammeLearner&)> come;
};
void PrintTo(const Moment& moment, std::ostream* out) {
    *out << moment.name;
}

struct LinkAtAnyMoment : RoughHandling, testing::WithParamInterface<Moment> {};

TEST_P(LinkAtAnyMoment, BringsTheirOwnPage) {
    learner.Begin(GetParam().learner);
    // Made before the moment is reached, so that the link can open right after `come` without
    // anything in between.
    std::string link = learner.ResetLinkOf("ana");
    GetParam().come(learner);
    learner.device.links.opened.Fire(link);
    ASSERT_TRUE(learner.WaitFor("¡Hola, Ana!")) << learner.Describe();
    // Seeing the greeting once is not enough: a step begun for the first learner could still end
    // in these seconds and put their page back.
    learner.Advance(8); // what was under way is over
    EXPECT_TRUE(learner.Sees("¡Hola, Ana!"));
    ExpectUsable();
}

INSTANTIATE_TEST_SUITE_P(, LinkAtAnyMoment,
                         testing::Values(Moment{"AtRest", "v3-lesson", [](auto&) {}},
                                         Moment{"SheetIsOpen", "v3-lesson",
                                                [](auto& learner) {
                                                    learner.Finds("Tu nivel inicial");
                                                    learner.Tap("Tu nivel inicial");
                                                }},
                                         Moment{"SplashIsOpen", "v7-lesson",
                                                [](auto& learner) { learner.OpenNextLesson(); }},
                                         Moment{"RoleplayIsSkipped", "v7-quota",
                                                [](auto& learner) {
                                                    learner.OpenNextLesson();
                                                    learner.Tap("Continuar");
                                                }},
                                         Moment{"WeekIsCelebrated", "v3-week",
                                                [](auto& learner) {
                                                    learner.TakeNextLesson();
                                                    learner.Advance(4);
                                                }},
                                         Moment{"DayOfFirstWeekIsCelebrated", "v7-day",
                                                [](auto& learner) {
                                                    learner.TakeNextLesson();
                                                    learner.Advance(2);
                                                }},
                                         Moment{"LogoCloses", "v3-day",
                                                [](auto& learner) {
                                                    learner.TakeNextLesson();
                                                    learner.Advance(6);
                                                    learner.Finds(nextDay);
                                                    // The qualified name picks the Tap of TestStage even
                                                    // where ProgrammeLearner has one of its own. The
                                                    // link then opens while the logo is on its way.
                                                    learner.TestStage::Tap(nextDay);
                                                }},
                                         Moment{"PagesAreRead", "v5-week-one",
                                                [](auto& learner) { learner.Tap("Así practicas aquí"); }},
                                         Moment{"FirstWeekEnds", "v7-week",
                                                [](auto& learner) {
                                                    learner.TakeNextLesson();
                                                    learner.Advance(8);
                                                    learner.Finds("Ver todo mi programa");
                                                    learner.Tap("Ver todo mi programa");
                                                    learner.TestStage::Tap("Continuar");
                                                }}),
                         [](auto& info) { return std::string(info.param.name); });

// ---- Odd answers

TEST_F(RoughHandling, ACardThatLeadsToNoPageLeavesTheDashboardThere) {
    learner.Begin("v5-week-one");
    auto& state = *learner.container.Get<PersonalizedDashboardState>();
    auto week = state.WeekOneDashboardResponse();
    // Changes the object that the state itself holds. An assignment tells nobody, so `changed` is
    // fired by hand to make the page take it up.
    week->dashboard->itemGroups[0]->items[0]->infoFlow->flowId = 999;
    state.changed.Fire();
    learner.Advance(1);
    learner.Tap("Así practicas aquí");
    learner.Advance(1);
    // If the menu and the card can both still be tapped, nothing was left lying over the
    // dashboard.
    EXPECT_TRUE(learner.CanTap("Menu")) << learner.Describe();
    EXPECT_TRUE(learner.CanTap("Así practicas aquí"));
}

TEST(BarePage, LeadsIntoItsLesson) {
    // The index 9 lies beyond the two entries and the first of them is null, so the page has to
    // find the one real lesson by itself. The expected title is "Pan y leche", without the
    // emphasis tags.
    const std::string day = R"("practiceDay":{"activeLessonIndex":9,"lessons":[null,
        {"title":"[emphasis]Pan[/emphasis] y leche","progress":{"denominator":3}}]})";
    // As sparse as the day: a null group comes before the real one, and the only item is step 2
    // with no step 1.
    const std::string week = R"("weekOneDashboard":{"state":{},"dashboard":{"itemGroups":[null,{"items":[
        {"step":2,"itemType":"ExerciseFlow","exerciseFlow":{"lesson":{"title":"Pan y leche",
        "progress":{"denominator":3}}}}]}]}})";
    // The learner decides which path is asked, so each answer is queued for the path of its own
    // learner. The last row puts the day inside a "personalisedDashboard", which has to lead to
    // the same lesson as the week does.
    for (auto& [name, path, answer] : std::vector<std::array<std::string, 3>>{
             {"ana", "/personalized-dashboard", day},
             {"v3-lesson", "/personalized-dashboard-v3", day},
             {"v5-week-one", "/weekone-personalized-dashboard", week},
             {"v7-lesson", "/weekone-personalized-dashboard", week},
             {"v7-lesson", "/weekone-personalized-dashboard", R"("personalisedDashboard":{)" + day + "}"}}) {
        SCOPED_TRACE(name + answer);
        Sandbox sandbox;
        ProgrammeLearner learner(sandbox);
        // Queued before Begin, which already asks for the dashboard.
        sandbox.Next(path, {.status = 200, .body = "{" + answer + "}"});
        learner.Begin(name);
        learner.Shot("bare-" + name + ".png");
        EXPECT_THAT(learner.NextLessonSays(), testing::Contains("Pan y leche")) << learner.Describe();
        EXPECT_THAT(learner.Errors(), IsEmpty());
        learner.OpenNextLesson();
        // Waits just for the start request, which proves that the sparse page could name its
        // lesson to the backend.
        EXPECT_TRUE(learner.Await([&] { return !sandbox.Requests("/start-exercise").empty(); }));
    }
}

// ---- Again and again

TEST_F(RoughHandling, LessonsAndTheirChangesLeaveNothingBehind) {
    RepeatedLesson lesson(learner, "v3-week");
    lesson.Take(nextWeek);
    // The second round is the measure and not the first, which may create things that are made
    // once and then kept. The fourth must equal it, so anything that grows from round to round
    // fails the test.
    auto second = lesson.Take(nextWeek);
    lesson.Take(nextWeek);
    EXPECT_EQ(lesson.Take(nextWeek), second);
}

TEST_F(RoughHandling, APageAtRestHasNoFramesWhileNothingThatPulsesIsInSight) {
    learner.Begin("lucia-day-17");
    // Position 0 is the end of the page, away from what pulses further up. The five seconds let
    // the movement of the page die down; after that a frame that is still needed would mean
    // something out of sight keeps drawing.
    learner.Root().GetInChildren<UI::ScrollViewPdV3>().front()->SetScrollPos(0);
    learner.Advance(5);
    EXPECT_FALSE(learner.stage.NeedsFrame());
}

} // namespace
} // namespace Tavro
