/*
 * Shows a practice day of three lessons and checks its look, which lesson is on offer and what a
 * tap starts. The fixture signs a learner in with a dashboard version, builds the page from three
 * progress numbers and collects the ids of started lessons. Version 6 shows the lessons as rows of
 * buttons, while version 5 shows cards. Sign-in, learner and screen are therefore set before
 * Show() builds the page.
 */
#include "dashboard/personalised/PracticeDayV3.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/screens/SkillAreas.h"
#include "media/testing/MediaStage.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;

struct DayThird : testing::Test {
    DayThird() {
        stage.container.Bind<FlowTutorialController>().One();
        stage.session->learner.Set(Learner{.firstName = "Lucía"});
        SignIn("6");
    }
    // Puts a new login response in place, so a test can call it again before Show() to change the
    // version.
    void SignIn(const char* version) {
        auto feature = Make(UserFeaturesPersonalizedDashboard{.version = version});
        stage.Get<LoginState>().SetResponse(
            Make(LoginResponse{.features = Make(UserFeatures{.personalizedDashboard = feature})}));
    }

    // Progress counts in thirds. A lesson with 3 of 3 still has the status InProgress, so the rows
    // that show it as done must go by the fraction.
    static PersonalizedLesson Lesson(int id, const char* title, SkillArea area, int done = 0) {
        return Make(PersonalizedDashboardLesson{.title = title,
                                                .lessonId = id,
                                                .status = done > 0 ? LessonStatus::InProgress
                                                                   : LessonStatus::NotStarted,
                                                .progress = Make(Fraction{done, 3}),
                                                .skillArea = area});
    }
    // Takes one progress number for each of the three lessons, so the list needs three entries. A
    // page from an earlier call is destroyed first; otherwise two would lie over each other and
    // taps by title would be ambiguous.
    void Show(const std::vector<int>& done, bool dayCompleted = false, const std::string& more = "") {
        if (page) page->node.Destroy();
        PracticeDay::Data day{
            .greeting = Make(Greeting{.title = "Good morning, #FIRST_NAME#!",
                                      .description = "Three short lessons and you're done for today."}),
            .practiceDayTitle = "Practice day {0}",
            .practiceDayNumber = 17,
            .dayCompleted = dayCompleted,
            .onStartExercise = [this](auto& lesson) { started.push_back(lesson->lessonId); }};
        day.lessons.Add(Lesson(1, ("La cocina" + more).c_str(), SkillArea::Vocabulary, done[0]));
        day.lessons.Add(Lesson(2, ("Una receta por teléfono" + more).c_str(), SkillArea::Listening, done[1]));
        day.lessons.Add(Lesson(3, ("Invita a alguien a cenar" + more).c_str(), SkillArea::Speaking, done[2]));
        page = Build(stage.Root()).Inset({}).Add<ScrollViewPdV3>();
        page->Clear().Add<PracticeDayV3>().SetData(day);
        // Long enough for the hint at the current lesson to appear, which some tests look for.
        stage.Advance(2.2f);
    }
    std::vector<SkillBasedLessonButton*> Rows() { return page->node.GetInChildren<SkillBasedLessonButton>(); }
    // Completed is asked before current, so a row that is both is described as done.
    static std::string Describe(SkillBasedLessonButton& row) {
        std::string state = row.IsCompleted() ? "done" : row.IsActiveItem() ? "current" : "open";
        // The lock's node is taken to exist in each row, so its icon's alpha tells whether the
        // lock is visible.
        return row.node.FindChild("Locked")->Get<Icon>()->Alpha() > 0 ? state + " locked" : state;
    }

    MediaStage stage;
    Handle<ScrollViewPdV3> page;
    std::vector<int> started;
};

TEST_F(DayThird, LooksAsDrawn) {
    Show({3, 0, 0});
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    EXPECT_TRUE(stage.Sees("¡Vamos!"));
    std::vector<std::string> icons;
    for (auto* row : Rows())
        icons.push_back(row->node.FindChild("Disc")->GetInChildren<Icon>().front()->Name());
    EXPECT_THAT(icons, ElementsAre(SkillAreaIcon(SkillArea::Vocabulary), SkillAreaIcon(SkillArea::Listening),
                                   SkillAreaIcon(SkillArea::Speaking)));
    stage.Shot("day-third.png");
    // With the first lesson done, the second is the current one, and its id is 2.
    stage.Tap("Una receta por teléfono");
    EXPECT_THAT(started, ElementsAre(2));
}

TEST_F(DayThird, OffersOneLessonAfterTheOther) {
    struct Case {
        std::vector<int> done;
        bool dayCompleted;
        std::vector<std::string> rows;
    };
    // The first unfinished lesson is the current one, and those after it are locked, even one
    // already done: {3, 0, 3} ends in "done locked". A completed day shows each lesson as done,
    // whatever its progress says.
    for (auto& [done, dayCompleted, rows] : std::vector<Case>{
             {{0, 0, 0}, false, {"current", "open locked", "open locked"}},
             {{3, 3, 1}, false, {"done", "done", "current"}},
             {{3, 0, 3}, false, {"done", "current", "done locked"}},
             {{3, 3, 3}, false, {"done", "done", "done"}},
             {{3, 3, 0}, true, {"done", "done", "done"}},
         }) {
        Show(done, dayCompleted);
        std::vector<std::string> shown;
        for (auto* row : Rows())
            shown.push_back(Describe(*row));
        EXPECT_EQ(shown, rows);
        // The list outlives the page, so it is emptied before each round of taps.
        started.clear();
        for (auto title : {"La cocina", "Una receta por teléfono", "Invita a alguien a cenar"}) {
            stage.Tap(title);
            // Waits out the rest after a tap; without it a later title might stay silent for the
            // wrong reason.
            stage.Advance(1);
        }
        // Taps on done and locked rows start nothing, so the number of starts equals the number of
        // current rows: one or none.
        EXPECT_EQ(started.size(), std::ranges::count(rows, "current"));
    }
}

TEST_F(DayThird, HasRoomForLongNamesAndTexts) {
    // Chooses a narrow screen before the page is built and joins it with long texts, so that lines
    // have to wrap.
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    stage.session->learner.Set(Learner{.firstName = "Maximiliana {0} [b] Montserrat de los Ángeles"});
    Show({3, 1, 0}, false, ", con palabras bastante más largas de lo que cabe");
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    // The name's "{0}" and "[b]" appear as typed, and the greeting passed in English is shown in
    // Spanish.
    EXPECT_TRUE(stage.Sees("¡Hola, Maximiliana {0} [b] Montserrat de los Ángeles!"));
    // One third of the second lesson is done, so the hint invites to continue rather than to
    // begin.
    EXPECT_TRUE(stage.Sees("Continuar"));
    stage.Shot("day-third-long.png");
}

TEST_F(DayThird, ShowsCardsBeforeVersionSix) {
    SignIn("5");
    Show({3, 0, 0});
    // No lesson buttons at all shows that the older version took the other branch.
    EXPECT_THAT(Rows(), IsEmpty());
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    stage.Shot("day-third-cards.png");
}

} // namespace
} // namespace Tavro::UI
