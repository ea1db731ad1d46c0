/*
 * Tests the pronunciation result, from the choice of a flow to the story told on screen and the
 * sounds with it. The fixture shows the screen with a first and a final score, and Story samples
 * the stage every tenth of a second to turn the animation into a list of lines. With useMasteryV2
 * off, the result appears without a story, and the learner can object to it.
 */
#include "lesson/LessonContext.h"
#include "lesson/screens/ScreenLessonMastery.h"
#include "lesson/screens/ScreenRatingFeedback.h"
#include "lesson/screens/ScreensStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Flow = ScreenLessonMastery::Flow;

TEST(MasteryFlow, GoesByTheRoundedScoreAndTheRawProgress) {
    struct Case {
        float initial, overall;
        Flow flow;
    };
    // The first score decides between high and low: 0.5 stays low even when 0.9 follows. 0.794
    // rounds to 79% and is low, while 0.7975 rounds to 80% and is high.
    for (auto& c : std::initializer_list<Case>{{0.5f, 0.9f, Flow::LowScoreAndImproved},
                                               {0.5f, 0.5f, Flow::LowScoreNoImprovement},
                                               {0.794f, 0.79f, Flow::LowScoreNoImprovement},
                                               {0.7975f, 0.9f, Flow::HighScoreAndImproved},
                                               {1, 1, Flow::HighScoreNoImprovement}}) {
        EXPECT_EQ(ScreenLessonMastery::FlowFor(c.initial, c.overall), c.flow)
            << c.initial << " " << c.overall;
    }
}

struct Mastery : testing::Test {
    ScreensStage stage;
    int continued = 0;
    std::vector<std::string> feedback;

    ScreenLessonMastery& Show(float initial, float overall) {
        return stage.Show<ScreenLessonMastery>(ScreenLessonMastery::Data{
            initial, overall, [this] { ++continued; }, [this](auto& text) { feedback.push_back(text); }});
    }
    /// What is told below the score, one after the other, with the seconds it stays.
    std::vector<std::string> Story() {
        std::vector<std::string> lines;
        std::string last;
        // Counts steps of a tenth of a second, despite its name.
        int seconds = 0;
        // At most 300 steps, or 30 s, so a story that never reaches its button still ends the
        // test.
        for (int i = 0; i < 300; ++i) {
            std::string now;
            for (auto& thing : stage.Things())
                if (thing.box.Top() < 3 && thing.box.Top() > -120) now = thing.text;
            if (now != last) {
                // Rounds tenths to whole seconds: 26 steps give (26 + 5) / 10 = 3. The first step
                // has no earlier line to store.
                if (i > 0) lines.push_back(std::to_string((seconds + 5) / 10) + " " + last);
                last = now;
                seconds = 0;
            }
            ++seconds;
            if (stage.Sees("Continuar")) break;
            stage.Advance(0.1f);
        }
        // The final line stays on screen, so it gets no duration.
        lines.push_back(last);
        return lines;
    }
};

TEST_F(Mastery, TellsOfALowScoreThatGotBetter) {
    Show(0.125f, 0.375f);
    EXPECT_THAT(Story(), ElementsAre("3 Calculando tu resultado…",
                                     "6 En tus primeros intentos pronunciaste bien el 12%",
                                     "3 Calculando tu resultado…", "3 ¡Estás mejorando!",
                                     "Al final pronunciaste bien el 38%"));
    // The gain is the difference of the percentages shown: 12.5 is shown as 12 and 37.5 as 38,
    // which makes 26, though the raw gain is 25.
    EXPECT_TRUE(stage.Sees("+26%"));
    EXPECT_TRUE(stage.Sees("38%"));
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("MasteryOverallHighScore"));
}

TEST_F(Mastery, PraisesAHighScore) {
    Show(0.9f, 0.9f);
    EXPECT_THAT(Story(), ElementsAre("3 Calculando tu resultado…", "3 ¡Excelente trabajo!",
                                     "Pronunciaste bien el 90%"));
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("MasteryInitialHighScore"));
}

TEST_F(Mastery, TheSoundForAHighScoreGoesByTheRawProgress) {
    Show(0.7975f, 0.9f);
    stage.Advance(4);
    EXPECT_TRUE(stage.Sees("¡Excelente trabajo!"));
    // 0.7975 is praised because it rounds to 80%, but the raw value is too low for the sound that
    // 0.9 gets.
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());
}

TEST_F(Mastery, EndsWhenTheScreenLeaves) {
    ScreenLessonMastery& screen = Show(0.5f, 0.5f);
    stage.Advance(5);
    // Leaving in the middle must stop the story, or its button would still turn up in the ten
    // seconds that follow.
    screen.OnAnimatingOut();
    stage.Advance(10);
    EXPECT_FALSE(stage.Sees("Continuar"));
}

TEST_F(Mastery, WithoutTheStoryTheResultIsThereAtOnce) {
    // Set before Show, which creates the screen.
    stage.Get<FeatureFlagsService>().useMasteryV2 = false;
    Show(0.5f, 0.72f);
    EXPECT_TRUE(stage.Sees("¡Dominaste el 72% de la pronunciación de esta lección!"));
    stage.Tap("Continuar");
    EXPECT_EQ(continued, 1);
}

TEST_F(Mastery, AnObjectionGoesOnWithTheLesson) {
    stage.Get<FeatureFlagsService>().useMasteryV2 = false;
    auto& lesson = stage.Get<LessonContext>();
    lesson.courseId = 7;
    lesson.lessonId = 8;
    Show(0.5f, 0.72f);
    stage.Tap("Mi resultado no es correcto");
    stage.Tap("Mi resultado no es correcto"); // twice by mistake
    stage.Advance(0.4f);
    // The second tap must not open a second form.
    EXPECT_EQ(stage.Root().GetInChildren<ScreenRatingFeedback>().size(), 1);
    stage.Tap("Exit");
    stage.Advance();
    // Leaving the form without writing passes on an empty text, and the lesson still continues
    // once.
    EXPECT_THAT(feedback, ElementsAre(""));
    EXPECT_EQ(continued, 1);
}

} // namespace
} // namespace Tavro::UI
