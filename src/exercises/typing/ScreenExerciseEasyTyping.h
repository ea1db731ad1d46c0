#pragma once

#include "exercises/typing/GapGroup.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ListenButton.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/TipSheet.h"
#include "model/content/TypingItems.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// An English sentence lacks some letters, and the learner types them. All are checked together, up to three
/// times.
class ScreenExerciseEasyTyping : public ScreenExercise<Model::SessionItemEasyTyping> {
public:
    void OnAnimatedIn() override;

protected:
    void Skip() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    void ShowSentence();

    // ---- After all gaps were typed
    void CheckAnswers();
    void ShowResults(const std::vector<GradedGap>& graded);
    Routine LeadOn();
    void Retry();
    void ShowTip(bool forced);

    /// They stand above the keyboard, and lower without it.
    void MoveIconButtons();

    // ---- Hints
    Routine Introduce();
    Routine ExplainLength(size_t gap, Model::InvalidAnswerState state);
    void ShowHintAtGap(const std::string& text);

    Inject<AudioEffectController> audioEffectController;

    Handle<Node> content; ///< what is above the icon buttons
    Handle<Node> sentence;
    Handle<GapGroup> gaps;
    Handle<Label> translation;
    Handle<Node> iconBar;
    Handle<Engine::Group> iconButtons;
    Handle<ListenButton> listenButton;
    Handle<IconButtonBase> tipButton;
    Handle<ButtonText> retryButton;
    Handle<ButtonText> continueButton;
    TipSheet tip;

    std::shared_ptr<AudioHandle> answerAudio;
    TweenSlot iconButtonsMove;
    std::vector<Model::InvalidAnswerState> explained; ///< in this item
    bool listened = false;                            ///< since the item or the retry began
};

ExerciseMode EasyTypingMode();

} // namespace Tavro::UI
