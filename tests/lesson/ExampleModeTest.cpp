/*
 * Defines a small but complete exercise mode and checks that it hands in a single result. The
 * screen shows the item's answer text and a button; pressing it judges the item correct and
 * finishes it half a second later. TranslateMode joins the screen with a check of the item's data,
 * and the test plays it on an ExerciseStage.
 */
#include "engine/text/Label.h"
#include "lesson/testing/ExerciseStage.h"
#include "model/content/ChoiceItems.h"
#include "model/record/Record.h"
#include "ui/controls/ButtonText.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

// The example of docs/lessons.md.

class ScreenExerciseTranslate : public ScreenExercise<SessionItemEasy> {
    void Look(Build b) override {
        text = b.At(32, 402, 311, 30, Hold::Centre).Text(Type::h1.Centred());
        button = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    }
    void OnQuestion() override {
        text->SetText(question->answer->target.OrEmpty());
        button->SetData({.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] {
                             // Input goes off first, so a second tap during the half second can't
                             // judge the item again.
                             DisableExerciseInput();
                             Judge(SessionItemResultCode::Correct);
                             run.After(0.5f, [this] { Finish(); });
                         }});
    }
    Handle<Label> text;
    Handle<ButtonText> button;
};

static const char* FaultInTranslation(const IModeSessionItem& item) {
    // Null means the item can be shown. OnQuestion reads through the answer without a check of its
    // own, so an item without one has to be caught here.
    return item.As<SessionItemEasy>()->answer ? nullptr : "no answer text";
}

static ExerciseMode TranslateMode() {
    return {.type = Model::ExerciseModeType::Easy,
            .makeScreen = MakeScreen<ScreenExerciseTranslate>,
            .faultIn = FaultInTranslation};
}

static SessionItemAlternatives ItemFor(const char* word) {
    return {.easy = Make(SessionItemEasy{
                .id = "a", .exerciseItemId = 7, .answer = Make(TranslatedString{.target = word})})};
}

TEST(ExampleMode, HandsInOneResult) {
    ExerciseStage stage(TranslateMode());
    stage.Show(ItemFor("bread"));
    stage.Tap("Continuar");
    stage.Advance(1);
    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Result Correct", "Stop"));
}
