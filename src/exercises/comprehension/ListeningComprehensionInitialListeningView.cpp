/*
 * Extends the introduction with an audio player and two buttons, of which at most one is visible:
 * one puts listening off, the other goes on to the questions. SetData fills the texts and buttons
 * and empties the player, so SetRecording has to come after it.
 */
#include "exercises/comprehension/ListeningComprehensionInitialListeningView.h"

#include "engine/draw/Shape.h"

#include <algorithm>

namespace Tavro::UI {

void ListeningComprehensionInitialListeningView::Look(Build b) {
    ComprehensionIntroView::Look(b);
    Build panel = b.At(20, 452.5f, 335, 196, Hold::Centre).Plate(Plate::panel);
    audioPlayerIntro = panel.At(37.5f, 34, 260, 142).Add<AudioPlayer>();
    postponeButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Add<CannotNowButton>();
    answerTheQuestionsButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ListeningComprehensionInitialListeningView::SetData(Data next) {
    SetIntroduction(next.item->image, next.item->title, next.item->description);
    audioPlayerIntro->SetData({});
    postponeButton->SetData({.text = localizationContext->GetString("I can't listen now"),
                             .onPointerClicked = next.onPostponeClicked});
    answerTheQuestionsButton->SetData({.text = localizationContext->GetString("Answer the questions"),
                                       .onPointerClicked = next.onContinueFromIntroView});
    ShowWayOn(next.shouldHideCannotListenAndShowAnswerButton);
}

void ListeningComprehensionInitialListeningView::SetRecording(AudioPlayer::Data recording) {
    // This is also true for an empty list, so having no clips and having nothing but null clips
    // both lead straight to the questions button.
    if (std::ranges::none_of(recording.clips, [](auto& clip) { return clip != nullptr; }))
        return ShowWayOn(true);
    audioPlayerIntro->SetData(std::move(recording));
}

void ListeningComprehensionInitialListeningView::PutOff() {
    audioPlayerIntro->Stop();
    // Hides both buttons, whichever was showing; ShowWayOn brings one back.
    postponeButton->node.SetActive(false);
    answerTheQuestionsButton->node.SetActive(false);
}

void ListeningComprehensionInitialListeningView::ShowWayOn(bool withoutListening) {
    // The two buttons overlap at the foot of the screen, so exactly one is made active.
    postponeButton->node.SetActive(!withoutListening);
    answerTheQuestionsButton->node.SetActive(withoutListening);
}

} // namespace Tavro::UI
