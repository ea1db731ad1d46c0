/*
 * Lays out the sound controls of a question and keeps them in step with what has been heard.
 * SetData resets the state for a question, Listen and MoveToView change which clip counts as being
 * in the player, and Refresh derives the controls from inPlayer, hasSlowClip and hasListened. A
 * press on the listen or speed button just reports the wanted speed through data.onListenClicked;
 * the player appears once Listen is called.
 */
#include "exercises/comprehension/ListeningComprehensionQuestionsView.h"

namespace Tavro::UI {

void ListeningComprehensionQuestionsView::Look(Build b) {
    ComprehensionQuestionView::Look(b);
    Build sound(*panel);
    audioPlayerQuestion = sound.At(37.5f, 34, 260, 142).Add<AudioPlayer>();
    mainListenButton = sound.At(131.5f, 104, 72, 72).Named("listen").Add<IconButtonPrimaryLarge<>>();
    speedButton =
        sound.At(55.5f, 114, 52, 52).Named("speed").Add<IconButtonBase>(IconButtonStyle{.size = 52});
    transcriptButton = sound.At(227.5f, 114, 52, 52)
                           .Named("transcript")
                           .Add<IconButtonBase>(IconButtonStyle{.size = 52, .icon = Icons::reading});
    postponeButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Add<CannotNowButton>();
}

void ListeningComprehensionQuestionsView::SetData(Data next) {
    data = std::move(next);
    inPlayer.reset();
    hasSlowClip = false;
    hasListened = false;

    mainListenButton->SetData({.onPointerClicked = [this] { data.onListenClicked(Speed::Normal); }});
    mainListenButton->SetInteractable(true);
    transcriptButton->SetData({.onPointerClicked = data.onTranscriptViewSelected});
    postponeButton->SetData({.text = localizationContext->GetString("I can't listen now"),
                             .onPointerClicked = data.onPostponeSelected});
    speedButton->node.SetActive(!data.isSltV4);
    transcriptButton->node.SetActive(!data.isSltV4);
    postponeButton->node.SetActive(!data.isSltV4 && !data.hideCannotButtons);
    answerOptionButtons->node.SetActive(true);
    Refresh();
}

// A slow clip that comes before the first Listen doesn't open the speed button yet, as Refresh
// also asks for hasListened.
void ListeningComprehensionQuestionsView::EnableSlowListening() {
    hasSlowClip = true;
    Refresh();
}

Tween ListeningComprehensionQuestionsView::MoveToView(bool fromLeft) {
    // hasListened is kept, so what listening has opened stays open when the learner comes back.
    inPlayer.reset();
    Refresh();
    return ComprehensionQuestionView::MoveToView(fromLeft);
}

void ListeningComprehensionQuestionsView::Listen(Speed speed) {
    inPlayer = speed;
    hasListened = true;
    Refresh();
}

void ListeningComprehensionQuestionsView::Refresh() {
    mainListenButton->node.SetActive(!inPlayer);
    audioPlayerQuestion->node.SetActive(inPlayer.has_value());
    // An empty inPlayer equals neither speed, so slow is offered at first. With Normal in the
    // player, other is Slow and needs hasSlowClip; with Slow in it, other is Normal, which
    // hasListened alone opens.
    Speed other = inPlayer == Speed::Slow ? Speed::Normal : Speed::Slow;
    speedButton->SetData({.icon = other == Speed::Slow ? Icons::slowDown : Icons::listen,
                          .onPointerClicked = [this, other] { data.onListenClicked(other); }});
    speedButton->SetInteractable(hasListened && (other == Speed::Normal || hasSlowClip));
    transcriptButton->SetInteractable(hasListened && data.hasTranscript);
}

void ListeningComprehensionQuestionsView::PutOff() {
    audioPlayerQuestion->Stop();
    inPlayer.reset();
    hasListened = false;
    Refresh();
    // Refresh doesn't set whether this button takes presses, so it stays off until the next
    // SetData.
    mainListenButton->SetInteractable(false);
    answerOptionButtons->node.SetActive(false);
    postponeButton->node.SetActive(false);
}

} // namespace Tavro::UI
