#include "Roleplays.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct Roleplay : testing::Test {
    void Begin(const Model::SessionItemRoleplayBot& item = SoupForTwo()) {
        stage.Show({.roleplayBot = Make(item)});
        stage.Tap("Ver palabras útiles");
        stage.Advance(1);
        stage.Tap("Empezar a conversar");
    }
    /// False when there is no turn any more.
    bool AwaitTurn() {
        return stage.AdvanceUntil([&] { return stage.CanTouch("IconButtonDragableRedMicrophone"); }, 15);
    }

    const ExerciseMode mode = RoleplayBotMode();
    ExerciseStage stage{mode};
};

TEST_F(Roleplay, RunsFromTheFirstLineToTheEnd) {
    Begin();
    for (int turn = 0; turn < 3; ++turn) {
        ASSERT_TRUE(AwaitTurn()) << stage.Describe();
        stage.Speak();
    }
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Continuar"); }, 30)) << stage.Describe();
    stage.Tap("Continuar");
    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "ViewDismissed InitialIntroView", "ViewDismissed UsefulWords",
                            "InterlocutorLine Default: Hi! Do you like soup?", "Mic Correct: Yes, please. #1",
                            "InterlocutorLine Default: Good idea. #2", "Mic Correct: Yes, please. #3",
                            "InterlocutorLine Default: Good idea. #4", "Mic Correct: Yes, please. #5",
                            "InterlocutorLine Default: Good idea. #6", "Result Correct",
                            "ViewDismissed ChatView", "Stop"));
}

} // namespace
} // namespace Tavro::UI
