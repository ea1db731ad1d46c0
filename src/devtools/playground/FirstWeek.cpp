/*
 * Builds a first-week dashboard that can be played through by tapping. FirstWeek binds a sample
 * learner and the tutorial controller, then adds the view. Show clears the scrolled page and
 * builds text, lessons and programme for one day; a tap on a lesson runs Complete, which shows the
 * following day as just reached and starts the matching animation. The programme's callbacks lead
 * back into Show, so progress lives in the day number handed along.
 */
#include "core/services/Learner.h"
#include "dashboard/personalised/ProgramViewWeekOneDashboard.h"
#include "dashboard/personalised/SkillBasedWeekOneDashboardItemGroupComponent.h"
#include "dashboard/personalised/WeekOneDashboardTextBlock.h"
#include "devtools/playground/Pages.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "lesson/FlowTutorialController.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI::Playground {

using namespace Model;

namespace {

constexpr int lastDay = 7;

struct Lucia : SignedInLearner {
    Property<std::optional<Learner>> learner{Learner{.firstName = "Lucía"}};
    const Property<std::optional<Learner>>& CurrentLearner() const override { return learner; }
};

// Makes two lessons for a day. The first is completed, so lastOne alone decides whether the whole
// day counts as done.
Ref<WeekOneDashboardItemGroup> LessonsOf(int day, LessonStatus lastOne) {
    auto group = Make(WeekOneDashboardItemGroup{.id = day, .title = "Day {0}"});
    auto add = [&](SkillArea area, const char* title, LessonStatus status) {
        // The size is read before Add, so steps count from 0: the second lesson gets step 1, which
        // Show passes as currentStep.
        group->items.Add(Make(WeekOneDashboardItem{
            .step = int(group->items.size()),
            .itemType = WeekOneDashboardItemItemType::ExerciseFlow,
            .exerciseFlow =
                Make(ExerciseFlowDashboardItem{.lesson = Make(PersonalizedDashboardLesson{
                                                   .title = title, .status = status, .skillArea = area})})}));
    };
    add(SkillArea::Vocabulary, "Frutas y verduras", LessonStatus::Completed);
    add(SkillArea::RoleplayBot, "En el mercado", lastOne);
    return group;
}

// Past the last day no practice day is active: day 7 gives 7, but day 8, which Complete(7) asks
// for, gives -1.
Ref<WeekOneDashboardPostInfo> ProgrammeOn(int day) {
    return Make(WeekOneDashboardPostInfo{.title = "Your program, {0}",
                                         .startingLevelTestTitle = "Level test finished",
                                         .practiceWeek = Make(WeekOneDashboardPostInfoPracticeWeek{
                                             .title = "Practice week [blue]1[/blue]",
                                             .description = "From day 1 to day 7",
                                             .firstPracticeDay = 1,
                                             .lastPracticeDay = lastDay,
                                             .activePracticeDay = day > lastDay ? -1 : day,
                                             .activePracticeDayText = "Day {0}",
                                             .completionTitle = "You finished your first week!"})});
}

/// A tap on the lesson completes its day, and after the last one the week. The button at the end begins anew.
class QuickFirstWeek : public View {
    void Look(Build b) override {
        node.rect.Fill();
        b.Plate(Plate::airPage);
        page = b.Scroll({.padding = {0, 0, 0, 40}});
        // Starting at day 6 keeps both endings close: one tap completes a day, the next, on day 7,
        // the week.
        Show(lastDay - 1);
    }
    // With completed set, day is the one just reached: Complete(6) calls Show(7, true), which
    // lists the lessons of day 6 as completed beside a programme at day 7. The returned programme
    // lives until the next Show destroys the page's children.
    ProgramViewWeekOneDashboard& Show(int day, bool completed = false) {
        page->DestroyChildren();
        Build content(*page);
        content.Add<WeekOneDashboardTextBlock>().SetData(Make(DashboardText{
            .title = "Your first week",
            .description =
                "Hello, #FIRST_NAME#. Take short lessons with a bit of everything and find your rhythm."}));
        content.Add<SkillBasedWeekOneDashboardItemGroupComponent>().SetData(
            {.itemGroup = completed ? LessonsOf(day - 1, LessonStatus::Completed)
                                    : LessonsOf(day, LessonStatus::NotStarted),
             .currentStep = 1,
             .onStartExercise = [=, this](auto&) { story = Complete(day); }});
        auto& programme = content.Add<ProgramViewWeekOneDashboard>();
        // The completed callback shows the same day without the flag, which swaps the finished
        // lessons for the open ones of that day.
        programme.SetData({.info = ProgrammeOn(day),
                           .wasDayOrWeekCompletedOnLoad = completed,
                           .isV7Plus = true,
                           .onRequestPostFlow = [this] { Show(lastDay - 1); },
                           .completedAction = [=, this] { Show(day); }});
        return programme;
    }
    Routine Complete(int day) {
        auto& programme = Show(day + 1, true);
        // Lets the frame that built the new content end before its scroll target is read.
        co_await EndOfFrame();
        ScrollBelowTop(*page->GetInParents<ScrollArea>(), programme.AnimationScrollTarget(), 0.5f, 0.5f);
        co_await Seconds(0.5f);
        if (day == lastDay)
            programme.StartWeekCompletionAnimation();
        else
            programme.StartDayCompletionAnimation();
    }

    Handle<Node> page;
    // Holds the running Complete, which goes on over later frames, after the tap's callback has
    // returned.
    RoutineSlot story;
};

} // namespace

void FirstWeek(Build page) {
    // Both bindings come before the view, so they are in place when its parts are made.
    Container& container = page.Target().stage.container;
    container.Bind<SignedInLearner>().One<Lucia>();
    container.Bind<FlowTutorialController>().One();
    page.Add<QuickFirstWeek>();
}

} // namespace Tavro::UI::Playground
