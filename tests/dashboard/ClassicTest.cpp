/*
 * Tests the classic dashboard in two layers. The first tests call plain functions that decide on
 * texts, marks and the card where the goal strip rests, without a page. The others build a
 * DashboardWorld, tap and drag in it, mostly by visible texts, advance its time past the
 * animations and read back heights, positions and what can be seen. Changes to the world's answer
 * are made before Open, which hands it to the page.
 */
#include "dashboard/DashboardWorld.h"
#include "dashboard/classic/GoalSelectorDashboard.h"
#include "dashboard/classic/ProgressionWorm.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "ui/controls/ClickIndicator.h"
#include "ui/testing/Flaws.h"

namespace Tavro::UI {
namespace {

using Model::GoalLevel;
using Model::LessonStatus;
using testing::ElementsAre;
using testing::IsEmpty;

// ---- Decisions

TEST(WormWindow, ShowsTheLessonsAroundTheNextOne) {
    struct Case {
        int lessons, done;
        std::string numbers; ///< the first seven; ticked ones end with "x", the current one with "!"
        float lineX, lineWidth;
    };
    // Up to seven lessons are shown from the first on. With more the window moves along: with 8 of
    // 12 done it starts at lesson 4, which puts the current ninth in sixth place, and it goes no
    // further than lesson 6, so that the twelfth is last. The line spans the steps between marks,
    // 4 · 50 = 200 for five lessons, and starts further left once lessons are hidden there.
    for (auto& c : std::vector<Case>{{5, 2, "1x 2x 3! 4 5", 5, 200},
                                     {7, 7, "1x 2x 3x 4x 5x 6x 7x", 5, 300},
                                     {12, 3, "1x 2x 3x 4! 5 6 7", 5, 330},
                                     {12, 8, "4x 5x 6x 7x 8x 9! 10", -20, 330},
                                     {12, 11, "6x 7x 8x 9x 10x 11x 12!", -20, 330},
                                     {12, 12, "6x 7x 8x 9x 10x 11x 12x", -20, 330},
                                     {1, 0, "1!", 5, 0},
                                     {0, 0, "", 5, 0}}) {
        auto plan = WormWindow(c.lessons, c.done);
        std::string numbers;
        for (auto& mark : plan.marks) {
            // The window's marks come first in the list and end at 8 + 6 · 50 = 308. Marks further
            // right are out of the window but still count in the size checked below.
            if (mark.x > 308) continue;
            EXPECT_EQ(mark.x, 8 + 50 * float(&mark - plan.marks.data()));
            using State = ProgressionWormTickmark::State;
            numbers += (numbers.empty() ? "" : " ") + std::to_string(mark.lessonIndex + 1) +
                       (mark.state == State::Done      ? "x"
                        : mark.state == State::Current ? "!"
                                                       : "");
        }
        EXPECT_EQ(numbers, c.numbers) << c.lessons << " lessons, done " << c.done;
        EXPECT_EQ(plan.marks.size(), size_t(c.lessons));
        EXPECT_EQ(plan.lineX, c.lineX) << c.numbers;
        EXPECT_EQ(plan.lineWidth, c.lineWidth) << c.numbers;
    }
}

// An empty status makes a lesson that has none, which is not the same as NotStarted.
Model::Ref<Model::Course> CourseWith(std::vector<Model::Opt<LessonStatus>> lessons) {
    Model::Course course{.lessons = std::vector<Model::Ref<Model::Lesson>>()};
    for (auto& status : lessons)
        course.lessons.Add(Make(Model::Lesson{.status = status}));
    return Make(course);
}
constexpr auto New = LessonStatus::NotStarted, Begun = LessonStatus::InProgress,
               Done = LessonStatus::Completed;

// Takes the source text and not a translation, so the cases don't depend on a language.
std::string Read(const CountedText& text) {
    return std::string(text.source) + " " + std::to_string(text.first) + " " + std::to_string(text.second);
}

TEST(CourseCardState, TellsHowFarTheLearnerIs) {
    struct Case {
        std::vector<Model::Opt<LessonStatus>> lessons;
        std::string progress, button;
        bool completed, showsStart;
    };
    // The button goes by the lesson that is next: one not started is named by its number, one
    // begun or without a status gives "Continue". A course without lessons counts as completed but
    // doesn't show the start.
    for (auto& c : std::vector<Case>{
             {{New, New, New, New}, "{0} Lessons 4 0", "Start lesson {0} 1 0", false, true},
             {{Begun, New, New, New}, "{0} Lessons 4 0", "Continue 0 0", false, true},
             {{Done, Done, New}, "{0}/{1} lessons done 2 3", "Start lesson {0} 3 0", false, true},
             {{Done, {}}, "{0}/{1} lessons done 1 2", "Continue 0 0", false, true},
             {{Done, Done}, "Course completed 0 0", "Continue 0 0", true, false},
             {{New}, "{0} Lesson 1 0", "Start lesson {0} 1 0", false, true},
             {{}, "{0} Lessons 0 0", "Start lesson {0} 1 0", true, false},
         }) {
        CourseCardState state(*CourseWith(c.lessons));
        EXPECT_EQ(Read(state.progress), c.progress);
        EXPECT_EQ(Read(state.button), c.button) << c.progress;
        EXPECT_EQ(state.completed, c.completed) << c.progress;
        EXPECT_EQ(state.showsStart, c.showsStart) << c.progress;
    }
    // With true as the second argument even a finished course shows its start, though an empty one
    // still doesn't.
    EXPECT_TRUE(CourseCardState(*CourseWith({Done}), true).showsStart);
    EXPECT_FALSE(CourseCardState(*CourseWith({}), true).showsStart);
}

TEST(GoalProgressText, CountsCourses) {
    // Unless the goal is active, done courses are counted only once there is one: with none of two
    // done it reads "2 Courses", the active goal "0/2".
    auto text = [](std::vector<bool> courses, bool active) {
        Model::Goal goal;
        for (bool done : courses)
            goal.courses.Add(CourseWith({done ? Done : New}));
        return Read(GoalProgressText(goal, active));
    };
    EXPECT_EQ(text({true, false}, false), "{0}/{1} Courses done 1 2");
    EXPECT_EQ(text({false, false}, false), "{0} Courses 2 0");
    EXPECT_EQ(text({false}, false), "{0} Course 1 0");
    EXPECT_EQ(text({false, false}, true), "{0}/{1} Courses done 0 2");
    EXPECT_EQ(text({true, true}, false), "All courses done 0 0");
}

// 0 of 0 parts is no finished goal, and neither is a goal without progress.
TEST(GoalProgress, EndsWithItsLastPart) {
    for (auto& [numerator, denominator, completed] :
         std::vector<std::tuple<int, int, bool>>{{0, 0, false}, {3, 4, false}, {4, 4, true}})
        EXPECT_EQ(IsCompleted({.progress = Make(Model::Fraction{numerator, denominator})}), completed);
    EXPECT_FALSE(IsCompleted({}));
}

TEST(SnapTarget, TakesTheCardWhereTheStripWouldRest) {
    struct Case {
        float position, speed;
        int index;
        float delay, duration;
    };
    // What counts is where the strip would coast to, with cards 300 wide: from -250 a speed of
    // -200 leads to card 1, -900 to card 2. From -900 a speed of -3000 would pass the last card
    // and is held at index 3. Up to a speed of 1 the nearest card is taken at once: -440 gives
    // card 1, -460 card 2.
    for (auto& c : std::vector<Case>{{-250, -200, 1, 0.1f, 0.45f},
                                     {-250, -900, 2, 0.1f, 0.45f},
                                     {-250, 3000, 0, 0.1f, 0.45f},
                                     {-900, -3000, 3, 0.1f, 0.45f},
                                     {-440, 0, 1, 0, 0},
                                     {-460, 1, 2, 0, 0},
                                     {40, 0.5f, 0, 0, 0}}) {
        Snap snap = SnapTarget(c.position, c.speed, 0.135f, 300, 4);
        EXPECT_EQ(snap.index, c.index) << c.position << " " << c.speed;
        EXPECT_FLOAT_EQ(snap.delay, c.delay);
        EXPECT_FLOAT_EQ(snap.duration, c.duration);
    }
    // Just above that speed the duration is still short and doesn't jump to 0.45 s.
    EXPECT_LT(SnapTarget(-250, -1.1f, 0.135f, 300, 4).duration, 0.1f);
    EXPECT_EQ(SnapTarget(0, 500, 0.135f, 300, 0).index, 0);
}

// ---- Cards

struct Classic : testing::Test {
    DashboardWorld world;
    float Height(size_t card) { return world.Card(card).node.rect.Height(); }
    float ScrollPos() { return Page().ScrollPos(); }
    ScrollViewGoals& Page() { return *world.Controller().node.GetInChildren<ScrollViewGoals>().front(); }
    // Gives whichever of the hint's two texts can be seen, or an empty text when neither can.
    std::string Tooltip() {
        for (auto* text : {"Toca aquí", "Continuar"})
            if (world.Sees(text)) return text;
        return {};
    }
    // The default wait lets a card finish opening or closing before the test looks; a shorter one
    // catches it on the way.
    void TapCard(const char* name, float wait = 1.5f) {
        world.Tap(name);
        world.Advance(wait);
    }
};

TEST_F(Classic, OneCardIsOpenAtATime) {
    world.Open();
    float closed = Height(0);
    EXPECT_EQ(closed, 126);
    TapCard("En la cafetería");
    EXPECT_EQ(Height(0), 424);
    EXPECT_TRUE(world.Sees("0 de 4 completadas"));
    // The next tap falls while this card is still opening, and it must end up closed all the same.
    TapCard("En la estación", 0.1f);
    TapCard("De compras");
    EXPECT_THAT((std::vector{Height(0), Height(1), Height(2)}), ElementsAre(126, 126, 424));
    float middle = world.Card(2).node.rect.CanvasCentre().y;
    // The open card is centred, unless the page has reached its end before that.
    EXPECT_TRUE(std::abs(middle) < 1 || ScrollPos() == 0) << middle;

    TapCard("Empezar la lección 1"); // inside the card, yet not the card
    EXPECT_EQ(Height(2), 424);
    // 1301 stands for goal 1, course 3, lesson 1.
    EXPECT_THAT(world.started, ElementsAre(1301));
}

TEST_F(Classic, ACardOpensBitByBit) {
    world.Open();
    auto marks = [&] { return world.Controller().node.GetInChildren<ProgressionWormTickmark>(true).size(); };
    EXPECT_EQ(marks(), 0u) << "those of all courses would hold the page up";
    world.Tap("En la cafetería");
    // The height must grow by less than 100 in a step, so making the marks can't let the card jump
    // from 126 to 424.
    for (float before = 126; before < 424; world.Advance()) {
        ASSERT_LT(Height(0), before + 100);
        before = Height(0);
    }
    EXPECT_EQ(marks(), 4u);
}

TEST_F(Classic, ATapOnTheOpenCardClosesItAndTheHintComesBack) {
    world.Open();
    EXPECT_EQ(Tooltip(), "Toca aquí");
    TapCard("En la cafetería", 0.4f);
    EXPECT_EQ(Tooltip(), "");
    TapCard("En la cafetería", 0.9f);
    EXPECT_EQ(Height(0), 126);
    // The card is closed, but the hint takes its time: it is still away 0.9 s after the tap and
    // back by 1.9 s.
    EXPECT_EQ(Tooltip(), "");
    world.Advance(1);
    EXPECT_EQ(Tooltip(), "Toca aquí");
}

TEST_F(Classic, AnotherLanguageChangesAllTextsAndTheOpenCardFitsThem) {
    world.Open();
    TapCard("En la cafetería");
    world.Get<LocalizationContext>().uiLanguage.Set("en");
    world.Advance(0.1f);
    EXPECT_TRUE(world.Sees("Start lesson 1")) << world.Describe();
    EXPECT_FALSE(world.Sees("Elige tu objetivo"));
    EXPECT_EQ(Height(0), 424);
}

TEST_F(Classic, LongNamesFitTheirCards) {
    auto& goal = *world.answer->goals[0];
    goal.name = "Inglés para conversaciones profesionales en hospitales";
    goal.courses[0]->name = "Conversaciones telefónicas con clientes internacionales muy exigentes";
    world.Open();
    for (Node* card : {&world.Card(0).node, Page().node.FindChild("Card")}) {
        for (auto* label : card->GetInChildren<Engine::Label>())
            EXPECT_LE(label->PreferredHeight(), label->node.rect.Height() + 0.5f) << label->Layout().Text();
    }
    auto& name = *world.Card(0).node.GetInChildren<Engine::Label>().front();
    auto& hint = world.Controller().node.GetInChildren<ClickIndicatorPrimary>().front()->node.rect;
    for (int i = 0; i < int(name.Layout().Characters().size()); ++i) {
        Vec2 letter = name.node.rect.ToCanvas(name.CharacterBox(i).Centre());
        // The hint is taken as a circle: a letter is clear of it if their centres are further
        // apart than half the hint's width.
        EXPECT_GT((letter - hint.CanvasCentre()).Length(), hint.Width() / 2) << "letter " << i;
    }
    world.Shot("dashboard-long-names.png");
}

TEST_F(Classic, AtRestNothingIsDrawn) {
    world.Open();
    TapCard("En la cafetería", 3);
    // An animation left running would ask for frame after frame and cost power though nothing
    // moves.
    EXPECT_FALSE(world.stage.NeedsFrame());
    EXPECT_GT(world.stage.SecondsToSleep(), 1);
}

TEST(ClassicPictures, ShowNothingThatOverlaps) {
    for (int height : {812, 667}) {
        DashboardWorld world(5, 4, 7);
        auto shoot = [&](const char* state) {
            std::string name = "dashboard-" + std::to_string(height) + "-" + state + ".png";
            world.Shot(name);
            EXPECT_THAT(Flaws(world.Root()), IsEmpty()) << name;
            EXPECT_THAT(Overlaps(world), IsEmpty()) << name;
        };
        // At two pixels to the unit this is a screen 375 wide and 667 high. It is set before Open,
        // so the page is laid out for it from the start.
        if (height == 667) world.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        auto& courses = world.answer->goals[0]->courses;
        for (auto& lesson : courses[0]->lessons)
            lesson->status = Done;
        for (int i = 0; i < 3; ++i)
            courses[1]->lessons[size_t(i)]->status = Done;
        // Three lessons done, one begun and three untouched put all kinds of marks on the card
        // that is opened below.
        courses[1]->lessons[3]->status = Begun;
        world.answer->goals[0]->progress = Make(Model::Fraction{3, 8});
        world.Open();
        shoot("closed");
        world.Card(1).OnClickCourse();
        world.Advance(1.5f);
        shoot("open");
        world.Card(1).OnClickCourse();
        world.Advance(0.5f);
        world.Controller().node.GetInChildren<ScrollViewGoals>().front()->SetScrollPos(0);
        world.Advance(0.2f);
        shoot("goals");
    }
}

TEST_F(Classic, TheMenuLeadsToTheOtherGoals) {
    world.Open();
    world.Tap("Menu");
    world.Advance(0.5f);
    world.Tap("Cambiar de objetivo");
    world.Advance(0.4f);
    // The page doesn't scroll at once: after 0.4 s it is still at 1, and 2.5 s later it has
    // reached the goals at 0.
    EXPECT_EQ(ScrollPos(), 1);
    world.Advance(2.5f);
    EXPECT_EQ(ScrollPos(), 0);
    EXPECT_TRUE(world.Sees("Elige tu objetivo"));
}

TEST_F(Classic, TestersStartAnyLesson) {
    // Holds for over a second. The centre is read again for the release, as the node may have
    // moved meanwhile.
    auto hold = [this](Node& node) {
        world.stage.input.Down(0, node.rect.CanvasCentre());
        world.Advance(1.1f);
        world.stage.input.Up(0, node.rect.CanvasCentre());
        world.Advance(1);
    };
    world.Get<BuildSettings>().isDebugMode = true;
    world.Open();
    hold(world.Card(0).node);
    EXPECT_EQ(Height(0), 126) << "the release doesn't open the card";
    // The entry shows the lesson's number and id: 1103 is goal 1, course 1, lesson 3. Holding the
    // second mark of the open card, further down, starts 1102.
    world.Tap("3(1103)");
    world.Advance(1);
    world.Tap("Back");
    world.Advance(1);

    TapCard("En la cafetería");
    hold(*world.Card(0).node.GetInChildren<ProgressionWormTickmark>().at(1)->node.FindChild("Text"));
    EXPECT_THAT(world.started, ElementsAre(1103, 1102));
}

TEST_F(Classic, OddAnswersLeaveAPageThatWorks) {
    // No goal has this id, so the page falls back on the first.
    world.answer->selectedGoalId = 99;
    world.Open();
    EXPECT_EQ(world.Get<DashboardState>().activeGoal.Get(), 1);
    EXPECT_TRUE(world.Sees("En la cafetería"));
}

// ---- Goals

struct Goals : Classic {
    Goals() {
        world.Open();
        Page().SetScrollPos(0);
        world.Advance(0.2f);
    }
    GoalSelectorDashboard& Selector() { return *Page().node.GetInChildren<GoalSelectorDashboard>().front(); }
    // Cards are 300 apart, so card n is in place when the first child stands at -300 · n.
    float StripX() { return Selector().node.FindChild("Goals")->Child(0).rect.Position().x; }
};

TEST_F(Goals, TheStripSnapsToACardAndNeverMovesThePage) {
    float page = ScrollPos();
    world.Drag("Inglés para viajar", {-200, 30}, 0.3f);
    world.Advance(1);
    EXPECT_EQ(std::fmod(StripX(), 300.f), 0);
    EXPECT_LT(StripX(), 0);
    EXPECT_EQ(ScrollPos(), page);

    world.Tap("Básico");
    world.Advance(0.1f);
    world.stage.input.Down(0, {0, -270});
    world.stage.input.Move(0, {20, -270}); // takes hold of the strip while it slides
    world.Advance(0.5f);
    // The strip must not snap to a card while the finger is down, only after the release.
    EXPECT_NE(StripX(), 0);
    world.stage.input.Up(0, {20, -270});
    world.Advance(1);
    EXPECT_EQ(std::fmod(StripX(), 300.f), 0);
}

TEST_F(Goals, ATabBringsTheFirstGoalOfItsLevel) {
    world.Tap("Intermedio");
    world.Advance(0.5f);
    // The first goal of this level is the third, two cards of 300 along.
    EXPECT_EQ(StripX(), -600);
    EXPECT_TRUE(world.Sees("Negocios"));
}

TEST(GoalTabs, TheChosenOneComesIntoView) {
    DashboardWorld world(6, 1, 1);
    int level = 0;
    // Gives each of the six goals its own level, which makes more tabs than fit into view.
    for (auto& goal : world.answer->goals)
        goal->level = GoalLevel(++level);
    world.Open();
    world.Controller().node.GetInChildren<ScrollViewGoals>().front()->SetScrollPos(0);
    world.Advance(0.2f);
    EXPECT_FALSE(world.Sees("Principiante"));
    world.Controller().node.GetInChildren<GoalSelectorDashboard>().front()->MoveToFocus(6);
    world.Advance(1);
    EXPECT_TRUE(world.Sees("Principiante")) << world.Describe();
    EXPECT_FALSE(world.Sees("Elemental"));
    world.Shot("dashboard-tabs.png");
}

TEST_F(Goals, AChangeIsConfirmedAndKeptThroughALesson) {
    // Tapping a place and not a name lets the second tap land on whatever is there by then.
    Vec2 card{160, -280};
    world.TapAt(card);
    world.Advance(0.1f);
    world.TapAt(card); // the popup is there by then, and stays
    world.Advance(1);
    world.Tap("Ahora no");
    world.Advance(1);
    EXPECT_EQ(world.Get<DashboardState>().activeGoal.Get(), 1);

    world.Tap("Inglés para estudiar");
    world.Advance(1);
    world.Tap("Cambiar de objetivo");
    world.Advance(4);
    EXPECT_EQ(world.Get<DashboardState>().activeGoal.Get(), 2);
    EXPECT_EQ(ScrollPos(), 1);
    TapCard("En la cafetería");
    TapCard("Empezar la lección 1");
    world.Tap("¡Vamos!");
    world.Advance(2);
    world.PlayLesson();
    // StartLesson puts the goal of the request into the answer, so the choice is still there when
    // the page returns.
    EXPECT_TRUE(world.Sees("Inglés para estudiar")) << world.Describe();
}

} // namespace
} // namespace Tavro::UI
