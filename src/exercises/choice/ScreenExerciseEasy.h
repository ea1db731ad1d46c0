/*
 * Declares the screen that shows a picture and lets the learner choose among options, with a
 * listen button, an answer revealer and a translation. The lesson base reaches it through the
 * overrides for layout, a new question, the entrance and skipping. The flag, the audio handle and
 * the tween slot are members because they hold state that one call leaves for later ones.
 */
#pragma once

#include "exercises/choice/AnswerRevealer.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ListenButton.h"
#include "lesson/OptionButtons.h"
#include "lesson/ScreenExerciseBase.h"
#include "model/content/ChoiceItems.h"
#include "ui/overlays/Popover.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

class ImageUrlResolver;

/// What is in the picture? One tap among the options decides.
class ScreenExerciseEasy : public ScreenExercise<Model::SessionItemEasy> {
public:
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;

protected:
    void Skip() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;

    void SelectedButton(size_t index);
    void ShowAnswer(bool correct);

    void ShowPopup();
    void HidePopup();
    Routine HelpWhoHesitates();

    Inject<AudioEffectController> audioEffectController;
    Inject<ImageUrlResolver> imageUrlResolver;
    // The key in the Inject picks out the popover factory that is registered for this exercise.
    Inject<Factory<Popover>, "easyExercise"> popoverFactory;

    Handle<ImageContainerFetched> picture;
    Handle<ListenButton> listenButton;
    Handle<Node> texts; ///< higher while the answer is open
    Handle<AnswerRevealer> answerRevealer;
    Handle<Label> translation;
    Handle<OptionButtons> options;
    Handle<ButtonText> continueButton;
    Handle<Popover> firstTimePopover;

    std::shared_ptr<AudioHandle> answerAudio;
    bool listened = false;
    TweenSlot movement;
};

ExerciseMode EasyMode();

} // namespace Tavro::UI
