#pragma once

#include "exercises/typing/CheckedUserInputMainModeV2.h"
#include "lesson/ListenButton.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Engine {
class Group;
}

namespace Tavro::UI {

/// The parts of the typing exercise in their two arrangements: a small round picture that leaves room for the
/// keyboard, and a large square one with the answer below it.
class AnimatedMainModeV2Views : public View {
public:
    Handle<ImageContainerFetched> picture;
    Handle<Engine::Group> exerciseElements; ///< all but the picture and the buttons below
    Handle<ListenButton> listenButton;
    Handle<Label> text; ///< the sentence to translate
    Handle<CheckedUserInputMainModeV2> checkedUserInput;
    Handle<ButtonText> continueButton;
    Handle<ButtonText> retryButton; ///< in its place

    /// At once, with nothing but the picture.
    void InitializeToLargeImageView();
    // Wait for what these return.
    Tween ToSmallImageInputView();
    Tween ToLargeImageView();
    /// Leaves the large picture, for another try.
    void FadeOutExerciseElements();
    /// The keyboard has moved all this up. On low phones the small picture gets smaller then, so that it
    /// keeps clear of the lesson's bar.
    void SetLift(float lift);

    void ShowContinueOrRetryButton(bool useContinue, bool interactable);
    void HideContinueOrRetryButtons(bool instant);
    void SetContinueAndRetryButtonsInteractability(bool interactable);

private:
    void Look(Build b) override;

    /// 0 is the large picture, 1 the small one.
    float Shrinkage() const { return shrinkage; }
    void SetShrinkage(float share);
    Tween ShrinkTo(float share);
    float HiddenByBar() const;

    Handle<Engine::Group> textElements;
    Handle<Engine::Group> afterExerciseButtons;
    Handle<Node> block;
    Handle<Node> ceiling; ///< pictures stay below it
    float shrinkage = 0;
    float lift = 0;
    TweenSlot shape;
    TweenSlot elementsFade;
    TweenSlot buttonsFade;
};

} // namespace Tavro::UI
