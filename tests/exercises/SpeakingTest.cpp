#include "exercises/speaking/ScreenExerciseSpeaking.h"

#include "Items.h"
#include "core/preferences/UserPreferences.h"
#include "model/content/SpeechResponse.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

const VokonResponse correct{.errorClass = ErrorClass::Correct};
const VokonResponse unclear{.errorClass = ErrorClass::NotRecognized};

VokonResponse Faulty(int percent) {
    return {.errorClass = ErrorClass::MisRecognized,
            .taggedTargetString = "Could I have the <red>recipe</red>?",
            .gopResultString = "ricipe",
            .score = Make(Fraction{.numerator = percent, .denominator = 100})};
}

struct SpeakingStage : ExerciseStage {
    inline static const ExerciseMode mode = SpeakingMode();
    SpeakingStage() : ExerciseStage(mode) { ShowRecipe(); }

    void ShowRecipe() {
        Show({.speaking =
                  Make(SessionItemSpeaking{.id = "a",
                                           .exerciseItemId = 7,
                                           .answer = Answer("Could I have the recipe?", "¿Me das la receta?"),
                                           .answerAudio = Sound("recipe"),
                                           .speakingItemId = 70})});
        Advance(1.6f);
    }
    /// Speaks, and waits until the verdict is there.
    void SpeakFor(const VokonResponse& verdict) {
        Judge(verdict);
        Speak();
        Advance(0.2f);
    }
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }
    bool CanRecord() {
        return Sees("Mantén pulsado para grabar") || CanTouch("IconButtonDragableLargeSpeak");
    }
    bool CanTouch(const char* what) {
        auto things = Things();
        return std::ranges::any_of(things,
                                   [&](auto& thing) { return thing.Name() == what && thing.touchable; });
    }
};

} // namespace

TEST(Speaking, WhatWasSaidGoesToTheBackendWithItsContext) {
    SpeakingStage stage;
    stage.SpeakFor(correct);
    EXPECT_TRUE(stage.Sees("¡Correcto!"));
    stage.Tap("Continuar");

    ASSERT_EQ(stage.Recordings().size(), 1u);
    std::string form = stage.device.files.Read("recording.wav").value();
    EXPECT_NEAR(double(form.size()), 1.35 * 88200, 0.1 * 88200);
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start", "Mic Correct", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(stage.progress, IsEmpty());
}

TEST(Speaking, AMistakeIsMarkedAndTheModelPlaysAgain) {
    SpeakingStage stage;
    stage.SpeakFor(Faulty(50));
    EXPECT_TRUE(stage.Sees("¿Puedes repetirlo?"));
    EXPECT_EQ(TextIn(UI::Colours::red, stage), "recipe");
    size_t played = stage.device.audio.played.size();
    stage.Advance(3.3f);
    EXPECT_EQ(stage.device.audio.played.size(), played + 1);
    stage.Advance(1.2f);
    stage.SpeakFor(Faulty(75));
    EXPECT_TRUE(stage.Sees("¡Has mejorado mucho!"));
    stage.Advance(4.5f);
    stage.SpeakFor(correct);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Mic Misrecognized: ricipe", "Mic Misrecognized: ricipe",
                            "GopGreatImprovement", "Mic Correct", "Stop"));
}

TEST(Speaking, EndsAfterThreeTriesThatNobodyUnderstands) {
    SpeakingStage stage;
    for (int i = 0; i < 3; ++i) {
        stage.SpeakFor(unclear);
        EXPECT_TRUE(stage.Sees("Perdona, no te entendimos."));
        EXPECT_FALSE(stage.Sees("Continuar"));
        stage.Advance(i < 2 ? 3.5f : 2);
    }
    EXPECT_TRUE(stage.Sees("Buen intento, sigamos."));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
}
