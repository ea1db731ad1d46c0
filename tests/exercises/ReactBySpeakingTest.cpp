#include "exercises/reacting/ScreenExerciseReactBySpeaking.h"

#include "SpokenDialogues.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;
using enum SpeechResultType;

namespace {

constexpr auto microphone = "IconButtonDragableRedMicrophone";

struct DialogueStage : ExerciseStage {
    inline static const ExerciseMode mode = ReactBySpeakingMode();
    explicit DialogueStage(const SessionItemReactBySpeaking& item = Salad()) : ExerciseStage(mode) {
        Show({.reactBySpeaking = Make(item)});
    }
    bool AwaitTurn() {
        return AdvanceUntil([this] { return CanTouch(microphone); });
    }
    void Answer(SpeechResultType result, const char* text = "Yes") {
        ASSERT_TRUE(AwaitTurn()) << Describe();
        SpeakFor(Heard(result, text));
    }
};

} // namespace

TEST(ReactBySpeaking, GoesFromTheFirstLineToTheOwnTalk) {
    DialogueStage stage;
    stage.Answer(PassExact);
    stage.Answer(FailForbidden, "Can you help me?");
    stage.Answer(PassClose, "Can I to help you?");
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Continuar"); })) << stage.Describe();
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "MicDetailed PassExact: Yes",
                            "MicDetailed FailForbidden: Can you help me?",
                            "MicDetailed PassClose: Can I to help you?", "Result NearCorrect", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::NearCorrect);
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.50", "Correct 0.75", "Correct 1.00", "Correct 1.00"));
}
