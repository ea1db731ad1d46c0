/*
 * Runs a spoken role-play as one coroutine, Talk: a first line, then turns of recording,
 * transcription and reply until hasFinishedChatting is set. A finished recording fires an event
 * that wakes Talk; the other recorder callbacks only adjust what is around it. The conversation is
 * the shared state, and lines go into it before the bot's next answer is requested or the ending
 * is read. Bot replies and written lines all pass through Speak, which plays them and then either
 * offers hints or hands over to the chat end. SetData resets everything and starts Talk.
 */
#include "exercises/roleplay/RoleplayBotChatSubview.h"

#include "engine/draw/Group.h"
#include "exercises/roleplay/RoleplayBotChatEnd.h"
#include "exercises/roleplay/RoleplayBotHints.h"
#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"
#include "lesson/PlayAndWait.h"
#include "model/service/RoleplayBot.h"
#include "ui/UIExtensions.h"
#include "ui/controls/SpinningRing.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SessionItemMicResultCode;
using Model::SessionItemResultCode;

namespace {

// Seconds
constexpr float DelayBeforeShowingInterlocutorBubble = 2;
// Together with the delay above, the bot's text appears 4.25 s after the learner's turn at the
// earliest.
constexpr float MinimumChatBubbleProgressingShowTime = 2.25f;
constexpr float BubbleFadeDuration = 0.25f;
constexpr float StateChangeDuration = 0.5f;
constexpr float ErrorColourDuration = 0.3f;
constexpr float toReadWhatIsNotHeard = 2;
constexpr float untilStoredTranslation = 1;
constexpr float hintsAfterCancel = 1.5f;

constexpr float WordHintsHeightOffset = 24; // that the chat leaves to the hints
constexpr int mostUnheardToSkip = 2;

} // namespace

// ---- The look

void RoleplayBotChatSubview::Look(Build b) {
    chat = b.Inset({}).Add<ChatView>();
    recordingWidget = b.At(8, 668, 359, 96, Hold::Bottom).Add<RecordingWidget>();
    auto& ring = b.At(135.5f, 664, 104, 104, Hold::Bottom).Add<SpinningRing>();
    ring.node.rect.SetSize({104, 104}); // around the record button
    analyzingItems = ring.node.Add<Engine::Group>(0.f);
    hintsComponent = b.Inset({}).Add<RoleplayBotHints>();
    chatEnd = b.Inset({}).Add<RoleplayBotChatEnd>();
    interlocutorOverlay = b.Inset({}).Add<RoleplayBotInterlocutorOverlay>();
}

// ---- A new item

void RoleplayBotChatSubview::Clear() {
    for (auto* sequence : {&interlocutorSequence, &chatBubbleSequence, &analyzing})
        *sequence = Tween();
    chat->Clear();
    conversation = {};
    // Reply takes a null here as a failed request, so no answer from an earlier item may stay.
    reply = nullptr;
    recorder->Clear();
}

// The conversation is built from the new data, so Clear and the move come first. The parts below
// copy callbacks and handles out of data and need it filled as well.
void RoleplayBotChatSubview::SetData(Data next) {
    Clear();
    data = std::move(next);
    conversation = RoleplayConversation(data.item, data.itemMetaData, exerciseState->goalLevel);
    hasFinishedChatting = false;

    std::string picture = imageUrlResolver->UrlForImage(data.item->interlocutorImage);
    chat->SetData({.title = ScenarioText(data.item->title, exerciseState->userLevel),
                   .instruction = ScenarioText(data.item->userInstruction, exerciseState->userLevel),
                   .interlocutorImage = picture});
    interlocutorOverlay->SetData(picture);
    analyzingItems->node.SetActive(false);
    SetUpHints();
    SetUpEnd();
    SetUpRecorder();
    // The run's life may outlast this view, hence the handle that is checked before Stop.
    data.run->life.Add([self = Handle(*this)] {
        if (self) self->Stop();
    });
    // First come the questions about microphones, if there are any.
    recorder->AttemptConstantRecording(data.run->Guard([this] { Talk(); }));
}

void RoleplayBotChatSubview::SetUpHints() {
    hintsComponent->SetData(
        {.run = data.run,
         .onBarShowing = [this] { chat->LeaveRoom(WordHintsHeightOffset, BubbleFadeDuration); },
         .onBarHiding = [this] { chat->LeaveRoom(0, BubbleFadeDuration); },
         .hintLater = data.hintLater,
         .hideAndResetTooltips =
             [this] {
                 data.hideTooltips();
                 RestartTooltips();
             },
         .getHints = [this] { return GetHint(); }});
}

void RoleplayBotChatSubview::SetUpEnd() {
    chatEnd->SetData({.run = data.run,
                      .chat = chat,
                      .results = data.results,
                      .studyItemEvents = data.studyItemEvents,
                      .setProgress = data.setProgress,
                      .onClickInaccurateFeedback = data.onClickInaccurateFeedback,
                      .continueToNextExercise = data.continueToNextExercise});
}

void RoleplayBotChatSubview::SetUpRecorder() {
    auto& run = *data.run;
    // Starting a recording forbids listening to the bubbles. Cancelling, a recording that is too
    // short and a finished one each allow it again; a new way to end a recording has to do the
    // same.
    recorder->SetData({.owner = this,
                       .onAttemptRecording = run.Guard([this] { AttemptRecording(); }),
                       .onRecordingStart = run.Guard([this] { chat->AllowListening(false); }),
                       .onCancel = run.Guard([this] { Cancelled(); }),
                       .onTooShort = run.Guard([this] { TooShort(); }),
                       .onRecordingDone = run.Guard([this] {
                           // Listening is allowed again before the event fires, because the event
                           // lets Talk go on to Answer.
                           chat->AllowListening(true);
                           recorded.Fire({});
                       }),
                       .skip = run.Guard([this] {
                           if (!hasFinishedChatting) data.skip(); // else all was said while they were asked
                       }),
                       .returnToDashboardWhenNoMic = data.returnToDashboard,
                       .popupParent = data.popupParent});
    recordingWidget->node.SetActive(true);
    recordingWidget->SetData({recorder.Shared()});
    // Stays locked through the first line; AllowRecording opens it for each turn.
    recordingWidget->SetInteractable(false);
}

// ---- The conversation, from its first line to its last

Routine RoleplayBotChatSubview::Talk() {
    co_await Open();
    while (!hasFinishedChatting) {
        AllowRecording();
        // Nothing is awaited between AllowRecording and this line, so a recording can't finish
        // before Talk listens for it.
        co_await First<Done>(recorded, [](auto&) { return true; });
        co_await Answer();
    }
}

// Without a written opening line the bot is asked for one, with the conversation still empty. A
// written line needs no request, but its bubble shows progress for 2.25 s all the same.
Routine RoleplayBotChatSubview::Open() {
    if (!HasText(data.item->openingLine)) {
        co_await Reply();
        co_return;
    }
    BubbleHandle bubble = AddChatBubble(false, false);
    co_await Seconds(MinimumChatBubbleProgressingShowTime);
    Line line = Written(*data.item->openingLine, "Default", bubble->Index());
    co_await Speak(bubble, line);
}

void RoleplayBotChatSubview::AllowRecording() {
    eventStartTime = data.studyItemEvents->GetTimeStamp();
    recordingWidget->SetInteractable(true);
    chat->SetScrollable(true);
    RestartTooltips();
}

Routine RoleplayBotChatSubview::Answer() {
    recordingWidget->SetInteractable(false);
    hintsComponent->FadeOutWords();
    ShowProcessing(true);
    BubbleHandle bubble = AddChatBubble(true, true);
    bubble->SetAudio(sessionItemAudioController->HandleFromClip(recorder->AudioClip()));
    auto heard = co_await bot.Transcribe(conversation, recorder->AudioClip());
    ShowProcessing(false);
    // An empty string counts as heard: the bubble shows a failure, yet the bot still replies. Only
    // a stream that ended without a value leads to AskAgain, where a written line replaces the
    // reply.
    if (heard) {
        ShowAnswer(*bubble, *heard);
        co_await Reply();
    } else {
        ShowLostAnswer(*bubble);
        co_await AskAgain();
    }
}

void RoleplayBotChatSubview::ShowAnswer(ChatBubble& bubble, const std::string& heard) {
    // Comes first because the count of unheard answers and the progress below are read from the
    // conversation.
    conversation.AddAnswer(heard);
    if (heard.empty()) {
        tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::not_recognised_transcription);
        // Skipping is offered while the count is 1 or 2 and withdrawn at 3.
        data.toggleSkip(conversation.UnheardInARow() <= mostUnheardToSkip);
        LogMic(SessionItemMicResultCode::NotRecognized, "NotRecognized", bubble.Index());
        ShowFailure(bubble, Tr("Unclear recording"));
        return;
    }
    data.toggleSkip(false);
    LogMic(SessionItemMicResultCode::Correct, heard, bubble.Index());
    bubble.SetText(heard);
    chatBubbleSequence = Play(bubble.AnimateFromDotsToText(StateChangeDuration));
    data.setProgress(conversation.Progress());
}

void RoleplayBotChatSubview::ShowLostAnswer(ChatBubble& bubble) {
    // Added before AskAgain runs, since NextAfterError chooses the next line from the
    // conversation.
    conversation.AddLostAnswer();
    data.toggleSkip(true);
    LogMic(SessionItemMicResultCode::Misrecognized, "TranscriptNotAvailable", bubble.Index());
    ShowFailure(bubble, Tr("Transcript not available"));
}

void RoleplayBotChatSubview::ShowFailure(ChatBubble& bubble, const char* text) {
    bubble.SetText(localizationContext->GetString(text));
    chatBubbleSequence = Play(bubble.AnimateFromDotsToText(StateChangeDuration));
    // Runs beside the change from dots to text: the colour is done after 0.3 s, the text after 0.5
    // s.
    Play(bubble.AnimateToErrorType(ErrorColourDuration));
}

/// The bot thinks for a moment even when its answer is there at once.
Routine RoleplayBotChatSubview::Reply() {
    // The request runs during the two waits and is awaited after them. An answer that takes 3 s is
    // therefore shown at 4.25 s, one that takes 6 s at 6 s.
    Routine asked = AskBot();
    co_await Seconds(DelayBeforeShowingInterlocutorBubble);
    BubbleHandle bubble = AddChatBubble(false, true);
    co_await Seconds(MinimumChatBubbleProgressingShowTime);
    co_await asked;
    if (!reply) {
        co_await GoOnAfterError(bubble);
        co_return;
    }
    Line line{.text = reply->interlocutorLineText.OrEmpty(), .isLast = reply->endOfConversation};
    Log(data.studyItemEvents->EventInterlocutorLine("Default", line.text, bubble->Index()));
    // The line must be in the conversation before JudgeTalk, which reads the ending from it and
    // sends it off for feedback.
    conversation.AddReply(line.text);
    if (line.isLast) JudgeTalk();
    auto clip = co_await VoiceOfReply();
    line.voice = sessionItemAudioController->HandleFromClip(*clip);
    co_await Speak(bubble, line);
}

// The answer is kept in a member, where Reply and VoiceOfReply read it. It is cleared first, so a
// stream that ends empty leaves null behind.
Routine RoleplayBotChatSubview::AskBot() {
    reply = nullptr;
    auto answer = co_await bot.Reply(conversation);
    if (answer) reply = *answer;
}

/// The feedback is written while the last line is still spoken.
void RoleplayBotChatSubview::JudgeTalk() {
    bool completed = conversation.HowItEnds() == RoleplayConversation::End::Completed;
    Judge(completed ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect);
    // Feedback is requested for a completed talk alone, which is also the one end that gets a
    // feedback panel.
    if (completed) chatEnd->AwaitFeedback(bot.Feedback(conversation));
}

/// Silence when there is none.
Stream<ClipRef> RoleplayBotChatSubview::VoiceOfReply() {
    return Stream<ClipRef>([this](Lifetime& life, const Stream<ClipRef>::Tell& tell) {
        audioUtility->GetAudioClipFromString(
            life, reply->interlocutorLineAudio.OrEmpty(),
            [tell](ClipRef clip) {
                tell({clip, nullptr});
            },
            [this](const std::exception_ptr&) {
                tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::interlocutor_audio_not_available);
            });
    });
}

/// Nobody could write down what the learner said.
Routine RoleplayBotChatSubview::AskAgain() {
    // The same pauses as in Reply, so a written line arrives at the pace of a real answer.
    co_await Seconds(DelayBeforeShowingInterlocutorBubble);
    BubbleHandle bubble = AddChatBubble(false, true);
    co_await Seconds(MinimumChatBubbleProgressingShowTime);
    co_await GoOnAfterError(bubble);
}

// Speaks the written line that the conversation picks after an error. When it gives up, that line
// is the last: Judge stops the loop in Talk, and isLast makes Speak end the talk.
Routine RoleplayBotChatSubview::GoOnAfterError(BubbleHandle bubble) {
    auto next = conversation.NextAfterError();
    Line line = Written(*next.line, next.givesUp ? "GiveUpLine" : "ErrorLine", bubble->Index());
    if (next.givesUp) {
        line.isLast = true;
        data.toggleSkip(false);
        Judge(SessionItemResultCode::Incorrect);
    }
    co_await Speak(bubble, line);
}

RoleplayBotChatSubview::Line RoleplayBotChatSubview::Written(const Model::TranslatableTextWithAudio& line,
                                                             const char* contentType, int index) {
    Log(data.studyItemEvents->EventInterlocutorLine(contentType, line.text.OrEmpty(), index));
    // Adds the line itself, so callers must not add it again. They create the bubble beforehand,
    // as its index is taken from the size the conversation has without this line.
    conversation.AddWrittenLine(line);
    return {.text = line.text.OrEmpty(), .voice = sessionItemAudioController->Preload(line.audio)};
}

// Text and voice are set before the overlay appears, because the overlay takes its text from the
// bubble. The routine waits for the overlay, the voice and the way back in turn, so the learner's
// next turn can't begin while the line is still shown large.
Routine RoleplayBotChatSubview::Speak(BubbleHandle bubble, Line line) {
    bubble->SetText(line.text);
    bubble->SetAudio(line.voice);
    co_await ShowOverlay(*bubble);
    interlocutorOverlay->Follow(*line.voice);
    auto heard = co_await PlayAndWait(*data.run, line.voice);
    // Without sound the line would vanish at once, so it stays for 2 s to be read.
    if (heard == Heard::Nothing) co_await Seconds(toReadWhatIsNotHeard);
    if (line.isLast)
        EndTalk();
    else
        hintsComponent->ShowButtonAndResetShownState(0);
    co_await HideOverlay(*bubble);
}

Tween RoleplayBotChatSubview::ShowOverlay(ChatBubble& bubble) {
    Sequence way = interlocutorOverlay->Show(bubble.Text(), bubble.node, chat->InterlocutorPicture(),
                                             StateChangeDuration);
    way.Join(chat->Leave(bubble, StateChangeDuration));
    // The same tween is kept in a member, which Clear resets, and returned, so that Speak can wait
    // for its end.
    interlocutorSequence = Play(way);
    return way;
}

Tween RoleplayBotChatSubview::HideOverlay(ChatBubble& bubble) {
    bubble.DisplayText();
    bubble.DisplayButtons(true);
    Sequence way = chat->Return(bubble, StateChangeDuration);
    way.Join(interlocutorOverlay->Hide(bubble.node, chat->InterlocutorPicture(), StateChangeDuration));
    interlocutorSequence = Play(way);
    return way;
}

void RoleplayBotChatSubview::EndTalk() {
    recorder->RemoveMicChangeCallback(); // nobody needs one any more
    data.toggleSkip(false);
    data.hideTooltips();
    recordingWidget->node.SetActive(false);
    chatEnd->Begin(conversation.HowItEnds());
}

void RoleplayBotChatSubview::Judge(SessionItemResultCode code) {
    // From here on Talk takes no further turn, tooltips stay away and a skip from the recorder is
    // ignored, though the last line is yet to be spoken.
    hasFinishedChatting = true;
    data.results->resultCode = code;
    Log(data.studyItemEvents->EventResult(code));
}

/// The item is over, maybe in the middle of a word.
void RoleplayBotChatSubview::Stop() {
    // Comes first, so that no waiting step of the talk goes on and turns on again what is switched
    // off below.
    StopRoutines();
    recorder->RemoveMicChangeCallback();
    recorder->StopRecording();
    recordingWidget->SetInteractable(false);
    hintsComponent->FadeOutWords();
    ShowProcessing(false);
    sessionItemAudioController->FadeOutAudio();
}

// ---- The learner speaks

void RoleplayBotChatSubview::AttemptRecording() {
    // The sound of a bubble would otherwise run on into the recording.
    sessionItemAudioController->StopAudio();
    data.hideTooltips();
    hintsComponent->FadeOutButton();
    if (microphoneRequest->GetMicrophoneAccess() == MicrophoneRequest::MicrophoneAccess::NoAccess)
        data.toggleSkip(true); // the popup that follows has no way on
}

void RoleplayBotChatSubview::Cancelled() {
    chat->AllowListening(true);
    RestartTooltips();
    Log(data.studyItemEvents->EventMicCancelled());
    hintsComponent->ShowButtonIfNotUsed(hintsAfterCancel);
}

void RoleplayBotChatSubview::TooShort() {
    // Listening and the hint button come back even without permission to record; the event and the
    // tooltip are only for a press that was really too short.
    chat->AllowListening(true);
    hintsComponent->ShowButtonIfNotUsed(0);
    if (!microphoneRequest->IsPermittedToRecord()) return; // nothing was recorded; a popup tells why
    RestartTooltips();
    Log(data.studyItemEvents->EventMicRecordingTooShort());
    ShowTooltip(Tr("Press and hold the recording button"), false);
}

void RoleplayBotChatSubview::LogMic(SessionItemMicResultCode code, const std::string& answer, int index) {
    // The start time is from AllowRecording, so the event covers the learner's whole turn,
    // including time to think and cancelled attempts.
    Log(data.studyItemEvents->EventMic(code, "", eventStartTime, index, recorder->WasLastRecordingTooLong(),
                                       answer));
}

void RoleplayBotChatSubview::ShowProcessing(bool shown) {
    // The ring has to be active before it can fade in, and is switched off only when it has faded
    // out completely.
    if (shown) analyzingItems->node.SetActive(true);
    auto fade = DOFade(*analyzingItems, shown ? 1 : 0, BubbleFadeDuration);
    if (!shown) fade.OnComplete([this] { analyzingItems->node.SetActive(false); });
    Change(analyzing, fade);
}

// ---- The learner listens, or wants help

void RoleplayBotChatSubview::Listen(ListeningType type, int index) {
    chatEnd->StopListenToAll();
    RestartTooltips();
    Log(data.studyItemEvents->EventListened(type, ListeningTrigger::PrimaryButton, false, index));
}

Stream<std::string> RoleplayBotChatSubview::GetTranslation(ChatBubble& bubble) {
    data.hintLater({});       // who reads needs none
    chat->ShowBubble(bubble); // the translation unfolds at its lower end
    Log(data.studyItemEvents->EventButtonInteraction("Translation", bubble.Index()));
    auto& known = conversation.TranslationOf(size_t(bubble.Index()));
    // Written lines can bring their translation along. It is held back for 1 s and costs no
    // request; other lines are translated by the bot.
    if (!known.empty()) return Stream<std::string>::Of(known).Delay(*scheduler, untilStoredTranslation);
    return bot.Translate(conversation, bubble.Text()).OnValue([this](auto&) { RestartTooltips(); });
}

Stream<Model::List<Model::Text>> RoleplayBotChatSubview::GetHint() {
    // There is a bubble by now, since hints are first offered after a line has been spoken.
    Log(data.studyItemEvents->EventButtonInteraction("Hint", chat->Bubbles().back()->Index()));
    return bot.Hints(conversation);
}

// ---- Hints

/// Whatever asks for them, there are none for who speaks.
void RoleplayBotChatSubview::RestartTooltips() {
    if (hasFinishedChatting || !recordingWidget->HasBeenSetInteractable() || recorder->IsRecording()) return;
    // The size is tested first, so the tracker is asked, and may mark the tutorial as shown, only
    // while there is no more than one line.
    if (conversation.Size() <= 1 &&
        tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::RoleplayBotInitialRecordTutorial))
        ShowTooltip(Tr("Respond in English"), true);
    data.startSkipTutorialRoutine();
    hintsComponent->StartDelayedTooltipIfNeeded();
}

void RoleplayBotChatSubview::ShowTooltip(const char* text, bool showPrimaryClickIndicator) {
    tutorialController->ShowTooltipTop({.text = localizationContext->GetString(text),
                                        .target = recordingWidget->node,
                                        .offset = {0, 15},
                                        .showPrimaryClickIndicator = showPrimaryClickIndicator,
                                        .setTargetAsParent = true});
}

// ---- The list

ChatBubble& RoleplayBotChatSubview::AddChatBubble(bool isUser, bool shouldFadeIn) {
    // The bubble is made before its line is added, so the size is the place that line will take: 0
    // for the first, 1 for the next. GetTranslation looks lines up by this number, so the order
    // matters.
    int index = int(conversation.Size());
    return chat->AddBubble(
        {.index = index,
         .isUser = isUser,
         .getTranslation = [this](ChatBubble& wanted) { return GetTranslation(wanted); },
         .onListenButtonClicked = [this, index] { Listen(ListeningType::ListenedOther, index); },
         .onPlayButtonClicked = [this, index] { Listen(ListeningType::ListenedOwnRecording, index); }},
        shouldFadeIn);
}

} // namespace Tavro::UI
