#pragma once

#include "exercises/ExampleView.h"
#include "exercises/choice/AnswerRevealer.h"
#include "lesson/ExerciseModes.h"
#include "lesson/OptionButtons.h"
#include "lesson/ScreenExerciseBase.h"
#include "model/content/TypingItems.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

class ImageUrlResolver;

/// The learner puts a translation together piece by piece, choosing each among some options. The third
/// mistake ends it.
class ScreenExerciseMain : public ScreenExercise<Model::SessionItemMain> {
public:
    void OnAnimatingIn() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;

    const Model::SessionItemOptionStep& Step(size_t index) const { return *question->steps[index]; }
    bool StepsRemain() const { return stepIndex < question->steps.size(); }
    void SetButtonData();

    void SelectedButton(size_t index);
    void Reveal(const Model::SessionItemOptionStep& step, bool right);
    void OnAfterChoice();
    void ShowResult();
    void ShowExample();

    void RestartTryThisTimer();
    Routine HelpWhoHesitates();

    Inject<AudioEffectController> audioEffectController;
    Inject<ImageUrlResolver> imageUrlResolver;

    Handle<ImageContainerFetched> picture;
    Handle<Engine::Group> exerciseElements; ///< what gives way to the example
    Handle<ListenButton> listenButton;
    Handle<Label> text;
    Handle<AnswerRevealer> answerRevealer;
    Handle<OptionButtons> options;
    Handle<ExampleView> example;
    Handle<ButtonText> continueButton;

    std::shared_ptr<AudioHandle> answerAudio;
    std::shared_ptr<AudioHandle> exampleAudio;
    size_t stepIndex = 0;
    int incorrectAnswers = 0;
    bool listened = false;
    bool showHintPopup = false; ///< the way on leads through the tip
};

ExerciseMode MainMode();

} // namespace Tavro::UI
