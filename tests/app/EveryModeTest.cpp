/*
 * Plays every exercise mode alone on a stage and checks that it cleans up after itself. Drill is
 * both the stage and the hands: it shows an exercise, answers it until a result arrives, and
 * slides the screen out before the next one. One test counts living objects over many exercises;
 * the other leaves an exercise at each of its moments and compares the next one with an
 * undisturbed run. The growth of `results` is the sign throughout that an exercise is over.
 */
#include "Answers.h"
#include "client/FeatureFlagsService.h"
#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Compositor.h"
#include "exercises/BindExercises.h"
#include "lesson/testing/ExerciseStage.h"
#include "model/content/SpeechResponse.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace Tavro::UI {
namespace {

struct ModesOfApp {
    ModesOfApp() {
        BindExercises(stage.container);
        features->useMainModeV2 = true;
    }
    const ExerciseMode* Find(Model::ExerciseModeType type) {
        return stage.Get<ExerciseModes>().Find(type, *features);
    }
    MediaStage stage;
    // Declared after the stage, whose container makes it.
    std::shared_ptr<FeatureFlagsService> features = stage.container.New<FeatureFlagsService>();
};

TEST(Answers, AreKnownForEachModeOfTheApp) {
    ModesOfApp modes;
    std::vector<Model::ExerciseModeType> ofApp;
    for (auto& value : TableOf(Model::ExerciseModeType()))
        if (modes.Find(Model::ExerciseModeType(value.number)))
            ofApp.push_back(Model::ExerciseModeType(value.number));
    // Compared both ways: a mode without known answers fails, and so do answers for a mode the app
    // doesn't have.
    EXPECT_THAT(AnsweredModes(), testing::UnorderedElementsAreArray(ofApp));
}

/// Each mode alone on a stage, with exercises of the sandbox.
struct EveryMode : testing::TestWithParam<Model::ExerciseModeType> {
    static std::vector<Model::Ref<Model::SessionItemAlternatives>> Exercises() {
        // Static, so that the course is built once and shared by the tests of all modes; the
        // choice by mode is made anew at each call.
        static KnownCourse course{Sandbox()};
        return course.OfMode(GetParam());
    }
    static const ExerciseMode& Mode() {
        static ModesOfApp modes;
        return *modes.Find(GetParam());
    }

    // The mode needs at least one exercise. If it has just one, `one` and `another` are the same.
    const Model::SessionItemAlternatives& one = *Exercises().front();
    const Model::SessionItemAlternatives& another = *Exercises().back();
};

/// A learner who does one exercise after the other, and knows all hints.
struct Drill : ExerciseStage, Hands {
    explicit Drill(const ExerciseMode& mode) : ExerciseStage(mode), Hands(static_cast<TestStage&>(*this)) {
        BindExercises(container);
        for (auto& hint : TableOf(TutorialType()))
            device.store.Set(TutorialTracker::Key(TutorialType(hint.number)), true);
    }

    // Notes the number of results, shows and answers the exercise, then taps onwards until a
    // result is added. The verdict for a mistake has to be set before Show. If no button to go on
    // turns up within Await's 20 seconds, it throws with a description of the screen.
    void Do(const Model::SessionItemAlternatives& exercise, Manner manner) {
        size_t before = results.size();
        if (manner == Manner::Mistaken)
            Judge({.errorClass = Model::ErrorClass::MisRecognized,
                   .talpenResponse = Make(Model::TalpenResponse{.predictions = {"Error"}}),
                   .reactBySpeakingResponse =
                       Make(Model::RbsResponse{.resultType = Model::SpeechResultType::FailSemantics})});
        Show(exercise);
        Answer(*this, Model::GetCurrentSessionItem(exercise), manner);
        while (results.size() == before) {
            if (!Await([&] { return GoOn(); })) throw std::runtime_error("The way ends here:\n" + Describe());
        }
        SlideOut();
    }

    /// Skips an exercise at one of its moments: the first, or shortly before or after a touch. False if it
    /// was over by then.
    bool Leave(const Model::SessionItemAlternatives& exercise, int moment) {
        struct Enough {};
        size_t before = results.size();
        // Counts down at both ends of a touch. Moment 0 just shows the exercise, 1 stops before
        // the first touch, 2 right after it, 3 before the second. If the number is larger than the
        // moments there are, Do runs to its end and adds a result.
        beforeTouch = afterTouch = [&] {
            if (--moment == 0) throw Enough();
        };
        try {
            moment ? Do(exercise, Manner::Mistaken) : void(Show(exercise));
        } catch (Enough) {
        }
        // Taken off before Skip, which may touch things itself. The old functions also refer to
        // `moment`, which ends with this call.
        beforeTouch = afterTouch = [] {};
        bool left = results.size() == before;
        if (left) Skip();
        return left;
    }

    /// What there is to see and hear of a new exercise.
    struct Impression {
        std::vector<uint8_t> colours; ///< once its pictures are there
        std::string things;           ///< then, and later
    };
    Impression Watch(const Model::SessionItemAlternatives& exercise) {
        size_t before = results.size();
        // Emptied first, so that the number of sounds belongs to this exercise alone.
        device.audio.played.clear();
        Show(exercise);
        Advance(0.6f);
        Impression seen{Colours(), Describe()};
        Advance(4);
        seen.things += Describe() + std::to_string(device.audio.played.size()) + " sounds";
        EXPECT_EQ(results.size(), before);
        Skip();
        return seen;
    }

private:
    std::vector<uint8_t> Colours() {
        auto& picture = stage.Picture();
        auto* row = reinterpret_cast<const uint8_t*>(picture.Pixels());
        std::vector<uint8_t> colours;
        // Copies row by row because a row in memory may be longer than 4 bytes per pixel; what
        // lies beyond the width must not be compared.
        for (int y = 0; y < picture.Height(); ++y, row += picture.Stride())
            colours.insert(colours.end(), row, row + 4 * picture.Width());
        return colours;
    }
    void Skip() {
        size_t before = results.size();
        // Tries ten times a second until a result appears. After about two seconds it also taps
        // the buttons that lead on.
        for (int tries = 0; results.size() == before; ++tries) {
            Advance(0.1f);
            Screen().SkipIncorrect();
            if (tries > 20) GoOn(); // a graded text can't be skipped
        }
        SlideOut();
    }
    void SlideOut() {
        Screen().OnAnimatingOut();
        Advance(0.3f);
        Screen().OnAnimatedOut();
    }
};

TEST_P(EveryMode, TwentyExercisesHoldNoMoreThanThree) {
    Drill drill(Mode());
    std::vector<int> afterThree;
    for (int i = 1; i <= 21; ++i) {
        // Odd rounds are mistaken, even ones right. Rounds 3 and 21 are both odd, so the two
        // counts follow the same kind of answer.
        drill.Do(one, i % 2 ? Manner::Mistaken : Manner::Right);
        drill.device.Forget();
        if (i == 3) afterThree = Engine::WhatIsAlive();
    }
    // Compares count by count, so growth in one place isn't hidden by a drop in another.
    EXPECT_THAT(Engine::WhatIsAlive(), testing::Pointwise(testing::Le(), afterThree));
}

/// What fades or blinks may differ a little.
bool LookAlike(const std::vector<uint8_t>& a, const std::vector<uint8_t>& b) {
    // Per colour byte: 200 and 231 pass, 200 and 232 don't. Pictures of different size are unlike
    // as well.
    return std::ranges::equal(a, b, [](int one, int other) { return std::abs(one - other) < 32; });
}

TEST_P(EveryMode, WhatIsLeftInAHurryLeavesNoTrace) {
    Drill fresh(Mode()), used(Mode());
    fresh.Watch(another); // fetches pictures and sounds
    // The screen goes but what was fetched stays, so the expected impression comes from a new
    // screen with its pictures at hand.
    fresh.Screen().node.Destroy();
    auto expected = fresh.Watch(another);
    // `used` keeps going through all the moments, so traces could also add up. The loop ends when
    // Leave finds the exercise finished.
    for (int moment = 0; used.Leave(one, moment); ++moment) {
        SCOPED_TRACE("left at moment " + std::to_string(moment));
        auto seen = used.Watch(another);
        ASSERT_TRUE(LookAlike(seen.colours, expected.colours));
        ASSERT_EQ(seen.things, expected.things);
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryMode, testing::ValuesIn(AnsweredModes()),
                         [](auto& info) { return Name(info.param); });

} // namespace
} // namespace Tavro::UI
