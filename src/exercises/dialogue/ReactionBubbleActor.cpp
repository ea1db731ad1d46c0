/*
 * Shows a spoken line as sound bars with a normal and a slow listen button. SetData wires both
 * buttons through OnTap, which switches the pair off before it calls back, and binds the bars to
 * the audio controller. The owner has to call SetAudioButtonsInteractable to make the buttons work
 * again.
 */
#include "exercises/dialogue/ReactionBubbleActor.h"

#include "engine/layout/LayoutElement.h"
#include "media/audio/SessionItemAudioController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

namespace {

// A bar takes 3 and a gap 2, so 30 bars are 30 * 5 - 2 = 148 wide. They start at 17 and end at
// 165, before the slow button at 173.
constexpr int barsBesideTwoButtons = 30;
// 37 bars are 183 wide and end at 200: they use the room of the hidden slow button and stop before
// the other one at 225.
constexpr int barsBesideOneButton = 37;

} // namespace

void ReactionBubbleActor::Look(Build b) {
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    b.Fill(Plate::Speech(Colours::pale, false));
    audioVisualizer =
        b.At(17, 17, 148, 34)
            .Add<AudioVisualizer>(AudioVisualizer::Bars{
                .amount = barsBesideTwoButtons, .width = 3, .gap = 2, .minHeight = 3, .maxHeight = 34});
    SetPivot(audioVisualizer->node, {0, 0.5f}); // more bars go to the right
    slowAudioButton = b.At(173, 12, 44, 44).Named("SlowAudio").Add<IconButtonOnBubble<>>(Icons::slowDown);
    audioButton = b.At(225, 12, 44, 44).Named("Audio").Add<IconButtonOnBubble<>>(Icons::listen);
}

void ReactionBubbleActor::SetData(Data next) {
    audioButton->SetData(OnTap(std::move(next.onClickAudio)));
    slowAudioButton->SetData(OnTap(std::move(next.onClickSlowAudio)));
    audioVisualizer->SetData(*sessionItemAudioController);
}

IconButtonBase::Data ReactionBubbleActor::OnTap(std::function<void()> then) {
    return {.onPointerClicked = [this, then = std::move(then)] {
        // Off before the callback: if that switches the buttons on again, its choice stands.
        SetAudioButtonsInteractable(false);
        then();
    }};
}

void ReactionBubbleActor::SetSlowButtonVisibility(bool visible) {
    slowAudioButton->node.SetActive(visible);
    audioVisualizer->SetLineAmount(visible ? barsBesideTwoButtons : barsBesideOneButton);
}

void ReactionBubbleActor::SetAudioButtonsInteractable(bool interactable) {
    audioButton->SetInteractable(interactable);
    slowAudioButton->SetInteractable(interactable);
}

} // namespace Tavro::UI
