/*
 * Checks the screens that close a lesson or a course: their texts, their sounds and whether the
 * button stays in reach. Several tests use Make and SetData without the entry calls that Show
 * adds, so time starts at zero for them. Continuing is counted, which also reveals a callback that
 * runs twice.
 */
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "lesson/screens/ScreensStage.h"

#include <gmock/gmock.h>

#include <map>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct EndScreens : testing::Test {
    ScreensStage stage;
    int continued = 0;
    std::function<void()> goOn = [this] { ++continued; };
};

TEST_F(EndScreens, EverythingIsThereFromTheFirstFrame) {
    auto& screen = stage.Make<ScreenLessonEnd>();
    screen.SetData({.courseName = "A <b> C",
                    .lessonName = "Lección 4",
                    .progress = Model::Make(Model::Progress{4, 7}),
                    .sessionSplash = CookingSplash()});
    stage.Advance();
    // The course name keeps its "<b>" as plain text, while the square-bracket marks of the splash
    // are gone from its points. Progress{4, 7} gives "Lección 4/7".
    for (auto text : {"A <b> C", "¡Lección 4 completada!", "Lección 4/7", "REPASO",
                      "Pedir algo: Could I have...?", "NUEVO", "Cantidades: a little, a few"})
        EXPECT_TRUE(stage.Sees(text)) << text;
}

TEST_F(EndScreens, TheSoundComesUnlessTheLearnerIsFaster) {
    auto& patient = stage.Make<ScreenLessonEnd>();
    patient.SetData({.onClickedContinue = goOn});
    stage.Advance(1);
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("LessonComplete"));
    // Leaves a single "Continuar" on the stage for the tap below.
    patient.node.Destroy();

    stage.Make<ScreenLessonEnd>().SetData({.onClickedContinue = goOn});
    // The sound is due within a second, so a tap at 0.5 s comes before it and must cancel it. Take
    // has emptied the record, so just the click is left.
    stage.Advance(0.5f);
    stage.Tap("Continuar");
    stage.Advance(1);
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("Click"));
    EXPECT_EQ(continued, 1);
}

TEST_F(EndScreens, ACourseIsCelebratedInAnyCase) {
    stage.Make<ScreenCourseCompletion>().SetData(
        {.progress = Model::Make(Model::Progress{7, 7}), .onClickedContinue = goOn});
    stage.Advance(0.5f);
    stage.Tap("Continuar");
    stage.Advance(1);
    // Unlike at the end of a lesson, the early tap doesn't cancel the sound, which follows the
    // click.
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("Click", "CourseComplete"));
    EXPECT_EQ(continued, 1);
}

TEST_F(EndScreens, TheGarlandLeavesRoomForTheLastPointOnLowPhones) {
    // 750 by 1334 pixels is the short phone; it must be set before the screen is laid out.
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    stage.Show<ScreenLessonEnd>(ScreenLessonEnd::Data{.sessionSplash = CookingSplash()});
    std::map<std::string, float> visible;
    for (auto& thing : stage.Things())
        visible[thing.text] = thing.box.height;
    // The last point must be as high as the first one. Were a text on the stage twice, the later
    // one would count in the map.
    EXPECT_EQ(visible["Cantidades: a little, a few"], visible["Pedir algo: Could I have...?"]);
}

TEST_F(EndScreens, ALongListScrollsAboveTheButton) {
    auto splash = CookingSplash();
    // Twelve more points make fifteen with the three of CookingSplash, too many to be seen at
    // once. Each call of CookingSplash makes a new splash, so the additions stay in this test.
    for (int i = 0; i < 12; ++i)
        splash->news.Add("Palabras: " + std::to_string(i));
    stage.Show<ScreenLessonEnd>(ScreenLessonEnd::Data{.onClickedContinue = goOn, .sessionSplash = splash});
    EXPECT_FALSE(stage.Sees("Palabras: 11"));
    stage.Drag("Palabras: 0", {0, 300});
    // Gives the list time to come to rest before the last point is looked for.
    stage.Advance(2);
    EXPECT_TRUE(stage.Sees("Palabras: 11"));
    stage.Tap("Continuar");
    EXPECT_EQ(continued, 1);
}

} // namespace
} // namespace Tavro::UI
