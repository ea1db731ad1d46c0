#pragma once

#include "exercises/WordBoard.h"
#include "exercises/sentence/SentencePanel.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ListenButton.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/TipSheet.h"
#include "model/content/ChoiceItems.h"

namespace Tavro::UI {

/// One gap of a sentence after the other gets the right one of several words.
class ScreenExerciseSentenceMedium : public ScreenExercise<Model::SessionItemSentenceMedium> {
public:
    void OnAnimatingIn() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;

    void ShowStep();
    void SelectedButton(size_t index);
    void OnRight(size_t index);
    void OnWrong();
    void ShowResult();

    void OpenTip();
    Routine ShowHints();

    bool IsLastStep() const { return stepIndex + 1 >= question->steps.size(); }

    Inject<AudioEffectController> audioEffectController;

    Handle<SentencePanel> panel;
    Handle<WordBoard> board;
    Handle<ListenButton> listenButton;
    Handle<IconButtonBase> hintButton; ///< comes at the end
    Handle<ButtonText> continueButton;
    TipSheet tip;

    std::shared_ptr<AudioHandle> answerAudio;
    size_t stepIndex = 0;
    bool usedWrongAnswer = false; ///< on the present step
};

ExerciseMode SentenceMediumMode();

} // namespace Tavro::UI
