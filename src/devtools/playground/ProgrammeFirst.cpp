/*
 * Builds two sample screens from JSON: a scrolling dashboard with a day, a weekly goal and a
 * programme, and a sheet that lists levels. A tap on a lesson calls Show with one more lesson
 * done, and Show parses the answer again, writes the progress into it and rebuilds the blocks. The
 * number of finished lessons is kept in no field; it travels from one Show to the next inside the
 * handlers. ProgrammeFirst prepares the container before it adds the view.
 */
#include "core/preferences/TutorialTracker.h"
#include "dashboard/personalised/PopoverUserProgram.h"
#include "dashboard/personalised/PracticeDay.h"
#include "dashboard/personalised/ProgramView.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/personalised/WeeklyGoal.h"
#include "devtools/playground/DrawnPictures.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "lesson/FlowTutorialController.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"

namespace Tavro::UI::Playground {

using namespace Model;

namespace {

/// A tap on a lesson does it; the last one ends the day, and another begins.
class QuickFirstDay : public View {
    void Look(Build b) override {
        node.rect.Fill();
        // Kept for the life of the view; Show clears what is inside it and leaves the scroll view
        // itself.
        page = b.Inset({}).Add<ScrollViewPdV3>();
        // Opens with the first of the three lessons finished.
        Show(1);
    }
    // Builds the dashboard for `done` finished lessons, where 0 is a new day and 3 a complete one.
    // The answer is parsed anew on each call, so progress written into it below doesn't carry over
    // to the next.
    void Show(int done) {
        auto answer = FromJson<PersonalizedDashboardResponse>(R"({
            "headerImage": {"url": "https://content/goal-city.png"},
            "greeting": {"title": "Good morning, #FIRST_NAME#!",
                         "description": "Three short lessons and you're done for today."},
            "practiceDay": {"title": "Practice day {0}", "number": 17, "lessons": [
                {"title": "En la cafetería", "image": {"url": "https://content/course-coffee.png"}},
                {"title": "En la estación", "image": {"url": "https://content/course-train.png"}},
                {"title": "Ir de compras", "image": {"url": "https://content/course-market.png"}}]},
            "weeklyGoal": {"title": "Your weekly goal", "progressionText": "of {1} days",
                           "description": "Practice {0} days and take your time."},
            "userProgram": {"title": "Your program, {username}", "userProgramItems": [
                {"title": "The {0} level", "practiceDays": "Days {0}", "userLevel": "basic", "status": "InProgress",
                 "description": "You order and pay without help.\n\nYou ask for prices, understand the answer and get what you need on a trip: a ticket, a room, a table for two.",
                 "firstPracticeDay": 1, "lastPracticeDay": 42, "progress": {"numerator": 16, "denominator": 42}},
                {"title": "The {0} level", "practiceDays": "Days {0}", "userLevel": "intermediate", "status": "NotStarted",
                 "description": "You talk about plans and memories.\n\nIn the end you can take part in a long conversation.",
                 "firstPracticeDay": 43, "lastPracticeDay": 168}]}})");
        auto& day = *answer->practiceDay;
        int number = 0;
        // The test also counts the lessons, so `number` is their total once the loop is over. With
        // done = 1 the lessons get 1/1, 0/1 and 0/1, and `number` ends at 3.
        for (auto& lesson : day.lessons)
            lesson->progress = Make(Fraction{.numerator = number++ < done ? 1 : 0, .denominator = 1});
        // Needs the total from the loop above, so it can't move before it: done = 2 gives false,
        // done = 3 true.
        bool dayCompleted = done == number;
        // A completed day counts towards the week: 2 of 3 days before it, 3 of 3 after.
        answer->weeklyGoal->progress = Make(Fraction{.numerator = dayCompleted ? 3 : 2, .denominator = 3});

        // A named local, so that it lasts until the blocks below have been added and given their
        // data; a temporary would be gone at the end of its own statement.
        Drawings drawings(node.stage.container);
        Build block = page->Clear();
        // The handlers copy `done`, so a tap on the card built by Show(1) leads to Show(2). Which
        // lesson was tapped is not looked at: they are finished from the top down. Closing the
        // completed day leads to Show(0), with all three open again.
        block.Add<UI::PracticeDay>().SetData({.headerImage = answer->headerImage,
                                              .greeting = answer->greeting,
                                              .practiceDayTitle = day.title,
                                              .practiceDayNumber = day.number,
                                              .lessons = day.lessons,
                                              .dayCompleted = dayCompleted,
                                              .scrollRect = page->Area(),
                                              .onStartExercise = [=, this](auto&) { Show(done + 1); },
                                              .onClickedDayComplete = [this] { Show(0); }});
        // An empty box that serves as the gap between two blocks.
        block.Sized(Space::cardWidth, Space::blocks).Box();
        block.Add<UI::WeeklyGoal>().SetData(answer->weeklyGoal);
        block.Sized(Space::cardWidth, Space::blocks).Box();
        block.Add<ProgramView>().SetData(answer->userProgram);
    }

    Handle<ScrollViewPdV3> page;
};

} // namespace

void ProgrammeFirst(Build page) {
    Container& container = page.Target().stage.container;
    container.Bind<TutorialTracker>().One();
    container.Bind<FlowTutorialController>().One();
    // The greeting and the programme's title hold tags for a name, so the learner gets one before
    // the view is added. HeardSession must be bound already, as nothing here does it.
    container.Get<HeardSession>()->learner.Set(Learner{.firstName = "Lucía"});
    page.Add<QuickFirstDay>();
}

// The three levels differ in what they leave out: the first is completed and has no weeks, the
// second is completed with weeks 1 to 6, and the third has weeks 7 to 24 but no status. The data
// is set before the sheet is shown.
void SheetWithLevels(Build page) {
    auto& sheet = page.Inset({}).Add<PopoverUserProgram>();
    sheet.SetData(
        FromJson<UserProgramV3Detail>(R"({"title": "Your program in detail", "userProgramV3DetailItem": [
        {"title": "The {0} level", "userLevel": "elementary", "status": "Completed",
         "description": "Your starting point: you say hello and introduce yourself.\n\nYou already understand short sentences about everyday things."},
        {"title": "The {0} level", "userLevel": "basic", "status": "Completed", "practiceWeeks": "Weeks {0} to {1}",
         "firstPracticeWeek": 1, "lastPracticeWeek": 6,
         "description": "You order and pay without help.\n\nYou ask for prices, understand the answer and get what you need on a trip: a ticket, a room, a table for two."},
        {"title": "The {0} level", "userLevel": "intermediate", "practiceWeeks": "Weeks {0} to {1}",
         "firstPracticeWeek": 7, "lastPracticeWeek": 24,
         "description": "You talk about plans and memories.\n\nIn the end you can take part in a long conversation."}]})"));
    sheet.Show();
}

} // namespace Tavro::UI::Playground
