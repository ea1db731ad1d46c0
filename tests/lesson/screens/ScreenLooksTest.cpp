/*
 * Puts the lesson screens into typical and extreme states and checks that nothing overflows or
 * overlaps on a tall and a short phone. Each sample is a name with a function that fills a new
 * stage. The test at the end runs every sample once for each height, lets the animations settle,
 * looks for flaws and saves a picture. To cover another state, it is enough to add an entry to the
 * table.
 */
#include "lesson/LessonContext.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenFeedbackThankYou.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "lesson/screens/ScreenLessonFeedback.h"
#include "lesson/screens/ScreenLessonMastery.h"
#include "lesson/screens/ScreenLessonSkillBased.h"
#include "lesson/screens/ScreenRating.h"
#include "lesson/screens/ScreenRatingFeedback.h"
#include "lesson/screens/ScreensStage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::IsEmpty;

// A callback that is set but does nothing. One that is left out stays an empty std::function,
// which a screen can tell apart.
const auto nothing = [] {};
// Long enough to put the layout of titles and points to the test.
const std::string longName = "Entrevistas de trabajo y primeras semanas en la oficina";

struct Sample {
    // Becomes part of the picture's file name, so it must be unique, or one sample would overwrite
    // the picture of another.
    const char* name;
    // Runs once for each height on a stage of its own, so it must set up all the state it needs
    // and can't rely on an earlier sample.
    std::function<void(ScreensStage&)> show;
};

// The entries hold functions rather than finished data, so splashes and progress are created anew
// on each run and changes to them don't carry over.
const Sample samples[] = {
    {"splash",
     [](ScreensStage& stage) {
         stage.Show<ScreenLesson>(ScreenLesson::Data{
             .lessonNumber = 4, .sessionSplash = CookingSplash(), .onClickedBack = nothing});
     }},
    {"splash-day",
     [](ScreensStage& stage) {
         stage.Show<ScreenLessonPD>(ScreenLessonPD::Data{.practiceDay = 17,
                                                         .lessonNumber = 2,
                                                         .lessonNumberMax = 3,
                                                         .sessionSplash = CookingSplash(),
                                                         .onClickedBack = nothing});
     }},
    {"splash-review-done",
     [](ScreensStage& stage) {
         // Both review flags are set, so this shows the splash as it looks on return from the
         // review.
         stage.Show<ScreenLesson>(ScreenLesson::Data{.lessonNumber = 4,
                                                     .sessionSplash = CookingSplash(),
                                                     .reviewComplete = true,
                                                     .reviewCompleteAnimation = true});
     }},
    {"splash-loading",
     [](ScreensStage& stage) { stage.Make<ScreenLesson>().ShowSkeleton(ScreenSkeleton::Style::Lesson); }},
    {"splash-loading-test",
     [](ScreensStage& stage) { stage.Make<ScreenLesson>().ShowSkeleton(ScreenSkeleton::Style::Exercise); }},
    {"lesson-end",
     [](ScreensStage& stage) {
         stage.Show<ScreenLessonEnd>(ScreenLessonEnd::Data{.courseName = "En la cafetería",
                                                           .lessonName = "Lección 4",
                                                           .progress = Model::Make(Model::Progress{4, 7}),
                                                           .sessionSplash = CookingSplash()});
     }},
    {"lesson-end-long",
     [](ScreensStage& stage) {
         // Combines the long course name with two-digit numbers, which need more room than the 4
         // of 7 above.
         stage.Show<ScreenLessonEnd>(ScreenLessonEnd::Data{.courseName = longName,
                                                           .lessonName = "Lección 14",
                                                           .progress = Model::Make(Model::Progress{14, 17}),
                                                           .sessionSplash = CookingSplash()});
     }},
    {"lesson-end-day",
     [](ScreensStage& stage) {
         stage.Show<ScreenLessonEndPD>(ScreenLessonEndPD::Data{.practiceDay = 17,
                                                               .lessonNumber = 2,
                                                               .lessonNumberMax = 3,
                                                               .lessonName = "Lección",
                                                               .sessionSplash = CookingSplash()});
     }},
    {"course-completion",
     [](ScreensStage& stage) {
         stage.Show<ScreenCourseCompletion>(ScreenCourseCompletion::Data{
             .courseName = "En la cafetería", .progress = Model::Make(Model::Progress{7, 7})});
     }},
    {"course-completion-long",
     [](ScreensStage& stage) {
         // The long name again, with a finished course of 17 lessons, so both numbers have two
         // digits.
         stage.Show<ScreenCourseCompletion>(ScreenCourseCompletion::Data{
             .courseName = longName, .progress = Model::Make(Model::Progress{17, 17})});
     }},
    {"skill",
     [](ScreensStage& stage) {
         stage.Show<ScreenLessonSkillBased>(
             ScreenLessonSkillBased::Data{.title = "En la cocina",
                                          .skillArea = Model::SkillArea::Listening,
                                          .onClickedBack = nothing,
                                          .sessionSplash = CookingSplash()});
     }},
    {"skill-completed",
     [](ScreensStage& stage) {
         // The completed screen takes its title from this state and not from its data, so it has
         // to be filled before Show.
         stage.Get<PersonalizedDashboardState>().skillBasedLessonTitle = "En la cocina";
         stage.Show<ScreenLessonSkillBased>(ScreenLessonSkillBased::Data{
             .skillArea = Model::SkillArea::Grammar, .sessionSplash = CookingSplash(), .isCompleted = true});
     }},
    {"skill-completed-role-play",
     [](ScreensStage& stage) {
         stage.Get<PersonalizedDashboardState>().skillBasedLessonTitle = longName;
         auto splash = Model::Make(Model::SessionSplash());
         // A whole sentence with marked words inside it, where the other samples have short points
         // with a colon.
         splash->news = {"Cocina con Emma. Ella no sabe qué hacer con [i]garlic and onions[/i]."};
         stage.Show<ScreenLessonSkillBased>(ScreenLessonSkillBased::Data{
             .skillArea = Model::SkillArea::RoleplayBot, .sessionSplash = splash, .isCompleted = true});
     }},
    {"skill-role-play",
     [](ScreensStage& stage) {
         // No splash is given, so this shows the notice that the role play isn't available, which
         // SkillSplashTest checks by its text.
         stage.Show<ScreenLessonSkillBased>(
             ScreenLessonSkillBased::Data{.title = "Pedir en un restaurante pequeño",
                                          .skillArea = Model::SkillArea::RoleplayBot,
                                          .onClickedBack = nothing});
     }},
    {"skill-revision",
     [](ScreensStage& stage) {
         auto splash = Model::Make(Model::SessionSplash());
         // An undefined area with review points gives the revision screen. The area names before
         // the colon are in English here and are translated when shown.
         splash->review = {"Grammar: [i]a little, a few[/i]", "Speaking: [i]Could I have...?[/i]"};
         stage.Show<ScreenLessonSkillBased>(ScreenLessonSkillBased::Data{
             .skillArea = Model::SkillArea::NotDefined, .onClickedBack = nothing, .sessionSplash = splash});
     }},
    {"mastery",
     [](ScreensStage& stage) {
         // The mastery screen gets its points from the lesson context, not from its data, so the
         // splash must be there before the screen is shown.
         stage.Get<LessonContext>().splash = CookingSplash();
         stage.Show<ScreenLessonMastery>(
             ScreenLessonMastery::Data{.initialMasteryProgress = 0.54f, .overallMasteryProgress = 0.86f});
         // The story of a low score that got better takes about 15 s, as MasteryTest measures, so
         // after 20 s the final result is on screen.
         stage.Advance(20);
     }},
    {"mastery-long",
     [](ScreensStage& stage) {
         auto splash = Model::Make(Model::SessionSplash());
         // Puts the long name into a point, with marked text after it, to see how the result copes
         // with a point that needs more room.
         splash->news = {longName + ": [i]job interview[/i]"};
         stage.Get<LessonContext>().splash = splash;
         stage.Show<ScreenLessonMastery>(
             ScreenLessonMastery::Data{.initialMasteryProgress = 0.54f, .overallMasteryProgress = 0.86f});
         stage.Advance(20);
     }},
    {"mastery-praise",
     [](ScreensStage& stage) {
         stage.Show<ScreenLessonMastery>(
             ScreenLessonMastery::Data{.initialMasteryProgress = 0.9f, .overallMasteryProgress = 0.9f});
         // Catches the story in the middle. With the 0.3 s of Show and the 2.2 s before the check,
         // the picture is taken at 3.8 s, when the calculating is over and the praise is showing.
         stage.Advance(1.3f);
     }},
    {"rating",
     [](ScreensStage& stage) {
         stage.Show<ScreenRating>(ScreenRating::Data()).OnAnimatedOut();
         // The place of the fourth star, as in FeedbackScreensTest, so that the picture has a
         // rating chosen.
         stage.TapAt({44, -85});
     }},
    {"rating-feedback",
     [](ScreensStage& stage) {
         stage.Show<ScreenRatingFeedback>(
             ScreenRatingFeedback::Data{.title = "Cuéntanos más", .description = "Tu opinión"});
     }},
    {"rating-feedback-keyboard",
     [](ScreensStage& stage) {
         stage.Show<ScreenRatingFeedback>(
             ScreenRatingFeedback::Data{.title = "Cuéntanos más", .description = "Tu opinión"});
         // The field is tapped first so that it receives the typing. The keyboard height is set by
         // hand, and the long text then has to fit into the room that is left.
         stage.Tap("Field");
         stage.device.keyboard.height.Set(0.4f);
         stage.Type("Me gustan mucho las lecciones cortas, pero me faltan los diálogos");
     }},
    {"difficulty",
     [](ScreensStage& stage) {
         stage.Show<ScreenLessonFeedback>(
             ScreenLessonFeedback::Data{.title = "Nivel de la lección",
                                        .description = "¿Qué te pareció el nivel de la lección?",
                                        .imageId = "60"});
     }},
    {"thanks",
     [](ScreensStage& stage) { stage.Show<ScreenFeedbackThankYou>(ScreenFeedbackThankYou::Data()); }},
};

TEST(LessonScreens, FitTheirPlaceOnLongAndShortPhones) {
    for (auto& sample : samples) {
        for (int height : {812, 667}) {
            ScreensStage stage;
            // 812 is the height the stage has by itself. For 667 the screen is set to twice that
            // in pixels, 1334, and this must happen before the sample builds its screen.
            if (height != 812) stage.device.display.screen.Set(ScreenShape::Plain({750, float(height) * 2}));
            sample.show(stage);
            // Lets entry animations finish, since things still moving could be reported as
            // overlapping. Samples that depend on a moment must count this time in.
            stage.Advance(2.2f);
            std::string name = std::string(sample.name) + "-" + std::to_string(height);
            // Expectations don't stop the test, so the picture is saved even when a flaw is found,
            // and the other samples still run.
            EXPECT_THAT(Flaws(stage.Root()), IsEmpty()) << name;
            EXPECT_THAT(Overlaps(stage), IsEmpty()) << name;
            stage.Shot("lesson/" + name + ".png");
        }
    }
}

} // namespace
} // namespace Tavro::UI
