#include "exercises/typing/ScreenExerciseMainV2.h"

#include "Items.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/BindExercises.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

struct MainV2Stage : ExerciseStage {
    inline static const ExerciseMode mode = MainModeV2();
    MainV2Stage() : ExerciseStage(mode) {
        BindExercises(container);
        Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::MainV2RepetitionReminderTutorial);
    }
    /// Until it can be typed.
    void ShowPhrase(const char* target, std::vector<const char*> alternatives = {}, Ref<Tip> tip = nullptr) {
        auto item = Make(SessionItemMain{.id = "a",
                                         .exerciseItemId = 7,
                                         .answer = Answer(target, "Quisiera un café, por favor."),
                                         .answerAudio = Sound("answer"),
                                         .example = Answer("With a little milk.", "Con un poco de leche."),
                                         .exampleAudio = Sound("example"),
                                         .image = Drawing("lesson-coffee"),
                                         .tip = tip});
        for (auto text : alternatives)
            item->alternatives.Add(Make(SessionItemMainAnswerAlternative{.text = text}));
        Show({.main = item});
        Advance(1);
    }
    void Submit(std::string_view text) {
        Type(text);
        Press(Key::Enter);
    }
};

TEST(MainV2, ARightAnswerLeadsToTheExample) {
    MainV2Stage stage;
    stage.ShowPhrase("I'd like a coffee, please.");
    stage.Type("I'd like a coff");
    stage.Shot("typing.png");
    stage.Submit("ee, please.");
    stage.Advance(0.5f);
    stage.Shot("typing-right.png");
    stage.Advance(1);
    stage.Tap("Continuar");
    stage.Advance(0.5f);
    stage.Shot("typing-example.png");
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Result Correct: I'd like a coffee, please.", "Listened autoplay results",
                            "ExampleScreen Shown", "Listened autoplay results", "Stop"));
}

TEST(MainV2, MistakesAreSeenBeforeTheRightAnswer) {
    MainV2Stage stage;
    stage.ShowPhrase("I'd like a coffee, please.");
    stage.Submit("I'd like a cofee, pleese.");
    stage.Advance(1);
    stage.Shot("typing-nearly.png");
}
