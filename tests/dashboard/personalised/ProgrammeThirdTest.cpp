/*
 * Checks the programme of the third version: its look, the place it scrolls to, the story of a
 * completed week or level, and the taps that open the details. InWeek derives a whole programme of
 * 24 weeks from the week the learner is in, and Show puts it on a fresh page below an empty box.
 * The view hands out its completion stories as tweens without playing them, so the tests add a
 * small player and follow picture, sound and volume along the timeline.
 */
#include "dashboard/personalised/ProgramViewV3.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/text/Label.h"
#include "lesson/FlowTutorialController.h"
#include "media/testing/MediaStage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;
using Status = UserProgramItemStatus;

/// The programme alone on its page.
struct ProgrammeThird : testing::Test {
    ProgrammeThird() {
        stage.container.Bind<FlowTutorialController>().One();
        // Puts a recorder in the place of the audio effects, from which the tests read the names
        // of the sounds and the volume.
        stage.container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>();
        stage.session->learner.Set(Learner{.firstName = "Lucía"});
    }

    static Ref<UserProgramItemV3> Level(GoalLevel level, int first, int last, Status status, int done = 0) {
        return Make(UserProgramItemV3{.practiceWeeksText = "Weeks {0} to {1}",
                                      .firstPracticeWeek = first,
                                      .lastPracticeWeek = last,
                                      .status = status,
                                      .progress = Make(Fraction{done, last - first + 1}),
                                      .level = level});
    }
    /// 24 weeks, in one of which the learner is.
    static Ref<UserProgramV3> InWeek(int week) {
        auto program = Make(
            UserProgramV3{.title = "Your program, {username}",
                          .description = "You go from {0} to {1} in 24 weeks, with a clear goal in each one.",
                          .bottomDescription = Make(UserProgramV3BottomDescription{
                              .description = "See what you learn at each level. Read more"}),
                          .startingUserLevel = UserLevel::Elementary,
                          .currentUserLevel = UserLevel::Elementary,
                          .currentGoalLevel = GoalLevel::Intermediate,
                          .startingUserLevelText = "Your starting level",
                          .activePracticeWeek = week,
                          .practiceWeekCount = 24});
        struct Part {
            GoalLevel level;
            int first, last;
        };
        for (auto& [level, first, last] : {Part{GoalLevel::Basic, 1, 6}, Part{GoalLevel::Intermediate, 7, 18},
                                           Part{GoalLevel::Advanced, 19, 24}}) {
            // Week 3 gives Basic in progress with 2 of 6 weeks done and leaves the later levels
            // untouched. Week 25 lies past the last level, so all three are completed.
            auto status = week > last    ? Status::Completed
                          : week < first ? Status::NotStarted
                                         : Status::InProgress;
            program->userProgramItems.Add(Level(level, first, last, status, std::max(0, week - first)));
        }
        return program;
    }

    // Makes a new page on each call and leaves the earlier one standing. A test that shows several
    // programmes has to destroy the page after each round, or the texts of the old one would still
    // be found.
    ProgramViewV3& Show(const Ref<UserProgramV3>& program, float top = 60) {
        page = Build(stage.Root()).Inset({}).Add<ScrollViewPdV3>();
        Build block = page->Clear();
        block.Sized(Space::cardWidth, top).Box();
        auto& view = block.Add<ProgramViewV3>();
        view.SetData({program, [this] { ++opened; }});
        stage.Advance();
        return view;
    }

    MediaStage stage;
    Handle<ScrollViewPdV3> page;
    int opened = 0;
};

// Lifts Play into the public part, so that a test can run the tweens that the view returns.
struct TweenPlayer : Component {
    using Component::Play;
};

TEST_F(ProgrammeThird, LooksAsDrawn) {
    Show(InWeek(3));
    stage.Advance(1.05f);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    stage.Shot("programme-third.png");
    page->SetScrollPos(0);
    stage.Advance(1);
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    stage.Shot("programme-third-end.png");
}

TEST_F(ProgrammeThird, HasRoomForLongNamesAndTexts) {
    stage.session->learner.Set(Learner{.firstName = "Maximiliana Guadalupe Montserrat de los Ángeles"});
    auto program = InWeek(24);
    program->startingUserLevel = UserLevel::Upperintermediate;
    program->startingUserLevelText = "See what you learn at each level. Read more";
    program->userProgramItems[0]->level = GoalLevel::Upperintermediate;
    Show(program);
    for (int position : {1, 0}) {
        page->SetScrollPos(float(position));
        stage.Advance(1);
        EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
        EXPECT_THAT(Overlaps(stage), IsEmpty());
        stage.Shot("programme-third-long-" + std::to_string(position) + ".png");
    }
}

TEST_F(ProgrammeThird, ShowsOnALowScreenWhatAWeekCompletes) {
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    // The last week of each level, with the name that its badge must show.
    const std::map<int, const char*> badges{{6, "Básico"}, {18, "Intermedio"}, {24, "Avanzado"}};
    for (int week = 1; week <= 24; ++week) {
        auto& view = Show(InWeek(week));
        page->ScrollToMiddle(*view.GetScrollFocusPoint(), 0.5f);
        stage.Advance(1);
        EXPECT_TRUE(stage.Sees("Semana " + std::to_string(week)));
        EXPECT_FALSE(stage.Sees(std::to_string(week))) << "the dot stands in its place";
        // Weeks that end no level pass without a look at the badges, which also keeps at() from
        // throwing for a week not in the map.
        EXPECT_TRUE(!badges.contains(week) || stage.Sees(badges.at(week))) << week;
        page->node.Destroy();
    }
}

TEST_F(ProgrammeThird, TurnsTheLastWeekIntoATickAndFillsTheBadge) {
    for (int week : {6, 24}) {
        auto& view = Show(InWeek(week));
        page->ScrollToMiddle(*view.GetScrollFocusPoint(), 0.1f);
        stage.Advance(0.5f);
        auto name = "programme-third-week-" + std::to_string(week);
        stage.Shot(name + "-before.png");

        auto& player = view.node.Add<TweenPlayer>();
        // Both stories start together, the second held back by 0.8 seconds. After 0.1 seconds only
        // the sound of the week has been played, and at 0.5 the name of the week is gone and the
        // volume is down to 0.6. At 1.0 the sound of the level has joined, and by 3.0 the volume
        // is back at 1 and nothing moves.
        player.Play(view.PlayWeekCompletion());
        player.Play(view.PlayLevelCompletion().Delay(0.8f));
        stage.Advance(0.1f);
        EXPECT_THAT(stage.Sounds().Take(), ElementsAre("WeekOrDayCompleted"));
        stage.Advance(0.4f);
        EXPECT_FALSE(stage.Sees("Semana " + std::to_string(week)));
        EXPECT_EQ(stage.Sounds().volume, 0.6f);
        stage.Advance(0.5f);
        // Taking the sounds earlier emptied the record, so only the new one is expected here.
        EXPECT_THAT(stage.Sounds().Take(), ElementsAre("LevelCompleted"));
        stage.Shot(name + "-midway.png");
        stage.Advance(2);
        EXPECT_EQ(stage.Sounds().volume, 1);
        EXPECT_FALSE(stage.stage.NeedsFrame());
        stage.Shot(name + "-after.png");
        page->node.Destroy();
    }
}

TEST_F(ProgrammeThird, HasNothingToTellWhenAllIsCompleted) {
    auto& view = Show(InWeek(25));
    // There is no current week left, hence no point to scroll to. Callers have to check this
    // before they use the result.
    EXPECT_FALSE(view.GetScrollFocusPoint());
    bool over = false;
    Sequence story;
    // Both parts must still be usable in a sequence when there is nothing to tell. They take no
    // time, so the call at the end comes within a single step.
    story.Append(view.PlayWeekCompletion()).Append(view.PlayLevelCompletion()).Call([&] { over = true; });
    view.node.Add<TweenPlayer>().Play(story);
    stage.Advance();
    EXPECT_TRUE(over);
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());
}

TEST_F(ProgrammeThird, NamesTheWeekWhateverHintsComeAndGo) {
    Show(InWeek(3));
    auto& lesson = Build(stage.Root()).Pin({0.5f, 0}, {335, 72}).Add<SkillBasedLessonButton>();
    lesson.SetData({.title = "Repaso", .activeLesson = true});
    stage.Advance(3);
    EXPECT_TRUE(stage.Sees("¡Vamos!"));
    EXPECT_TRUE(stage.Sees("Semana 3"));
    // Takes down the hint of the lesson but not the name of the week, which must therefore not
    // depend on the tooltips.
    stage.Get<FlowTutorialController>().HideTooltips();
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("¡Vamos!"));
    EXPECT_TRUE(stage.Sees("Semana 3"));
}

TEST_F(ProgrammeThird, OpensItsDetails) {
    Show(InWeek(3));
    stage.Tap("StartingLevel");
    stage.Tap("Level");
    page->SetScrollPos(0);
    stage.Advance();
    // Aims at these words inside the longer text at the bottom, which is why the page is scrolled
    // to its end first.
    stage.TapWords("Leer más");
    EXPECT_EQ(opened, 3);
    // Each of the three taps reports its own source exactly once, and the level reports its name.
    for (auto* source : {"startinglevel", "Basic", "readmore"})
        EXPECT_EQ(stage.analytics->Count("tavro_pd_next_day_button source=" + std::string(source)), 1)
            << source;
}

TEST_F(ProgrammeThird, CostsNoFramesOutOfSight) {
    Show(InWeek(3));
    stage.Advance(1);
    EXPECT_TRUE(stage.stage.NeedsFrame());
    // What keeps moving near the top has to rest while it is scrolled away, and must start again
    // once it is back in view.
    page->SetScrollPos(0);
    stage.Advance(2);
    EXPECT_FALSE(stage.stage.NeedsFrame());
    page->SetScrollPos(1);
    stage.Advance(2);
    EXPECT_TRUE(stage.stage.NeedsFrame());
}

} // namespace
} // namespace Tavro::UI
