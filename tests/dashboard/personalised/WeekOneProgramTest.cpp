/*
 * Plays the dashboard's first-week program on a simulated stage and checks what a learner sees,
 * hears and can tap. The fixture sets up one scrolling page, and its helpers add components whose
 * callbacks write into started, weeksEnded and nextDays, which the tests read after a tap. Backend
 * texts go in as English with marks such as {0} and are looked for in Spanish. Animations run as
 * the stage is advanced, so a test builds a card, lets time pass and then looks.
 */
#include "dashboard/personalised/PersonalizedCard.h"
#include "dashboard/personalised/PracticeWeekOne.h"
#include "dashboard/personalised/ProgramViewWeekOneDashboard.h"
#include "dashboard/personalised/SkillBasedWeekOneDashboardItemGroupComponent.h"
#include "dashboard/personalised/WeekOneDashboardItemGroupComponent.h"
#include "dashboard/personalised/WeekOneDashboardTextBlock.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/draw/Picture.h"
#include "engine/layout/ScrollArea.h"
#include "lesson/FlowTutorialController.h"
#include "media/testing/MediaStage.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Progress is 1/1 for a completed lesson and 0/1 for the others, so a lesson in progress differs
// from an untouched one by its status alone.
Ref<WeekOneDashboardItem> LessonItem(int step, Opt<SkillArea> area, const char* title, LessonStatus status) {
    auto progress = Make(Fraction{.numerator = status == LessonStatus::Completed ? 1 : 0, .denominator = 1});
    auto lesson = Make(PersonalizedDashboardLesson{
        .title = title, .status = status, .progress = progress, .skillArea = area});
    return Make(WeekOneDashboardItem{.step = step,
                                     .itemType = WeekOneDashboardItemItemType::ExerciseFlow,
                                     .exerciseFlow = Make(ExerciseFlowDashboardItem{.lesson = lesson})});
}

// Bindings and learner are set before the page is built, so whatever a component looks up while it
// is being built is already there.
struct WeekOneParts : testing::Test {
    WeekOneParts() {
        stage.container.Bind<FlowTutorialController>().One();
        stage.container.Bind<AudioEffectController>().To(stage.Sounds());
        stage.session->learner.Set(Learner{.firstName = "Lucía"});
        Build page(stage.Root());
        page.Plate(Plate::airPage);
        content = page.Scroll({.padding = {0, 0, 0, 40}});
    }
    // The step is one of the items' own step numbers, not a place in the list: LookAsDrawn passes
    // 4 for items 3, 4 and 5.
    SkillBasedWeekOneDashboardItemGroupComponent& AddLessons(List<Ref<WeekOneDashboardItem>> items,
                                                             int step) {
        auto& group = Build(*content).Add<SkillBasedWeekOneDashboardItemGroupComponent>();
        group.SetData({.itemGroup = Make(
                           WeekOneDashboardItemGroup{.id = 2, .title = "Day {0}", .items = std::move(items)}),
                       .currentStep = step,
                       .onStartExercise = [this](auto& lesson) { started = lesson->title.OrEmpty(); }});
        return group;
    }
    // An activeDay of -1 stands for a finished week. With beforeLesson the card first shows the
    // state before the last lesson, for example Día 2 when day 3 is active, until a completion
    // animation is started. The texts take in more at the moment of the call, so it has to be set
    // beforehand.
    ProgramViewWeekOneDashboard& AddProgram(int activeDay, bool beforeLesson = false, int lastDay = 7) {
        auto& program = Build(*content).Add<ProgramViewWeekOneDashboard>();
        program.SetData({.info = Make(WeekOneDashboardPostInfo{
                             .title = "Your program, {0}",
                             .startingLevelTestTitle = "Level test finished" + more,
                             .practiceWeek = Make(WeekOneDashboardPostInfoPracticeWeek{
                                 .title = "Practice week [blue]1[/blue]" + more,
                                 .description = "From day 1 to day 7" + more,
                                 .firstPracticeDay = 1,
                                 .lastPracticeDay = lastDay,
                                 .activePracticeDay = activeDay,
                                 .activePracticeDayText = "Day {0}",
                                 .completionTitle = "You finished your first week!" + more})}),
                         .wasDayOrWeekCompletedOnLoad = beforeLesson,
                         .isV7Plus = true,
                         .onRequestPostFlow = [this] { ++weeksEnded; },
                         .completedAction = [this] { ++nextDays; }});
        return program;
    }
    /// Meanwhile the button keeps its distance to the card above it.
    void Watch(float seconds) {
        // Takes the first card and the last button of the page, so it needs a page with one
        // program on it.
        Node& card = content->GetInChildren<PracticeWeekOne>().at(0)->node;
        Node& button = content->GetInChildren<ButtonText>().back()->node;
        for (float t = 0; t < seconds; t += TestStage::frameSeconds) {
            stage.Advance();
            // Both bounds are taken within content, so scrolling doesn't change the result. y
            // grows upwards: the card's lower edge minus the button's upper edge is the space
            // between them.
            float gap = card.rect.BoundsIn(content->rect).y - button.rect.BoundsIn(content->rect).Top();
            // A failed ASSERT leaves this helper at the first bad frame, but not the test that
            // called it.
            ASSERT_NEAR(gap, Space::blocks, 0.1f) << "after " << t;
        }
    }
    void TapEndOfWeek() { stage.Tap("Ver todo mi programa"); }

    MediaStage stage;
    Handle<Node> content;
    std::string more; ///< makes the backend's texts longer
    std::string started;
    int weeksEnded = 0;
    int nextDays = 0;
};

TEST_F(WeekOneParts, LookAsDrawn) {
    Build(*content).Add<WeekOneDashboardTextBlock>().SetData(Make(DashboardText{
        .title = "Your first week",
        .description =
            "Hello, #FIRST_NAME#. Take short lessons with a bit of everything and find your rhythm."}));
    AddLessons({LessonItem(3, SkillArea::Vocabulary, "Frutas y verduras", LessonStatus::Completed),
                LessonItem(4, SkillArea::Grammar, "¿Cuánto cuesta?", LessonStatus::NotStarted),
                LessonItem(5, SkillArea::Listening, "En el mercado", LessonStatus::NotStarted)},
               4);
    AddProgram(2);
    stage.Advance(2.4f);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    stage.Shot("week-one.png");

    // The screen changes under the living page, which has to lay itself out again; position 0 then
    // shows its end.
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    content->GetInParents<ScrollArea>()->SetVertical(0);
    stage.Advance(0.4f);
    stage.Shot("week-one-end-667.png");
}

// The long texts have no translation, so that is the one flaw allowed here; Each also holds for an
// empty list. The title stays translated, and the name in it carries {0} and [b] to show that an
// inserted name is neither filled in again nor read as markup.
TEST_F(WeekOneParts, GrowWithTheirTexts) {
    more = ", in words that need a second line on every phone";
    stage.session->learner.Set(Learner{.firstName = "María Guadalupe de los Ángeles {0} [b]"});
    AddProgram(2);
    AddProgram(-1);
    stage.Advance(0.1f);
    EXPECT_TRUE(stage.Sees("Tu programa, María Guadalupe de los Ángeles {0} [b]"));
    EXPECT_THAT(Flaws(stage.Root()), Each(HasSubstr("has no Spanish")));
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    stage.Shot("week-one-long.png");
}

// The current step is 3. Steps 1 and 4 have the same title and status and differ by their place
// alone: 1 lies before 3 and counts as done though its status says not started, 4 lies after it
// and is locked.
TEST_F(WeekOneParts, ShowLessonsByWhatWasDone) {
    auto info = Make(WeekOneDashboardItem{.step = 2, .itemType = WeekOneDashboardItemItemType::InfoFlow});
    auto& group = AddLessons({LessonItem(0, SkillArea::Reading, "Un correo", LessonStatus::Completed),
                              LessonItem(1, SkillArea::NotDefined, "Mercado", LessonStatus::NotStarted), info,
                              LessonItem(3, SkillArea::RoleplayBot, "En la caja", LessonStatus::InProgress),
                              LessonItem(4, SkillArea::NotDefined, "Mercado", LessonStatus::NotStarted)},
                             3);
    stage.Advance(2);

    std::vector<std::string> rows;
    for (int step = 0; step < 5; ++step) {
        auto* row = group.Lesson(step);
        // Step 2 is an info item, for which the group has no lesson row.
        if (!row) continue;
        // The lock icon is present in each row and is shown or hidden by its alpha, so finding it
        // proves nothing.
        bool locked = row->node.FindChild("Locked")->Get<Icon>()->Alpha() > 0;
        rows.push_back(std::to_string(step) + (row->IsCompleted() ? " done" : "") +
                       (row->IsActiveItem() ? " current" : "") + (locked ? " locked" : ""));
    }
    EXPECT_THAT(rows, ElementsAre("0 done", "1 done", "3 current", "4 locked"));
    EXPECT_TRUE(stage.Sees("Lo que aprendiste hasta ahora"));
    EXPECT_TRUE(stage.Sees("Continuar"));
    stage.Tap("En la caja");
    EXPECT_EQ(started, "En la caja");
}

// Marks around a word are not shown, but onStartExercise hands over the lesson with its title
// unchanged. The first lesson has no skill area and can be started although it lies before the
// current step 2.
TEST_F(WeekOneParts, ShowLessonsWithMarkedNamesAndWithoutASkill) {
    AddLessons(
        {LessonItem(1, {}, "[emphasis]Pide[/emphasis] un café", LessonStatus::InProgress),
         LessonItem(2, SkillArea::Grammar, "[emphasis]¿Cuánto[/emphasis] cuesta?", LessonStatus::NotStarted)},
        2);
    stage.Advance(2);
    stage.Shot("week-one-marked.png");
    EXPECT_TRUE(stage.Sees("¿Cuánto cuesta?")) << stage.Describe();
    EXPECT_FALSE(stage.Sees("Repaso"));
    stage.Tap("Pide un café"); // it was begun before
    EXPECT_EQ(started, "[emphasis]Pide[/emphasis] un café");
}

TEST_F(WeekOneParts, ShowCardsInEarlierVersions) {
    auto info = Make(WeekOneDashboardItem{
        .step = 1,
        .itemType = WeekOneDashboardItemItemType::InfoFlow,
        .infoFlow = Make(InfoFlowDashboardItem{.name = "Así practicas aquí", .flowId = 20})});
    auto items = List<Ref<WeekOneDashboardItem>>{
        LessonItem(0, SkillArea::Reading, "Un correo", LessonStatus::Completed), info,
        LessonItem(2, SkillArea::Grammar, "¿Cuánto cuesta?", LessonStatus::NotStarted)};
    // Set to 20 in the first round and kept. At step 2 it is the lesson's callback that runs, and
    // started is still empty after step 1.
    int flow = 0;
    for (int step : {1, 2}) {
        content->DestroyChildren();
        auto& group = Build(*content).Add<WeekOneDashboardItemGroupComponent>();
        group.SetData(
            {.itemGroup = Make(WeekOneDashboardItemGroup{.id = 1, .title = "Day {0}", .items = items}),
             .currentStep = step,
             .onStartExercise = [this](auto& lesson) { started = lesson->title.OrEmpty(); },
             .onInfoFlow = [&](int id) { flow = id; }});
        stage.Advance(2);
        stage.Shot("week-one-cards-" + std::to_string(step) + ".png");
        ASSERT_TRUE(group.ActiveItem());
        stage.TapAt(group.ActiveItem()->node.rect.CanvasCentre());
        EXPECT_EQ(flow, 20);
        EXPECT_EQ(started, step == 2 ? "¿Cuánto cuesta?" : "");
    }
}

// The program loads with day 3 active but shows day 2 until the animation is started. The three
// watched stretches add up to 6.1 seconds, after which day 3 is shown and one sound has been
// played.
TEST_F(WeekOneParts, TellThatADayIsCompleted) {
    auto& program = AddProgram(3, true);
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Día 2"));
    program.StartDayCompletionAnimation();
    Watch(1.4f);
    stage.Shot("week-one-day-1.png");
    Watch(1.7f);
    stage.Shot("week-one-day-2.png");
    Watch(3);
    stage.Shot("week-one-day-3.png");

    EXPECT_TRUE(stage.Sees("Día 3"));
    EXPECT_FALSE(stage.Sees("Día 2"));
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("WeekOrDayCompleted"));
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    TapEndOfWeek();
    EXPECT_EQ(weeksEnded, 0);
    stage.Tap("Ir al siguiente día");
    EXPECT_EQ(nextDays, 1);
}

// Runs the same story for a week of seven days and for one of a single day. The end-of-week button
// is tapped before and after the animation and counts only after it.
TEST_F(WeekOneParts, TellThatTheWeekIsCompleted) {
    for (int lastDay : {7, 1}) {
        content->DestroyChildren();
        weeksEnded = 0;
        auto& program = AddProgram(-1, true, lastDay);
        stage.Advance(0.5f);
        EXPECT_THAT(Overlaps(stage), IsEmpty());
        TapEndOfWeek();
        EXPECT_EQ(weeksEnded, 0);
        // Empties the record, so that the list below holds only the animation's sounds.
        stage.Sounds().Take();

        program.StartWeekCompletionAnimation();
        // The pictures are taken 1.4, 3.9, 4.32, 4.72 and 6.22 seconds into the animation.
        for (float seconds : {1.4f, 2.5f, 0.42f, 0.4f, 1.5f}) {
            Watch(seconds);
            // Static, so the numbers run on over both rounds: 1 to 5 for seven days, 6 to 10 for
            // one.
            static int picture = 0;
            stage.Shot("week-one-week-" + std::to_string(++picture) + ".png");
        }
        EXPECT_THAT(stage.Sounds().Take(), ElementsAre("WeekOrDayCompleted", "LevelCompleted"));
        EXPECT_TRUE(stage.Sees("¡Terminaste tu primera semana!"));
        EXPECT_FALSE(stage.Sees("Del día 1 al día 7"));
        TapEndOfWeek();
        EXPECT_EQ(weeksEnded, 1);
    }
}

// These starts have nothing to play: day 1 has no day before it, 99 lies beyond the last day 7, -1
// is no day, and on day 3 the week isn't over. The card must then reach its end state, with a
// working button, within 0.8 seconds.
TEST_F(WeekOneParts, ShowAtOnceWhatHasNoStory) {
    struct Case {
        int activeDay;
        bool week; ///< is said to be completed, else a day
        const char* leadsOn;
    };
    for (auto [activeDay, week, leadsOn] : {Case{1, false, "Ir al siguiente día"},
                                            {99, false, "Ver todo mi programa"},
                                            {-1, false, "Ver todo mi programa"},
                                            {3, true, "Ver todo mi programa"}}) {
        content->DestroyChildren();
        weeksEnded = nextDays = 0;
        auto& program = AddProgram(activeDay, true);
        stage.Advance(0.1f);
        week ? program.StartWeekCompletionAnimation() : program.StartDayCompletionAnimation();
        stage.Advance(0.8f);
        stage.Tap(leadsOn);
        // The sum is 1 when exactly one callback ran once, whichever button the case leads to.
        EXPECT_EQ(weeksEnded + nextDays, 1) << activeDay << week;
    }
}

// Without beforeLesson the finished state is there at once and needs no animation to be started.
TEST_F(WeekOneParts, ShowAWeekThatWasCompletedBefore) {
    AddProgram(-1);
    stage.Advance(0.1f);
    EXPECT_TRUE(stage.Sees("¡Terminaste tu primera semana!"));
    EXPECT_FALSE(stage.Sees("7"));
    TapEndOfWeek();
    EXPECT_EQ(weeksEnded, 1);
}

} // namespace
} // namespace Tavro::UI
