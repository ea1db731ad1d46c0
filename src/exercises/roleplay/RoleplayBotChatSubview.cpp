#include "exercises/roleplay/RoleplayBotChatSubview.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "exercises/roleplay/RoleplayBotHints.h"
#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"
#include "exercises/roleplay/RoleplayBotResultCompletePanel.h"
#include "exercises/roleplay/RoleplayBotResultFeedbackPanel.h"
#include "lesson/PlayAndWait.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/SpinningRing.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SessionItemMicResultCode;
using Model::SessionItemResultCode;
using End = RoleplayConversation::End;

namespace {

// Seconds
constexpr float DelayBeforeShowingInterlocutorBubble = 2;
constexpr float MinimumChatBubbleProgressingShowTime = 2.25f;
constexpr float BubbleFadeDuration = 0.25f;
constexpr float StateChangeDuration = 0.5f;
constexpr float ErrorColourDuration = 0.3f;
constexpr float toReadWhatIsNotHeard = 2;
constexpr float untilStoredTranslation = 1;
constexpr float untilCompletePanel = 1;
constexpr float untilFeedbackPanel = 2.2f;
constexpr float panelFade = 1;
constexpr float ContinueButtonRevealDelay = 2;
constexpr float hintsAfterCancel = 1.5f;

// Units of what the chat leaves to others
constexpr float WordHintsHeightOffset = 24;
constexpr float roomForButtons = 16;

} // namespace

// ---- The look

void RoleplayBotChatSubview::Look(Build b) {
    chat = b.Inset({}).Add<ChatView>();
    recordingWidget = b.At(8, 668, 359, 96, Hold::Bottom).Add<RecordingWidget>();
    Build processing = b.At(135.5f, 664, 104, 104, Hold::Bottom).Box();
    analyzingItems = processing.Target().Add<Engine::Group>(0.f);
    processing.Add<SpinningRing>();
    hintsComponent = b.Inset({}).Add<RoleplayBotHints>();

    Build gradient = b.At(0, 594, 375, 20, Hold::Bottom).Box();
    gradient.Fill({.gradient = Gradient{Colours::white.WithAlpha(0), Colours::white}}).solid = false;
    bottomGradient = gradient.Target().Add<Engine::Group>();
    listenToTheConversationButton = b.At(32, 636, 311, 52, Hold::Bottom).Add<ButtonText>(ButtonType::Outline);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    interlocutorOverlay = b.Inset({}).Add<RoleplayBotInterlocutorOverlay>();
}

// ---- A new item

void RoleplayBotChatSubview::Clear() {
    chat->Clear();
    feedbackPanel = {};
    feedback.reset();
    reply = nullptr;
    conversation = {};
    recorder->Clear();
    data = {};
}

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
    SetUpHints();
    SetUpRecorder();

    for (auto* button : {&listenToTheConversationButton, &continueButton})
        (*button)->node.SetActive(false);
    bottomGradient->node.SetActive(false);
    listenToTheConversationButton->SetData(
        {.text = localizationContext->GetString("Listen to the conversation"),
         .onPointerClicked = [this] { OnListenToConversationClicked(); }});
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = data.continueToNextExercise});
    data.run->Keep(Talk());
}

void RoleplayBotChatSubview::SetUpHints() {
    hintsComponent->SetData({.run = data.run,
                             .onBarShowing =
                                 [this] {
                                     chat->LeaveRoom(WordHintsHeightOffset, BubbleFadeDuration);
                                     chat->ScrollToEnd(BubbleFadeDuration);
                                 },
                             .onBarHiding = [this] { chat->LeaveRoom(0, BubbleFadeDuration); },
                             .hideAndResetTooltips =
                                 [this] {
                                     StopTooltips(true);
                                     RestartTooltips();
                                 },
                             .getHints = [this] { return GetHint(); }});
}

// ---- The conversation, from its first line to its last

Routine RoleplayBotChatSubview::Talk() {
    co_await data.run->Keep(Open());
    while (!hasFinishedChatting) {
        AllowRecording();
        co_await First<Done>(recorded, [](auto&) { return true; });
        co_await data.run->Keep(Answer());
    }
    co_await data.run->Keep(RevealResultsPanels());
}

Routine RoleplayBotChatSubview::Open() {
    auto& opening = data.item->openingLine;
    if (!opening || opening->text.OrEmpty().empty()) {
        co_await data.run->Keep(Reply());
        co_return;
    }
    BubbleHandle bubble = AddChatBubble(false, false);
    co_await Seconds(MinimumChatBubbleProgressingShowTime);
    co_await data.run->Keep(SayWritten(bubble, data.item->openingLine, "Default", false));
}

void RoleplayBotChatSubview::AllowRecording() {
    eventStartTime = data.studyItemEvents->GetTimeStamp();
    recordingWidget->SetInteractable(true);
    chat->SetScrollable(true);
    RestartTooltips();
}

Routine RoleplayBotChatSubview::Answer() {
    hintsComponent->FadeOutWords();
    ShowProcessing(true);
    BubbleHandle bubble = AddChatBubble(true, true);
    bubble->SetAudio(sessionItemAudioController->HandleFromClip(recorder->AudioClip()));
    Model::Text heard;
    try {
        auto answer = co_await speechUpload->Transcribe(LastAnswer());
        if (answer && *answer) heard = (*answer)->transcription;
        log.Information("Uploaded a recording; {length} bytes were heard", heard.OrEmpty().size());
    } catch (...) {
        log.Error("A recording wasn't written down: {problem}", std::current_exception());
    }
    ShowProcessing(false);
    if (heard) {
        ShowAnswer(bubble, *heard);
        co_await data.run->Keep(Reply());
    } else {
        co_await data.run->Keep(ReportLostAnswer(bubble));
    }
}

void RoleplayBotChatSubview::ShowAnswer(BubbleHandle bubble, const std::string& heard) {
    conversation.AddAnswer(heard);
    bool understood = !heard.empty();
    if (!understood) tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::not_recognised_transcription);
    data.toggleSkip(!understood && conversation.UnheardInARow() < 3);
    Log(data.studyItemEvents->EventMic(
        understood ? SessionItemMicResultCode::Correct : SessionItemMicResultCode::NotRecognized, "",
        eventStartTime, bubble->Index(), recorder->WasLastRecordingTooLong(),
        understood ? heard : "NotRecognized"));
    bubble->SetText(understood ? heard : localizationContext->GetString("Unclear recording"));
    chatBubbleSequence = Play(bubble->AnimateFromDotsToText(StateChangeDuration));
    if (understood)
        data.setProgress(conversation.Progress());
    else
        Play(bubble->AnimateToErrorType(ErrorColourDuration));
}

Routine RoleplayBotChatSubview::ReportLostAnswer(BubbleHandle bubble) {
    conversation.AddLostAnswer();
    tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::transcript_not_available);
    data.toggleSkip(true);
    Log(data.studyItemEvents->EventMic(SessionItemMicResultCode::Misrecognized, "", eventStartTime,
                                       bubble->Index(), recorder->WasLastRecordingTooLong(),
                                       "TranscriptNotAvailable"));
    bubble->SetText(localizationContext->GetString("Transcript not available"));
    chatBubbleSequence = Play(bubble->AnimateFromDotsToText(StateChangeDuration));
    Play(bubble->AnimateToErrorType(ErrorColourDuration));

    co_await Seconds(DelayBeforeShowingInterlocutorBubble);
    BubbleHandle answer = AddChatBubble(false, true);
    co_await Seconds(MinimumChatBubbleProgressingShowTime);
    co_await data.run->Keep(GoOnAfterError(answer));
}

Routine RoleplayBotChatSubview::Reply() {
    Routine asked = data.run->Keep(AskBot());
    co_await Seconds(DelayBeforeShowingInterlocutorBubble);
    BubbleHandle bubble = AddChatBubble(false, true);
    co_await Seconds(MinimumChatBubbleProgressingShowTime);
    co_await asked;
    if (!reply) {
        co_await data.run->Keep(GoOnAfterError(bubble));
        co_return;
    }
    std::string text = reply->interlocutorLineText.OrEmpty();
    bool isLast = reply->endOfConversation;
    Log(data.studyItemEvents->EventInterlocutorLine("Default", text, bubble->Index()));
    conversation.AddReply(text);
    if (isLast) {
        bool completed = conversation.HowItEnds() == End::Completed;
        Judge(completed ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect);
        if (completed) GetFeedback();
    }
    auto clip = co_await VoiceOf(*reply);
    Line line{text, sessionItemAudioController->HandleFromClip(*clip), isLast};
    co_await data.run->Keep(Speak(bubble, line));
}

SpeechUpload::Recording RoleplayBotChatSubview::LastAnswer() const {
    return {.clip = recorder->AudioClip(),
            .item = conversation.ItemData(),
            .context = data.itemMetaData,
            .recognition = conversation.TranscriptionInput()};
}

/// Leaves no reply when it fails.
Routine RoleplayBotChatSubview::AskBot() {
    reply = nullptr;
    try {
        auto call = client->Create().RoleplayBotApi().RpbInterlocutorLineWithHttpInfoAsync(
            conversation.InterlocutorLineRequest());
        auto answer = co_await requests->CreateRoleplayBotRequest("rpb-interlocutorLine", std::move(call),
                                                                  RequestKind::BotInterlocutorLine);
        if (answer) reply = *answer;
        if (reply)
            log.Information("interlocutorLine of {length} bytes",
                            reply->interlocutorLineText.OrEmpty().size());
    } catch (...) {
        log.Error("The bot doesn't answer: {problem}", std::current_exception());
    }
    if (!reply) tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::interlocutor_not_available);
}

Stream<ClipRef> RoleplayBotChatSubview::VoiceOf(const Model::RpbInterlocutorLineResponse& line) {
    return Stream<ClipRef>([this, sound = line.interlocutorLineAudio.OrEmpty()](Lifetime& life, auto tell) {
        audioUtility->GetAudioClipFromString(
            life, sound,
            [tell](ClipRef clip) {
                tell({clip, nullptr});
            },
            [this](const std::exception_ptr& error) {
                tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::interlocutor_audio_not_available);
                log.Error("A line of the bot can't be heard: {problem}", error);
            });
    });
}

Routine RoleplayBotChatSubview::GoOnAfterError(BubbleHandle bubble) {
    auto next = conversation.NextAfterError();
    if (next.givesUp) data.toggleSkip(false);
    Routine saying = data.run->Keep(
        SayWritten(bubble, next.line, next.givesUp ? "GiveUpLine" : "ErrorLine", next.givesUp));
    if (next.givesUp) Judge(SessionItemResultCode::Incorrect);
    co_await saying;
}

Routine RoleplayBotChatSubview::SayWritten(BubbleHandle bubble,
                                           Model::Ref<Model::TranslatableTextWithAudio> line,
                                           const char* contentType, bool isLast) {
    Log(data.studyItemEvents->EventInterlocutorLine(contentType, line->text.OrEmpty(), bubble->Index()));
    conversation.AddWrittenLine(*line);
    Line said{line->text.OrEmpty(), sessionItemAudioController->Preload(line->audio), isLast};
    co_await data.run->Keep(Speak(bubble, said));
}

Routine RoleplayBotChatSubview::Speak(BubbleHandle bubble, Line line) {
    bubble->SetText(line.text);
    bubble->SetAudio(line.voice);
    co_await ShowOverlay(*bubble);
    interlocutorOverlay->Follow(*line.voice);
    auto heard = co_await PlayAndWait(*data.run, line.voice);
    if (heard == Heard::Nothing) co_await Seconds(toReadWhatIsNotHeard);
    if (line.isLast) {
        LeaveTalk();
        HideOverlay(*bubble);
        co_return;
    }
    hintsComponent->ShowButtonAndResetShownState(0);
    co_await HideOverlay(*bubble);
}

Tween RoleplayBotChatSubview::ShowOverlay(ChatBubble& bubble) {
    Sequence way = interlocutorOverlay->Show(bubble.Text(), bubble.node, chat->InterlocutorPicture(),
                                             StateChangeDuration);
    way.Join(chat->Leave(bubble, StateChangeDuration));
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

// ---- Its end

void RoleplayBotChatSubview::Judge(SessionItemResultCode code) {
    data.results->resultCode = code;
    Log(data.studyItemEvents->EventResult(code));
}

void RoleplayBotChatSubview::GetFeedback() {
    auto call =
        client->Create().RoleplayBotApi().RpbFeedbackWithHttpInfoAsync(conversation.FeedbackRequest());
    requests->CreateRoleplayBotRequest("rpb-feedback", std::move(call), RequestKind::BotFeedback)
        .Subscribe(
            data.run->life,
            [this](const Model::Ref<Model::RpbFeedbackResponse>& response) {
                feedback = response ? response->feedback.OrEmpty() : "";
                log.Information("feedback of {length} bytes", feedback->size());
                ShowFeedbackIfReady();
            },
            [this](const std::exception_ptr& error) {
                tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::feedback_not_available);
                log.Error("There is no feedback: {problem}", error);
                feedback = "";
                ShowFeedbackIfReady();
            });
}

/// The learner has nothing more to say: there are buttons to listen and to go on.
void RoleplayBotChatSubview::LeaveTalk() {
    data.toggleSkip(false);
    hasFinishedChatting = true;
    StopTooltips(true);
    recordingWidget->SetInteractable(false);
    recordingWidget->node.SetActive(false);
    listenToTheConversationButton->node.SetActive(true);
    continueButton->node.SetActive(true);
    continueButton->SetInteractable(false);
    bottomGradient->node.SetActive(true);
    for (auto& bubble : chat->Bubbles())
        bubble->DisplayButtons(true);
    chat->LeaveRoom(roomForButtons, 0);
}

Routine RoleplayBotChatSubview::RevealResultsPanels() {
    Log(data.studyItemEvents->EventViewDismissed("ChatView"));
    co_await Seconds(untilCompletePanel);

    End end = conversation.HowItEnds();
    auto& completePanel = chat->AddPanel<RoleplayBotResultCompletePanel>();
    completePanel.SetData(TextsFor(end));
    chat->ShowPanel(completePanel, panelFade);
    data.setProgress(1);
    if (end == End::Completed) {
        co_await Seconds(untilFeedbackPanel);
        feedbackPanel = chat->AddPanel<RoleplayBotResultFeedbackPanel>();
        feedbackPanel->SetData(
            {.scrollRect = chat->Scroll(),
             .onClickFeedback =
                 [this] {
                     Log(data.studyItemEvents->EventButtonInteraction("Feedback"));
                     tavroAnalytics->TrackRoleplayBotFeedBack();
                 },
             .onClickInaccurateFeedback =
                 [this] {
                     Log(data.studyItemEvents->EventButtonInteraction("ReportInaccurateFeedback"));
                     tavroAnalytics->TrackRoleplayBotMisjudged();
                     StopListenToAll();
                     data.onClickInaccurateFeedback();
                 }});
        chat->ShowPanel(*feedbackPanel, panelFade);
        ShowFeedbackIfReady();
    } else {
        tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::forced_end_of_conversation);
    }
    co_await Seconds(panelFade);
    chat->SetScrollable(true);
    co_await Seconds(ContinueButtonRevealDelay);
    continueButton->SetInteractable(true);
}

/// Without texts, the panel has its own.
std::optional<RoleplayBotResultCompletePanel::Data> RoleplayBotChatSubview::TextsFor(End end) const {
    auto say = [this](const char* title, const char* description) {
        return RoleplayBotResultCompletePanel::Data{localizationContext->GetString(title),
                                                    localizationContext->GetString(description)};
    };
    switch (end) {
    case End::Unheard: return say(Tr("Keep going!"), Tr("Keep on practicing, next time will be easier!"));
    case End::GivenUp: return say(Tr("Good effort!"), Tr("You did well. Sorry for the technical issues."));
    default: return {};
    }
}

void RoleplayBotChatSubview::ShowFeedbackIfReady() {
    if (!feedbackPanel || !feedback || playAllAudio.IsPlaying()) return;
    feedbackPanel->SetFeedbackReceived(*std::exchange(feedback, {}));
}

// ---- The learner speaks

void RoleplayBotChatSubview::SetUpRecorder() {
    auto& run = *data.run;
    recorder->SetData({
        .owner = this,
        .onAttemptRecording = run.Guard([this] {
            sessionItemAudioController->StopAudio();
            StopTooltips(true);
            hintsComponent->FadeOutButton();
        }),
        .onCancel = run.Guard([this] {
            RestartTooltips();
            Log(data.studyItemEvents->EventMicCancelled());
            hintsComponent->ShowButtonIfNotUsed(hintsAfterCancel);
        }),
        .onTooShort = run.Guard([this] { TooShort(); }),
        .onRecordingDone = run.Guard([this] {
            recordingWidget->SetInteractable(false);
            recorded.Fire({});
        }),
        .skip = run.Guard(data.skip),
        .returnToDashboardWhenNoMic = data.returnToDashboard,
        .popupParent = data.popupParent,
    });
    recordingWidget->node.SetActive(true);
    recordingWidget->SetData({recorder.Shared()});
    recordingWidget->SetInteractable(false);
    run.life.Add([recorder = recorder.Shared()] {
        recorder->RemoveMicChangeCallback();
        recorder->StopRecording();
    });
}

void RoleplayBotChatSubview::TooShort() {
    RestartTooltips();
    hintsComponent->ShowButtonIfNotUsed(0);
    Log(data.studyItemEvents->EventMicRecordingTooShort());
    ShowTooltip(Tr("Press and hold the recording button"), false);
}

void RoleplayBotChatSubview::ShowProcessing(bool shown) {
    Change(analyzing, DOFade(*analyzingItems, shown ? 1 : 0, BubbleFadeDuration));
}

// ---- The learner listens, or wants help

void RoleplayBotChatSubview::Listen(ListeningType type, int index) {
    StopListenToAll();
    RestartTooltips();
    Log(data.studyItemEvents->EventListened(type, ListeningTrigger::PrimaryButton, false, index));
}

void RoleplayBotChatSubview::OnListenToConversationClicked() {
    StopListenToAll();
    Log(data.studyItemEvents->EventListened(ListeningType::ListenedAll, ListeningTrigger::PrimaryButton,
                                            false));
    chat->ShowFirstBubble();
    std::vector<LineReplay::Line> lines;
    for (auto& bubble : chat->Bubbles())
        lines.push_back({bubble->Audio(), [this, bubble] { chat->ShowBubble(*bubble); }});
    playAllAudio.Play(*data.run, std::move(lines), 0, [this] { ShowFeedbackIfReady(); });
}

void RoleplayBotChatSubview::StopListenToAll() {
    sessionItemAudioController->FadeOutAudio();
    playAllAudio.Stop();
    ShowFeedbackIfReady();
}

Stream<std::string> RoleplayBotChatSubview::GetTranslation(ChatBubble& bubble) {
    StopTooltips(false);
    Log(data.studyItemEvents->EventButtonInteraction("Translation", bubble.Index()));
    if (auto& known = conversation.TranslationOf(size_t(bubble.Index())); !known.empty())
        return Stream<std::string>::Of(known).Delay(*scheduler, untilStoredTranslation);

    auto call = client->Create().RoleplayBotApi().RpbTranslationWithHttpInfoAsync(
        conversation.TranslationRequest(bubble.Text()));
    return requests->CreateRoleplayBotRequest("rpb-translate", std::move(call), RequestKind::BotTranslation)
        .Map([this](const Model::Ref<Model::RpbTranslationResponse>& response) {
            log.Information("translation of {length} bytes", response->translation.OrEmpty().size());
            RestartTooltips();
            return response->translation.OrEmpty();
        })
        .OnError([this](const std::exception_ptr& error) {
            tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::translation_not_available);
            log.Error("There is no translation: {problem}", error);
        });
}

Stream<Model::List<Model::Text>> RoleplayBotChatSubview::GetHint() {
    Log(data.studyItemEvents->EventButtonInteraction("Hint", chat->Bubbles().back()->Index()));
    auto call = client->Create().RoleplayBotApi().RpbHintsWithHttpInfoAsync(conversation.HintsRequest());
    return requests->CreateRoleplayBotRequest("rpb-hints", std::move(call), RequestKind::BotHints)
        .Map([](const Model::Ref<Model::RpbHintsResponse>& response) {
            log.Information("{count} hints", response->hints.size());
            return response->hints;
        })
        .OnError([this](const std::exception_ptr& error) {
            tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::hints_not_available);
            log.Error("There are no hints: {problem}", error);
        });
}

// ---- Hints

void RoleplayBotChatSubview::RestartTooltips() {
    if (hasFinishedChatting || !recordingWidget->HasBeenSetInteractable()) return;
    if (conversation.Size() <= 1 &&
        tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::RoleplayBotInitialRecordTutorial))
        ShowTooltip(Tr("Respond in English"), true);
    data.startSkipTutorialRoutine();
    hintsComponent->StartDelayedTooltipIfNeeded();
}

void RoleplayBotChatSubview::StopTooltips(bool closeTooltips) {
    if (closeTooltips) data.hideTooltips();
    hintsComponent->StopTooltipRoutine();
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
