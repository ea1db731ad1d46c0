/*
 * Runs the writing exercise from the task to its result against a simulated backend. WritingStage
 * writes and submits a text, can refuse each request for a grade, and records questionnaires and
 * whether going back is allowed. The tests queue a grade or set a refusal first, then submit, let
 * time pass and compare results, progress and events. They cover the usual course, retries,
 * skipping, the level test and what may appear in the log.
 */
#include "Writings.h"
#include "core/log/Logging.h"
#include "exercises/writing/ScreenExerciseNlpWriting.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace {

constexpr auto problem = "Algo falló";

struct WritingStage : ExerciseStage {
    // Static because it is handed to the base class before the members of this class exist.
    inline static const ExerciseMode mode = NlpWritingMode();
    WritingStage() : ExerciseStage(mode) {
        // Wraps the handler that was there: the capture copies it before it is replaced. A refusal
        // holds for every text until it is reset, and other addresses still get the usual answers.
        device.http.otherwise = [this, usual = device.http.otherwise](const HttpRequest& request) {
            return refusal && request.address.ends_with("/nlp-writing") ? *refusal : usual(request);
        };
        data.changeBackInteractability = [this](bool can) { canGoBack = can; };
    }
    /// The starting-level test asks something after each text.
    void AddQuestionnaire() {
        data.useSltV4Variant = true;
        data.showMiddleQuestionnaire = [this](auto onAnswered) { questionnaires.push_back(onAnswered); };
    }

    // Shows a new item each time, so a second call on the same stage also tests the change of
    // items.
    void Write(std::string_view text = weekendText) {
        Show({.nlpWriting = Make(Weekend())});
        Advance(2);
        Tap("Empezar a escribir");
        Advance(0.5f);
        Type(text);
    }
    /// The answer has had time to come.
    void Submit() {
        Tap("Corregir mi texto");
        Advance(6);
    }
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }
    bool IsGraded() { return CanTouch("Continuar"); }

    std::optional<HttpResponse> refusal; ///< of all texts
    std::vector<std::function<void()>> questionnaires;
    bool canGoBack = true;
};

TEST(Writing, ATextIsGradedAndItsMistakesAreExplained) {
    WritingStage stage;
    stage.Write();
    // Queued before the text is submitted, so it is there when the request comes.
    stage.Grade(WeekendGrade());
    stage.Submit();
    // Going back is blocked once the text is submitted and allowed again after the result is left.
    EXPECT_FALSE(stage.canGoBack);
    stage.TapWords("buyed");
    stage.Tap("Continuar");

    EXPECT_TRUE(stage.canGoBack);
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "ViewDismissed IntroView", "Keyboard wrong", "ViewDismissed TypingView",
                            "Result Correct: Score: 0.82", "Tooltip", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.20", "Correct 0.80", "Correct 1.00"));
}

TEST(Writing, TheBackendGetsTheTextWithItsContext) {
    WritingStage stage;
    stage.data.userLevels = Make(UserLevelsInSkillBasedSlt{
        .writing = Make(UserSkillLevel{.userLevel = UserLevel::Basic, .completed = false})});
    // Only the signs of markup disappear on the way: the request below has "bwent/b" and a bare 0.
    stage.Write("I <b>went</b> to {0}");
    stage.Advance(3);
    stage.Submit();

    ASSERT_THAT(stage.Writings(), SizeIs(1));
    NlpWritingRequest sent = *stage.Writings()[0];
    EXPECT_EQ(sent.data->text, "I bwent/b to 0");
    EXPECT_EQ(*sent.data->analysers, *Weekend().analysers);
    EXPECT_EQ(sent.metaData->itemId, 9);
    EXPECT_EQ(sent.metaData->itemMetaData->sessionItemId, "w");
    EXPECT_EQ(sent.metaData->itemMetaData->lessonId, 1104);
    EXPECT_TRUE(sent.metaData->clientSystem->appVersion);
    EXPECT_EQ(*sent.metaData->userLevelsInSkillBasedSlt, *stage.data.userLevels);
    // In milliseconds, with 100 to spare; the 2 seconds that Write waits before its tap make up
    // most of it.
    EXPECT_NEAR(sent.metaData->clientEvents->timeSinceStartExerciseUntilStartWriting, 2300, 100);
    EXPECT_NEAR(sent.metaData->clientEvents->timeSinceStartWritingUntilSubmit, 5800, 100);
}

TEST(Writing, SignsOfMarkupArentSent) {
    // Angle brackets and braces go, square brackets, symbols and spaces stay. If nothing but white
    // space is left, a fixed sentence is sent in its place, so the text is never empty.
    std::pair<const char*, const char*> cases[] = {
        {"a <b>word</b> in {braces}", "a bword/b in braces"},
        {"[b] & ¿qué? 🍎", "[b] & ¿qué? 🍎"},
        {" 2 < 3\n", " 2  3\n"},
        {"<{ \n\u00A0}>", "No valid characters."},
        {"", "No valid characters."},
    };
    for (auto [text, sent] : cases)
        EXPECT_EQ(ScreenExerciseNlpWriting::CleanText(text), sent);
}

TEST(Writing, TheScoreDecidesOnTheScreensEachItem) {
    using enum SessionItemResultCode;
    WritingStage stage;
    // The limit is 0.7 and belongs to the correct side. The event tells the exact score, while
    // CalculateScore gives 1 or 0.
    struct {
        double score;
        SessionItemResultCode code;
        const char* line;
    } cases[] = {{0.7, Correct, "Result Correct: Score: 0.7"},
                 {0.69, Incorrect, "Result Incorrect: Score: 0.69"},
                 {1, Correct, "Result Correct: Score: 1"},
                 {0, Incorrect, "Result Incorrect: Score: 0"}};
    // One stage for all four, so the score of one item must not reach the next.
    for (auto& [score, code, line] : cases) {
        stage.Write();
        stage.Grade({.score = score, .text = weekendText});
        stage.Submit();
        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.back()->resultCode, code) << score;
        EXPECT_THAT(EventLines(stage.results.back()), Contains(line));
        EXPECT_EQ(stage.Screen().CalculateScore(), code == Correct ? 1 : 0);
    }
}

TEST(Writing, WhoWritesWellGetsAdviceInEnglish) {
    auto writing = [](Opt<UserLevel> level) {
        return Make(UserLevelsInSkillBasedSlt{.writing = Make(UserSkillLevel{.userLevel = level})});
    };
    // Without levels the item decides. With them it has no say: Beginner and Basic get the simple
    // advice, while a higher, unset or absent writing level gets the detailed one.
    struct {
        Ref<UserLevelsInSkillBasedSlt> levels;
        bool isDetailedItem, isDetailed;
    } cases[] = {
        {nullptr, false, false},
        {nullptr, true, true},
        {writing(UserLevel::Beginner), true, false},
        {writing(UserLevel::Basic), true, false},
        {writing(UserLevel::Intermediate), false, true},
        {writing({}), false, true},
        {Make(UserLevelsInSkillBasedSlt()), false, true},
    };
    for (auto& [levels, isDetailedItem, isDetailed] : cases)
        EXPECT_EQ(
            ScreenExerciseNlpWriting::DetermineDetailLevelAndLanguageForExercise(levels, isDetailedItem),
            isDetailed);
}

TEST(Writing, ATextThatWasntGradedCanBeWrittenOn) {
    // An error, an answer without a grade and a body that isn't JSON must all end in the same
    // message.
    HttpResponse failures[] = {
        {.status = 500}, {.status = 200, .body = "{}"}, {.status = 200, .body = "<html>"}};
    for (auto& failure : failures) {
        SCOPED_TRACE(failure.body);
        WritingStage stage;
        stage.Write("I go home");
        stage.refusal = failure;
        stage.Submit();
        ASSERT_TRUE(stage.Sees(problem)) << stage.Describe();
        stage.Tap("Cerrar");
        stage.Advance(1);
        // The failed attempt adds no progress.
        EXPECT_EQ(stage.progress.back(), "Correct 0.20");

        stage.refusal.reset();
        // A tap on the text brings the keyboard back, and typing goes on at its end.
        stage.Tap("I go home");
        stage.Type(" now");
        stage.Submit();
        EXPECT_TRUE(stage.IsGraded());
        EXPECT_EQ(stage.Writings().back()->data->text, "I go home now");
        // The typing view is left twice, once for each attempt. No grade was queued, so the usual
        // answer of the stage gives the score of 1.
        EXPECT_THAT(stage.Lines(), ElementsAre("Start", "ViewDismissed IntroView", "Keyboard wrong",
                                               "ViewDismissed TypingView", "ViewDismissed TypingView",
                                               "Result Correct: Score: 1"));
    }
}

TEST(Writing, ATextThatWasntGradedCanBeSentAgain) {
    WritingStage stage;
    stage.Write();
    // The queued answer goes ahead of the refusal but is delayed far beyond the 60 allowed below,
    // so the first attempt has to give up by itself. The second is refused with 400 and the third
    // gets through.
    stage.device.http.Next("/nlp-writing", {}, 1000);
    stage.refusal = {.status = 400};
    stage.Tap("Corregir mi texto");
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Reintentar"); }, 60));
    EXPECT_FALSE(stage.IsGraded());
    stage.Tap("Reintentar");
    stage.Advance(6);
    stage.refusal.reset();
    stage.Tap("Reintentar");
    stage.Advance(1);
    EXPECT_TRUE(stage.IsGraded());
    EXPECT_FALSE(stage.Sees(problem));
    EXPECT_EQ(stage.Writings().back()->data->text, weekendText);
}

// ---- Skipped

TEST(Writing, AnAnswerAfterTheSkipIsntHeard) {
    WritingStage stage;
    stage.Write();
    // The answer is due 2 after the tap and the skip comes after 1, so it arrives while the next
    // item is already shown.
    stage.Grade({.score = 0, .text = "late"}, 2);
    stage.Tap("Corregir mi texto");
    stage.Advance(1);
    stage.Screen().SkipCorrect();
    // The skip sets the result code, but there is no score to go with it.
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    EXPECT_EQ(stage.Screen().CalculateScore(), 0);

    stage.Write("I go home");
    stage.Advance(3);
    // Neither a result nor a dismissed view may show up here from the answer to the old text.
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "ViewDismissed IntroView", "Keyboard wrong"));
    EXPECT_TRUE(stage.canGoBack);
    stage.Submit();
    EXPECT_TRUE(stage.IsGraded());
}

TEST(Writing, AGradedTextCantBeSkipped) {
    WritingStage stage;
    stage.Write();
    stage.Grade({.score = 0.2, .text = weekendText});
    stage.Submit();
    stage.Screen().SkipCorrect();
    // The skip is ignored, or a text with 0.2 could still end as correct.
    EXPECT_THAT(stage.results, IsEmpty());
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
}

// ---- In the starting-level test

TEST(Writing, TheLevelTestAsksBeforeItTellsHowItWent) {
    // Grade and failure alike wait for the questionnaire, whichever comes first. The trace says
    // whether they are told after the answers or were there before.
    for (bool fails : {false, true})
        for (bool answersFirst : {false, true}) {
            SCOPED_TRACE(std::string(fails ? "failure" : "grade") +
                         (answersFirst ? " afterwards" : " before"));
            WritingStage stage;
            stage.AddQuestionnaire();
            stage.Write();
            if (fails) stage.refusal = {.status = 400};
            // Held back by 3, so the questions at 0.5 are there before the grade.
            if (!fails) stage.Grade(WeekendGrade(), 3);
            stage.Tap("Corregir mi texto");
            stage.Advance(0.5f);
            ASSERT_THAT(stage.questionnaires, SizeIs(1));
            if (answersFirst) stage.questionnaires[0]();
            stage.Advance(8);
            // After 8 the backend has long answered, so what still hides the outcome is the open
            // questionnaire.
            EXPECT_EQ(stage.Sees(problem), fails && answersFirst);
            EXPECT_EQ(stage.Sees("82/100"), !fails && answersFirst);
            if (!answersFirst) stage.questionnaires[0]();
            stage.Advance(3);
            EXPECT_EQ(stage.Sees(problem), fails);
            EXPECT_EQ(stage.Sees("82/100"), !fails);
        }
}

TEST(Writing, ASkipInTheLevelTestAsksOnce) {
    // Skips while writing and while waiting for the grade, which would arrive during the 5 seconds
    // below.
    for (bool submitted : {false, true}) {
        WritingStage stage;
        stage.AddQuestionnaire();
        stage.Write();
        stage.Grade(WeekendGrade(), 2);
        if (submitted) stage.Tap("Corregir mi texto");
        stage.Advance(0.5f);
        stage.Screen().SkipIncorrect();
        // The second skip neither asks again nor replaces the first, so the result stays
        // incorrect.
        stage.Screen().SkipCorrect();
        ASSERT_THAT(stage.questionnaires, SizeIs(1));
        EXPECT_FALSE(stage.stage.input.focus.Get()) << "the keyboard covers the questions";
        stage.Advance(5);
        EXPECT_THAT(stage.results, IsEmpty());
        stage.questionnaires[0]();
        // Answering twice must still give one result. It comes between 0.4 and 0.6 seconds later.
        stage.questionnaires[0]();
        stage.Advance(0.4f);
        EXPECT_THAT(stage.results, IsEmpty());
        stage.Advance(0.2f);
        ASSERT_THAT(stage.results, SizeIs(1));
        EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
        EXPECT_EQ(stage.progress.back(), "Incorrect 1.00");
    }
}

// ---- What others get to see

struct KeptLog : LogSink {
    // Keeps the messages of all events in one string, so a single search covers the whole log.
    void Emit(const LogEvent& event) override { text += event.message + "\n"; }
    std::string text;
};

TEST(Writing, TheLogTellsTheScoreButNothingOfTheText) {
    auto kept = std::make_shared<KeptLog>();
    // Takes in the most detailed level too, and is made before the stage so that it outlives it.
    Logging logging(LogLevel::Verbose, {kept});
    WritingStage stage;
    stage.Write();
    // Each body contains "buyed", as does the text itself: plain text with status 400, then JSON
    // with missing fields, then JSON with a null match. An error message that quotes the answer
    // would give the text away.
    for (std::string body :
         {weekendText, R"({"grammarAndSpelling":{"text":"I buyed"}})",
          R"({"grammarAndSpelling":{"matches":[null],"wallOfTextCharIds":[],"score":1,"text":"I buyed"}})"}) {
        stage.refusal = {.status = body[0] == '{' ? 200 : 400, .body = body};
        // The text stays in the field after a failure, so it is sent again without typing.
        stage.Submit();
        stage.Tap("Cerrar");
        stage.Advance(1);
    }
    stage.refusal.reset();
    stage.Grade(WeekendGrade());
    stage.Submit();
    EXPECT_TRUE(stage.IsGraded());
    // Shows that the log was written at all, without which the check below would prove nothing.
    EXPECT_THAT(kept->text, HasSubstr("0.82"));
    EXPECT_THAT(kept->text, Not(HasSubstr("buyed")));
}

} // namespace
