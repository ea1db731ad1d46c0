/*
 * Shows two dashboards that are rebuilt from one number each: a programme of 24 weeks in three
 * levels, and a day of three lessons. QuickPage makes the scroll view and calls Show, where the
 * subclass clears it and builds its content from `week` or `done`. A tap changes that number and
 * calls Show again; in the programme a routine plays the completion in between. SignIn prepares
 * the container and has to run before either view is added.
 */
#include "dashboard/personalised/PracticeDayV3.h"
#include "dashboard/personalised/ProgramViewV3.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "lesson/FlowTutorialController.h"
#include "media/testing/MediaStage.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/FeatureGates.h"
#include "session/state/LoginState.h"

namespace Tavro::UI::Playground {

using namespace Model;

namespace {

// The programme's description has "24 weeks" written out in its text, so the two must be changed
// together.
constexpr int weeks = 24;
constexpr float aboveProgramme = 60;

struct Level {
    GoalLevel level;
    int first, last;
};
// Both ends are included, and each level starts in the week after the one before it ends. A gap
// would leave a week with no level in progress.
constexpr Level levels[]{
    {GoalLevel::Basic, 1, 6}, {GoalLevel::Intermediate, 7, 18}, {GoalLevel::Advanced, 19, weeks}};

// Takes weeks 1 to 25. The last is one past the end and makes all three levels Completed, which is
// the finished programme.
Ref<UserProgramV3> ProgrammeIn(int week) {
    auto program = Make(
        UserProgramV3{.title = Tr("Your program, {username}"),
                      .description = Tr("You go from {0} to {1} in 24 weeks, with a clear goal in each one."),
                      .bottomDescription = Make(UserProgramV3BottomDescription{
                          .description = Tr("See what you learn at each level. Read more")}),
                      .startingUserLevel = UserLevel::Elementary,
                      .currentUserLevel = UserLevel::Elementary,
                      .currentGoalLevel = GoalLevel::Advanced,
                      .startingUserLevelText = Tr("Your starting level"),
                      .activePracticeWeek = week});
    for (auto& [level, first, last] : levels) {
        // In week 7 the first level is Completed (7 > 6), the second InProgress, and the third
        // NotStarted (7 < 19).
        auto status = week > last    ? UserProgramItemStatus::Completed
                      : week < first ? UserProgramItemStatus::NotStarted
                                     : UserProgramItemStatus::InProgress;
        // The current week doesn't count as done: week 3 gives the first level 2 of 6. For a level
        // still ahead the difference is negative, and max turns it into 0.
        program->userProgramItems.Add(
            Make(UserProgramItemV3{.practiceWeeksText = Tr("Weeks {0} to {1}"),
                                   .firstPracticeWeek = first,
                                   .lastPracticeWeek = last,
                                   .status = status,
                                   .progress = Make(Fraction{std::max(0, week - first), last - first + 1}),
                                   .level = level}));
    }
    return program;
}

/// Builds itself anew after each change, as the dashboards do.
class QuickPage : public View {
protected:
    // Called from Look once `page` is set, and by the subclass after each change of its state. It
    // has to clear the page itself, or the new content would be added to the old.
    virtual void Show() = 0;
    Handle<ScrollViewPdV3> page;

private:
    void Look(Build b) override {
        node.rect.Fill();
        page = b.Inset({}).Add<ScrollViewPdV3>();
        Show();
    }
};

/// A tap on the starting level or on a badge completes the current week.
class QuickProgramme : public QuickPage {
    void Show() override {
        Build block = page->Clear();
        block.Sized(Space::cardWidth, aboveProgramme).Box();
        view = block.Add<ProgramViewV3>();
        // The routine is stored in `story` because it goes on long after the handler has returned.
        view->SetData({ProgrammeIn(week), [this] { story = CompleteWeek(); }});
    }
    // Plays the end of the current week, then moves on and rebuilds. Show puts a new widget into
    // `view`, so anything that concerns the old one has to come before it.
    Routine CompleteWeek() {
        // There may be no focus point, and then the page stays where it is.
        if (auto focus = view->GetScrollFocusPoint()) page->ScrollToMiddle(*focus, 0.5f);
        co_await Seconds(0.7f);
        co_await Play(view->PlayWeekCompletion());
        // Not zero just in the last week of a level, so the level's completion follows the week's
        // in weeks 6, 18 and 24.
        if (std::ranges::count(levels, week, &Level::last)) co_await Play(view->PlayLevelCompletion());
        co_await Seconds(1.5f);
        // Goes round from 1 to 25: 3 becomes 4, 24 becomes 25, the finished programme, and 25 % 25
        // + 1 is 1 again.
        week = week % (weeks + 1) + 1;
        Show();
    }

    Handle<ProgramViewV3> view;
    int week = 3;
    RoutineSlot story;
};

/// A tap on a lesson finishes it, and the last one begins the next day.
class QuickDay : public QuickPage {
    void Show() override {
        // `done` counts lessons over all days, three to a day. The quotient moves the day on and
        // the remainder says how many are finished today: 1 gives day 17 with one finished, 3
        // gives day 18 with none.
        PracticeDay::Data day{
            .greeting = Make(Greeting{.title = Tr("Good morning, #FIRST_NAME#!"),
                                      .description = Tr("Three short lessons and you're done for today.")}),
            .practiceDayTitle = Tr("Practice day {0}"),
            .practiceDayNumber = 17 + done / 3,
            .onStartExercise = [this](auto&) {
                ++done;
                Show();
            }};
        auto add = [&](const char* title, SkillArea area) {
            // The size before adding is this lesson's own index, so it must be read before Add.
            // With done = 4 the remainder is 1, and just index 0 is finished.
            int finished = int(day.lessons.size()) < done % 3 ? 1 : 0;
            day.lessons.Add(Make(PersonalizedDashboardLesson{
                .title = title, .progress = Make(Fraction{finished, 1}), .skillArea = area}));
        };
        add("La cocina", SkillArea::Vocabulary);
        add("Una receta por teléfono", SkillArea::Listening);
        add("Invita a alguien a cenar", SkillArea::Speaking);
        page->Clear().Add<PracticeDayV3>().SetData(day);
    }

    int done = 1;
};

// Gives the container what both dashboards share and returns it for further bindings. HeardSession
// must be bound by then.
Container& SignIn(Build page) {
    Container& container = page.Target().stage.container;
    container.Bind<FlowTutorialController>().One();
    container.Get<HeardSession>()->learner.Set(Learner{.firstName = "Lucía"});
    return container;
}

} // namespace

void DayThird(Build page) {
    Container& container = SignIn(page);
    container.Bind<FeatureGates>().One();
    auto rows = Make(UserFeaturesPersonalizedDashboard{.version = "6"});
    // The response with the dashboard's version is in place before the view is added, so the view
    // can find it from the start.
    container.Get<LoginState>()->SetResponse(
        Make(LoginResponse{.features = Make(UserFeatures{.personalizedDashboard = rows})}));
    page.Add<QuickDay>();
}

void ProgrammeThird(Build page) {
    SignIn(page);
    page.Add<QuickProgramme>();
}

} // namespace Tavro::UI::Playground
