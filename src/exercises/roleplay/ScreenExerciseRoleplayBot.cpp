/*
 * Leads a talk with a bot through three subviews laid over the whole screen: introduction, chat
 * and feedback form. A new question sets the screen back to the introduction; from there Switch
 * moves one view out and another in. The subviews don't know the screen: they call back through
 * the lambdas they get with their data, and they share its `run`, results and events. The talk
 * ends through ContinueToNextExercise or Skip, and both call Finish.
 */
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr float betweenPreloads = 0.5f;

void ScreenExerciseRoleplayBot::Look(Build b) {
    introSubview = b.Inset({}).Add<RoleplayBotIntroSubview>();
    chatSubview = b.Inset({}).Add<RoleplayBotChatSubview>();
    feedbackSubview = b.Inset({}).Add<RoleplayBotFeedbackSubview>();
}

void ScreenExerciseRoleplayBot::OnQuestion() {
    introSubview->SetData({.run = &run,
                           .item = question,
                           .results = results,
                           .studyItemEvents = &studyItemEvents,
                           .onShowChat = [this] { OnShowChat(); },
                           .onReturnToDashboard = data.returnToDashboard});
    // The last question may have ended on the chat or the feedback form, so all three views are
    // set back here, without going through Switch.
    introSubview->SetPositionToMiddle();
    introSubview->Activate();
    chatSubview->Deactivate();
    feedbackSubview->Deactivate();
}

void ScreenExerciseRoleplayBot::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    // The introduction stands without the top bar; Switch brings it back when the chat comes in.
    ShowTopBar(false);
}

void ScreenExerciseRoleplayBot::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    if (data.useSltV4Variant) StopSkipButtonTipRoutine();
    run.Keep(PreloadExistingAudiosFromModel());
}

void ScreenExerciseRoleplayBot::OnAnimatedOut() {
    ScreenExercise::OnAnimatedOut();
    // The talk is cleared only when the screen is out of sight, so the learner doesn't see it
    // vanish.
    chatSubview->Clear();
}

void ScreenExerciseRoleplayBot::ShowTopBar(bool shown) const {
    // The callback is optional; without one the bar stays as it is.
    if (data.showTopBar) data.showTopBar(shown);
}

/// Little by little, for the learner may be listening to words meanwhile.
Routine ScreenExerciseRoleplayBot::PreloadExistingAudiosFromModel() {
    // A missing line is passed over, but the pause after it is waited for all the same.
    auto preload = [this](auto& line) {
        if (line) sessionItemAudioController->Preload(line->audio);
    };
    preload(question->openingLine);
    co_await Seconds(betweenPreloads);
    for (auto& line : question->errorCases) {
        preload(line);
        co_await Seconds(betweenPreloads);
    }
    // This pause adds to the last one of the loop. With two error cases the opening line is asked
    // for at 0 s, the cases at 0.5 and 1 s, and the give-up line at 2 s.
    co_await Seconds(betweenPreloads);
    preload(question->giveUpLine);
}

// ---- From view to view

void ScreenExerciseRoleplayBot::Switch(ScreenSubViewBase& from, ScreenSubViewBase& to, bool forward) {
    IgnoreDoubleTap(); // what leaves takes no second one
    // A line still playing belongs to the view that leaves and would otherwise sound on over the
    // next one.
    sessionItemAudioController->FadeOutAudio();
    // The two views get opposite flags, and going back turns both round.
    from.MoveOutOfView(forward);
    to.MoveToView(!forward);
    ShowTopBar(true);
}

void ScreenExerciseRoleplayBot::OnShowChat() {
    Log(studyItemEvents.EventViewDismissed("UsefulWords"));
    tavroAnalytics->TrackRoleplayBotIntroToConversation();
    Switch(*introSubview, *chatSubview, true);
    // The lambdas hold `this`, so the chat must not call them once the screen is gone. Progress
    // coming from the chat is passed on as Correct, whatever the result code says at that time.
    chatSubview->SetData(
        {.run = &run,
         .item = question,
         .itemMetaData = exerciseState->GetItemMetaData(data.item),
         .results = results,
         .studyItemEvents = &studyItemEvents,
         .popupParent = data.popupParent,
         .skip = [this] { Skip(); },
         .returnToDashboard = data.returnToDashboard,
         .onClickInaccurateFeedback = [this] { OnClickInaccurateFeedback(); },
         .continueToNextExercise = [this] { ContinueToNextExercise(); },
         .hintLater = [this](Routine hint) { HintLater(std::move(hint)); },
         .hideTooltips = [this] { HideTooltips(); },
         .startSkipTutorialRoutine = [this] { StartSkipButtonTipRoutine(); },
         .setProgress = [this](float done) { Progress(done, SessionItemResultCode::Correct); },
         .toggleSkip = [this](bool shown) { ChangeSkipVisibility(shown); }});
}

void ScreenExerciseRoleplayBot::OnClickInaccurateFeedback() {
    feedbackSubview->SetData(
        {.title = localizationContext->GetString("We have taken note of it"),
         .description = localizationContext->GetString("Would you like to tell us what went wrong?"),
         .onGiveFeedbackComplete = [this] { BackToChat(); }});
    Switch(*chatSubview, *feedbackSubview, true);
}

void ScreenExerciseRoleplayBot::BackToChat() {
    // Only the views change places. The chat's data isn't set again, so the talk isn't started
    // anew from here.
    Switch(*feedbackSubview, *chatSubview, false);
}

// ---- The end

void ScreenExerciseRoleplayBot::ContinueToNextExercise() {
    Progress(1);
    Finish();
}

void ScreenExerciseRoleplayBot::Skip() {
    results->resultCode = SessionItemResultCode::Incorrect; // the top bar may have entered its own
    ChangeSkipVisibility(false);
    HideTooltips();
    // Progress stays where it was, unlike in ContinueToNextExercise, and the ending tells a
    // skipped talk from one held to its end.
    Finish(Endings::talkSkipped);
}

// ---- The mode

static const char* FaultInRoleplay(const Model::IModeSessionItem& item) {
    // The give-up line is the one thing asked for here. The preloading copes with a missing
    // opening line or error case.
    return HasText(item.As<Model::SessionItemRoleplayBot>()->giveUpLine)
               ? nullptr
               : "nothing to say when all else fails";
}

ExerciseMode RoleplayBotMode() {
    return {.type = Model::ExerciseModeType::RoleplayBot,
            .makeScreen = MakeScreen<ScreenExerciseRoleplayBot>,
            .faultIn = FaultInRoleplay};
}

} // namespace Tavro::UI
