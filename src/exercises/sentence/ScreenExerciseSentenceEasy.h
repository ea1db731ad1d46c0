#pragma once

#include "exercises/WordBoard.h"
#include "exercises/sentence/SentencePanel.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ListenButton.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/TipSheet.h"
#include "model/content/ChoiceItems.h"

namespace Tavro::UI {

/// Words are put into the gaps of a sentence, in order. Wrong ones have to be placed again.
class ScreenExerciseSentenceEasy : public ScreenExercise<Model::SessionItemSentenceEasy> {
public:
    void OnAnimatedIn() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;

    void SelectedButton(size_t index);
    void Undo();
    void Check();
    void ShowVerdict();
    void Redo();
    Routine ShowHints();

    Inject<AudioEffectController> audioEffectController;

    Handle<SentencePanel> panel;
    Handle<WordBoard> board;
    Handle<ListenButton> listenButton;
    Handle<IconButtonBase> undoButton;
    Handle<ButtonText> mainButton; ///< what comes after a check
    TipSheet tip;

    std::shared_ptr<AudioHandle> answerAudio;
    WordOrder order;
};

ExerciseMode SentenceEasyMode();

} // namespace Tavro::UI
