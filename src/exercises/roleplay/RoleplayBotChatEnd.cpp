/*
 * Closes a role-play: it adds result panels to the chat, then frees scrolling and the continue
 * button step by step, and can replay the whole talk. SetData prepares a hidden page,
 * AwaitFeedback may come before Begin, and Begin starts the timed sequence. Panels and feedback
 * text arrive independently and meet through the feedbackPanel handle. Sound from the replay or a
 * single bubble holds back the scrolling to new panels.
 */
#include "exercises/roleplay/RoleplayBotChatEnd.h"

#include "core/analytics/TavroAnalytics.h"
#include "engine/draw/Shape.h"
#include "exercises/roleplay/RoleplayBotResultFeedbackPanel.h"
#include "media/audio/SessionItemAudioController.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using End = RoleplayConversation::End;

namespace {

// Seconds
constexpr float untilCompletePanel = 1;
constexpr float untilFeedbackPanel = 2.2f;
constexpr float panelFade = 1;
constexpr float ContinueButtonRevealDelay = 2;

constexpr float roomForButtons = 16; // that the chat leaves, besides the place of the record button

} // namespace

void RoleplayBotChatEnd::Look(Build b) {
    Build page = b.Box();
    buttons = page;
    Colour clear = Colours::white.WithAlpha(0);
    page.At(0, 594, 375, 20, Hold::Bottom).Fill({.gradient = Gradient{clear, Colours::white}}).solid = false;
    listenToTheConversationButton =
        page.At(32, 636, 311, 52, Hold::Bottom).Add<ButtonText>(ButtonType::Outline);
    continueButton = page.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void RoleplayBotChatEnd::SetData(Data next) {
    data = std::move(next);
    // ShowFeedback waits for this handle, so one left from an earlier talk would let new feedback
    // through too soon.
    feedbackPanel = {};
    buttons->SetActive(false);
    listenToTheConversationButton->SetData(
        {.text = localizationContext->GetString("Listen to the conversation"),
         .onPointerClicked = [this] { OnListenToConversationClicked(); }});
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = data.continueToNextExercise});
    // The button becomes visible with the others in Begin, but works only after the last step of
    // RevealResultsPanels.
    continueButton->SetInteractable(false);
}

// ---- How it went

void RoleplayBotChatEnd::Begin(End end) {
    buttons->SetActive(true);
    data.chat->EndLines();
    data.chat->LeaveRoom(roomForButtons, 0);
    for (auto& bubble : data.chat->Bubbles())
        bubble->DisplayButtons(true);
    data.run->Keep(RevealResultsPanels(end));
}

// After a completed talk the first panel comes at 1 s and the feedback panel at 3.2 s; scrolling
// returns at 4.2 s and the continue button works at 6.2 s. Other ends have no feedback panel, so
// the last two steps fall at 2 s and 4 s.
Routine RoleplayBotChatEnd::RevealResultsPanels(End end) {
    Log(data.studyItemEvents->EventViewDismissed("ChatView"));
    co_await Seconds(untilCompletePanel);
    ShowCompletePanel(end);
    data.setProgress(1);
    if (end == End::Completed) {
        co_await Seconds(untilFeedbackPanel);
        ShowFeedbackPanel();
    } else {
        tavroAnalytics->TrackRoleplayBotError(RoleplayBotError::forced_end_of_conversation);
    }
    // By the item's clock: this view may be away then, while the learner reports the feedback.
    data.run->After(panelFade, [this] { data.chat->SetScrollable(true); });
    data.run->After(panelFade + ContinueButtonRevealDelay, [this] { continueButton->SetInteractable(true); });
}

void RoleplayBotChatEnd::ShowCompletePanel(End end) {
    std::optional<RoleplayBotResultCompletePanel::Data> texts; // the panel's own are for a full conversation
    if (end == End::Unheard)
        texts = {localizationContext->GetString("Keep going!"),
                 localizationContext->GetString("Keep on practicing, next time will be easier!")};
    if (end == End::GivenUp)
        texts = {localizationContext->GetString("Good effort!"),
                 localizationContext->GetString("You did well. Sorry for the technical issues.")};
    auto& panel = data.chat->AddPanel<RoleplayBotResultCompletePanel>();
    panel.SetData(texts);
    Reveal(panel);
}

void RoleplayBotChatEnd::Reveal(View& panel) {
    data.chat->ShowPanel(panel, panelFade);
    data.run->Keep(LeadToPanels());
}

// Each revealed panel starts its own wait, so the chat moves down to it only once nothing sounds,
// and a replay keeps its place on the page.
Routine RoleplayBotChatEnd::LeadToPanels() {
    co_await Until([this] { return !IsListening(); });
    data.chat->FollowPanels(panelFade);
}

// ---- Feedback

void RoleplayBotChatEnd::ShowFeedbackPanel() {
    auto onClickFeedback = [this] {
        Log(data.studyItemEvents->EventButtonInteraction("Feedback"));
        tavroAnalytics->TrackRoleplayBotFeedBack();
    };
    auto& panel = data.chat->AddPanel<RoleplayBotResultFeedbackPanel>();
    panel.SetData({.scrollRect = data.chat->Scroll(),
                   .isListening = [this] { return IsListening(); },
                   .onClickFeedback = onClickFeedback,
                   .onClickInaccurateFeedback = [this] { OnClickInaccurateFeedback(); }});
    Reveal(panel);
    // Setting the handle releases a ShowFeedback that is already waiting, so it comes after
    // SetData has filled the panel.
    feedbackPanel = panel;
}

void RoleplayBotChatEnd::AwaitFeedback(const Stream<std::string>& feedback) {
    feedback.Subscribe(
        data.run->life, [this](const std::string& text) { data.run->Keep(ShowFeedback(text)); }, nullptr);
}

// The text is requested when the last line is judged, well before its panel exists. If the panel
// is there first, the wait is over at once and the text goes straight in.
Routine RoleplayBotChatEnd::ShowFeedback(std::string text) {
    co_await Until([this] { return bool(feedbackPanel); });
    feedbackPanel->SetFeedbackReceived(text);
}

void RoleplayBotChatEnd::OnClickInaccurateFeedback() {
    Log(data.studyItemEvents->EventButtonInteraction("ReportInaccurateFeedback"));
    tavroAnalytics->TrackRoleplayBotMisjudged();
    StopListenToAll();
    data.onClickInaccurateFeedback();
}

// ---- The replay

void RoleplayBotChatEnd::OnListenToConversationClicked() {
    // A single bubble or an earlier replay may still sound, and has to end before the new replay
    // starts.
    StopListenToAll();
    Log(data.studyItemEvents->EventListened(ListeningType::ListenedAll, ListeningTrigger::PrimaryButton,
                                            false));
    data.chat->ShowFirstBubble();
    std::vector<LineReplay::Line> lines;
    // Each bubble becomes one line of the replay, with its sound and a step that brings the bubble
    // into view.
    for (auto& bubble : data.chat->Bubbles())
        lines.push_back({bubble->Audio(), [this, bubble] { data.chat->ShowBubble(*bubble); }});
    playAllAudio.Play(*data.run, std::move(lines), 0, nullptr);
}

void RoleplayBotChatEnd::StopListenToAll() {
    playAllAudio.Stop();
    sessionItemAudioController->FadeOutAudio();
}

// Both sources count: the replay may be between two lines, when the audio controller alone would
// report silence.
bool RoleplayBotChatEnd::IsListening() const {
    return playAllAudio.IsPlaying() || sessionItemAudioController->IsPlaying();
}

} // namespace Tavro::UI
