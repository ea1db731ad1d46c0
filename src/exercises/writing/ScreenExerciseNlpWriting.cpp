/*
 * Runs one writing item from the question to its score. OnQuestion resets the state and gives both
 * pages their callbacks; a submitted text then goes to the backend while the results page slides
 * in. The grade, a failure and the end of the questionnaire can come in different orders, so they
 * meet in ShowOutcome, which reads requestFailed, finalCode and questionnaireOpen. The submission
 * run covers one attempt and is ended by a skip or by going back to the typing page.
 */
#include "exercises/writing/ScreenExerciseNlpWriting.h"

#include "client/ClientInfo.h"
#include "core/settings/BuildSettings.h"
#include "engine/input/InputField.h"
#include "engine/scene/Stage.h"
#include "engine/text/Unicode.h"
#include "model/record/Decimal.h"
#include "session/state/ExerciseState.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

using Model::Make;
using Model::SessionItemResultCode;

// Progress goes from 0.2 to 0.8 and ends at 1; going back to the typing page sets it to 0.2 again.
static constexpr float progressAfterReadDescription = 0.2f;
static constexpr float progressAfterSubmitAnswer = 0.8f;
static constexpr float leastScore = 0.7f;
static constexpr float questionnaireToNextItem = 0.5f;

void ScreenExerciseNlpWriting::Look(Build b) {
    typingView = b.Inset({}).Add<NlpWritingTypingView>();
    resultsView = b.Inset({}).Add<NlpWritingResultsView>();
}

// ---- A new item

bool ScreenExerciseNlpWriting::DetermineDetailLevelAndLanguageForExercise(
    const Model::Ref<Model::UserLevelsInSkillBasedSlt>& levels, bool isDetailedFeedback) {
    // Without levels the item's own setting decides. With them that setting is ignored: an unknown
    // writing level counts as above Basic and gets the detail, while Basic itself doesn't.
    if (!levels) return isDetailedFeedback;
    return !levels->writing || !levels->writing->userLevel ||
           *levels->writing->userLevel > Model::UserLevel::Basic;
}

void ScreenExerciseNlpWriting::OnQuestion() {
    submission.EndWith(run);
    timings = {.timeSinceStartExerciseUntilStartWriting = 0, .timeSinceStartWritingUntilSubmit = 0};
    // The screen is reused for later items, so nothing of the last one may stay. An old finalCode
    // would make Skip return at once, and an old questionnaireOpen would hold back the outcome.
    resultScore = -1;
    finalCode = {};
    skipped = requestFailed = questionnaireOpen = false;

    bool detailed = DetermineDetailLevelAndLanguageForExercise(data.userLevels, question->isDetailedFeedback);
    typingView->SetData(
        {.run = &run,
         .nlpWritingExerciseData = question,
         .onFirstTimeTextInputSelected = [this] { OnWritingStarted(); },
         .onFirstTimeTypedText =
             [this] { Log(studyItemEvents.EventKeyboard(exerciseDuration.Now(), {}, false)); },
         .onSubmitText = [this](auto& text) { OnWritingFinished(text); },
         .shouldUseEnglish = detailed});
    resultsView->SetData(
        {.onContinue = [this] { ContinueToNextExercise(); },
         .shouldUseEnglishAndShowDetailedFeedback = detailed,
         .onHighlightedWordSelected = [this] { Log(studyItemEvents.EventTooltip(Model::TipState::Shown)); },
         .onAttemptedWallOfTextInteraction = [this] { Log(studyItemEvents.AttemptedInteraction()); },
         .isSlt = data.useSltV5Variant});
    // The last item may have ended on the results page, so that one goes before the typing page
    // returns to the middle.
    resultsView->Deactivate();
    typingView->SetPositionToMiddle();
    typingView->Activate();

    // The results can't be left by the way back. Whatever way the item ends: the next one can.
    run.life.Add([change = data.changeBackInteractability] {
        // Works on its own copy of the callback, so it doesn't depend on what data holds when the
        // item ends.
        if (change) change(true);
    });
}

void ScreenExerciseNlpWriting::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    typingView->SetScrollToTop();
}

void ScreenExerciseNlpWriting::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    if (data.useSltV4Variant) StopSkipButtonTipRoutine();
    if (question->image)
        run.Keep(AwaitPicture(typingView->Picture(), TavroAnalytics::EventImageLoadingFailedNlpWriting));
}

// ---- Writing

void ScreenExerciseNlpWriting::OnWritingStarted() {
    Progress(progressAfterReadDescription);
    Log(studyItemEvents.EventViewDismissed("IntroView"));
    timings.timeSinceStartExerciseUntilStartWriting = studyItemEvents.GetTimeStamp();
}

void ScreenExerciseNlpWriting::OnWritingFinished(const std::string& text) {
    // A second submit during a running attempt would send the text twice.
    if (submission.Running()) return;
    submission.Begin();
    Log(studyItemEvents.EventViewDismissed("TypingView"));
    timings.timeSinceStartWritingUntilSubmit = studyItemEvents.GetTimeStamp();
    // Sent before the questionnaire opens, so the grading can go on while the learner answers.
    NlpRequest(text);
    Progress(progressAfterSubmitAnswer);
    if (HasMiddleQuestionnaire()) ShowMiddleQuestionnaire();
    slide = run.Keep(Slide(typingView, resultsView, false));
}

Routine ScreenExerciseNlpWriting::Slide(Handle<ScreenSubViewBase> from, Handle<ScreenSubViewBase> to,
                                        bool back) {
    DisableExerciseInput();
    // Leaving isn't awaited, only the arrival of the other page, and input comes back after that.
    from->MoveOutOfView(!back);
    co_await to->MoveToView(back);
    EnableExerciseInput();
}

// ---- The grade

std::string ScreenExerciseNlpWriting::CleanText(std::string text) {
    // Only the four signs go, not what stands between them: "<b>Hi</b>" becomes "bHi/b". A text
    // that is blank afterwards, such as "<>", is replaced by a fixed sentence, so no blank text is
    // sent.
    std::erase_if(text, [](char c) { return std::string_view("<>{}").find(c) != std::string_view::npos; });
    return Unicode::IsBlank(text) ? "No valid characters." : text;
}

void ScreenExerciseNlpWriting::NlpRequest(const std::string& text) {
    // A retry comes through here too. With the old failure still set, ShowOutcome would show the
    // popup instead of the new grade.
    requestFailed = false;
    auto body = Make(Model::NlpWritingRequest{
        .data = Make(Model::NlpWritingRequestData{.text = CleanText(text), .analysers = question->analysers}),
        .metaData = Make(Model::NlpWritingRequestMetaData{
            .itemId = question->exerciseItemId,
            .itemMetaData = exerciseState->GetItemMetaData(data.item),
            .clientSystem = ClientInfo::GetSystemInfo(*platform, *buildSettings),
            .userLevelsInSkillBasedSlt = data.userLevels,
            .clientEvents = Make(timings)})});
    // The handlers are bound to the life of the submission, not of the item, because an attempt
    // can end earlier through a skip or a return to typing.
    requests->Create("nlp", client->Create().NlpApi().AnalyseTextWithHttpInfoAsync(body))
        .OnValue([](const Model::Ref<Model::NlpWritingResponse>& response) {
            // ProcessNlpWritingResponse dereferences the grade without a test of its own and
            // relies on this one.
            if (!response || !response->grammarAndSpelling) throw std::runtime_error("There is no grade");
            for (auto& match : response->grammarAndSpelling->matches)
                if (!match) throw std::runtime_error("There is an empty mistake");
        })
        .Subscribe(
            submission.life,
            [this](const Model::Ref<Model::NlpWritingResponse>& response) {
                ProcessNlpWritingResponse(response);
            },
            [this](const std::exception_ptr& error) {
                log.Error("The text wasn't graded: {problem}", error);
                // The failure is noted first and shown by ShowOutcome, since the questionnaire may
                // still be open.
                requestFailed = true;
                ShowOutcome();
            });
}

void ScreenExerciseNlpWriting::ProcessNlpWritingResponse(
    const Model::Ref<Model::NlpWritingResponse>& response) {
    auto& grade = *response->grammarAndSpelling;
    log.Information("The text has the score {score} and {count} mistakes", grade.score, grade.matches.size());
    resultScore = grade.score;
    // Has to come before the log entry, which dereferences the result code set here.
    CalculateCorrectness();
    Log(studyItemEvents.EventResult(*results->resultCode,
                                    "Score: " + Model::Decimal::From(resultScore).value_or(0).ToString()));
    resultsView->SetResults(response);
    // From here the grade stands, so neither skip nor the way back is offered. The callback that
    // OnQuestion added to the run allows the way back again.
    DisableSkip();
    if (data.changeBackInteractability) data.changeBackInteractability(false);
    ShowOutcome();
}

void ScreenExerciseNlpWriting::CalculateCorrectness() {
    // A score of exactly 0.7 is Correct, because 0.7f lies slightly below the double 0.7; 0.69 is
    // Incorrect.
    if (resultScore < 0)
        log.Error("The result score has not been set before correctness was tried to be calculated");
    else
        results->resultCode =
            resultScore >= leastScore ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect;
    finalCode = results->resultCode;
}

void ScreenExerciseNlpWriting::ShowOutcome() {
    // Nothing is lost by leaving here: the questionnaire's callback calls this again.
    if (questionnaireOpen) return;
    if (requestFailed) return ShowRequestErrorPopup();
    // With neither a failure nor a code the request is still under way, and its handlers will call
    // this later.
    if (finalCode) resultsView->AllowPlayScoreAnimation();
}

void ScreenExerciseNlpWriting::ShowRequestErrorPopup() {
    // Trying again reads the text from the typing page and stays within the same submission; the
    // other choice leads back to that page.
    retryPopup.ShowConnectionProblem(
        submission, [this] { NlpRequest(typingView->UserText()); }, [this] { ReturnToTypingView(); });
}

void ScreenExerciseNlpWriting::ReturnToTypingView() {
    // Without this the submission would still count as running, and OnWritingFinished would ignore
    // the next submit.
    submission.End();
    Progress(progressAfterReadDescription);
    slide = run.Keep(Slide(resultsView, typingView, true));
}

void ScreenExerciseNlpWriting::ContinueToNextExercise() {
    Progress(1);
    Finish();
}

float ScreenExerciseNlpWriting::CalculateScore() const {
    // A skipped item has no grade, which is no error. The result is all or nothing: a grade of 0.7
    // counts as 1, one of 0.69 as 0.
    if (!skipped && resultScore < 0)
        log.Error("The result score has not been set before score was tried to be calculated");
    return resultScore >= 0 && results->resultCode == SessionItemResultCode::Correct ? 1 : 0;
}

// ---- The questions that the starting-level test asks meanwhile

void ScreenExerciseNlpWriting::ShowMiddleQuestionnaire() {
    // Set before the callback is handed out, as the callback does nothing while this is false.
    questionnaireOpen = true;
    if (auto* field = node.stage.input.focus.Get().Get()) field->Deselect(); // the keyboard would cover it
    data.showMiddleQuestionnaire(run.Guard([this] { OnMiddleQuestionnaireCallbackReceived(); }));
}

void ScreenExerciseNlpWriting::OnMiddleQuestionnaireCallbackReceived() {
    // Takes the flag and clears it in one step, so a repeated callback has no effect.
    if (!std::exchange(questionnaireOpen, false)) return;
    // Skip leaves an open questionnaire alone and doesn't finish the item, so that happens here,
    // half a second later.
    if (skipped) return run.After(questionnaireToNextItem, [this] { FinishSkipped(); });
    ShowOutcome();
}

// ---- Skip

void ScreenExerciseNlpWriting::Skip() {
    // Already graded or skipped: the code decided then is put back.
    if (finalCode) {
        results->resultCode = finalCode; // the top bar has entered its own
        return;
    }
    // Keeps the code that the top bar has entered for this skip.
    finalCode = results->resultCode;
    skipped = true;
    // Ends the attempt, so that a late grade doesn't replace the skip.
    submission.End();
    // Drops a slide still under way, whose last step would enable the input that the next line
    // disables.
    slide = Routine();
    DisableExerciseInput();
    if (!HasMiddleQuestionnaire()) return FinishSkipped();
    if (!questionnaireOpen) ShowMiddleQuestionnaire();
}

void ScreenExerciseNlpWriting::FinishSkipped() {
    Progress(1);
    Finish(Endings::skipped);
}

// ---- The mode

static const char* FaultInWriting(const Model::IModeSessionItem& item) {
    // NlpRequest sends the analysers along with the text, so an item without them is refused
    // before its screen is prepared.
    return item.As<Model::SessionItemNlpWriting>()->analysers ? nullptr : "nothing to analyse its text";
}

ExerciseMode NlpWritingMode() {
    return {.type = Model::ExerciseModeType::NlpWriting,
            .makeScreen = MakeScreen<ScreenExerciseNlpWriting>,
            .faultIn = FaultInWriting};
}

} // namespace Tavro::UI
