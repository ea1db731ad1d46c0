/*
 * Drives the rating, written feedback, difficulty and thank-you screens by taps and typing, as a
 * learner would. The callbacks given to the screens write to one list, so a test can check what
 * was sent, how often and in which order relative to leaving.
 */
#include "engine/text/Label.h"
#include "lesson/screens/ScreenFeedbackThankYou.h"
#include "lesson/screens/ScreenLessonFeedback.h"
#include "lesson/screens/ScreenRating.h"
#include "lesson/screens/ScreenRatingFeedback.h"
#include "lesson/screens/ScreensStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct FeedbackScreens : testing::Test {
    ScreensStage stage;
    std::vector<std::string> told;

    // Marks written text with "text: " so that an empty answer can be told from no answer at all.
    ScreenRatingFeedback& Ask() {
        return stage.Show<ScreenRatingFeedback>(ScreenRatingFeedback::Data{
            "Cuéntanos más", "Tu opinión", [this](auto& text) { told.push_back("text: " + text); },
            [this] { told.push_back("back"); }});
    }
};

TEST_F(FeedbackScreens, ARatingIsSentOnceAStarWasTapped) {
    stage.Show<ScreenRating>(
        ScreenRating::Data{0, [this](int rating) { told.push_back(std::to_string(rating)); },
                           [this] { told.push_back("back"); }});
    stage.Tap("Enviar mi opinión");
    EXPECT_THAT(told, IsEmpty());
    // Without a star the button sends nothing. After this tap it sends 4, and the exit is reported
    // separately.
    stage.TapAt({44, -85}); // the fourth
    stage.Tap("Enviar mi opinión");
    stage.Tap("Exit");
    EXPECT_THAT(told, ElementsAre("4", "back"));
}

TEST_F(FeedbackScreens, WhatWasWrittenIsSentWithThanksAndOnce) {
    Ask();
    // With an empty field the button does nothing, and the screen stays open for writing.
    stage.Tap("Enviar mi opinión");
    EXPECT_THAT(told, IsEmpty());
    stage.Tap("Field");
    stage.Type("Me gusta");
    stage.Tap("Enviar mi opinión");
    // Neither the second tap nor the exit may add anything once the text is sent. "back" comes by
    // itself after the thanks, between the check at 1.5 s and the one a second later.
    stage.Tap("Enviar mi opinión");
    stage.Tap("Exit");
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.Sees("¡Gracias!"));
    EXPECT_THAT(told, ElementsAre("text: Me gusta"));
    stage.Advance(1);
    EXPECT_THAT(told, ElementsAre("text: Me gusta", "back"));
}

TEST_F(FeedbackScreens, TheExitSendsNothingWritten) {
    Ask();
    stage.Tap("Exit");
    stage.Tap("Exit");
    stage.Advance(0.1f);
    // Leaving reports an empty text before "back", and the second tap on the exit repeats neither.
    EXPECT_THAT(told, ElementsAre("text: ", "back"));
}

TEST_F(FeedbackScreens, EachAnswerHasItsNumber) {
    stage.Show<ScreenLessonFeedback>(ScreenLessonFeedback::Data{
        .onOptionSelected = [this](int id) { told.push_back(std::to_string(id)); }});
    // The alignment stands for the length here: a label that isn't centred is reported as too
    // long.
    for (auto* label : stage.Root().GetInChildren<Label>())
        EXPECT_EQ(label->Style().align, TextAlign::Centre) << label->ShownText() << " is too long for that";
    for (auto answer : {"Muy fácil", "A mi nivel", "Muy difícil"})
        stage.Tap(answer);
    // The three answers are numbered 1, 3 and 5, not 1 to 3, so a position in the list can't serve
    // as the id.
    EXPECT_THAT(told, ElementsAre("1", "3", "5"));
}

TEST_F(FeedbackScreens, ThanksThatGoOnByThemselvesHaveNoButton) {
    auto& thanks = stage.Show<ScreenFeedbackThankYou>(ScreenFeedbackThankYou::Data{.autoContinue = true});
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Advance(1);
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("ThankYou"));
    // The first screen has to go before the second is shown, so that only the second is left to
    // offer a button.
    thanks.node.Destroy();

    stage.Show<ScreenFeedbackThankYou>(
        ScreenFeedbackThankYou::Data{.onClickContinue = [this] { told.push_back("back"); }});
    stage.Tap("Continuar");
    EXPECT_THAT(told, ElementsAre("back"));
}

} // namespace
} // namespace Tavro::UI
