#pragma once

#include "exercises/WordBoard.h"
#include "exercises/dialogue/InteractiveTipStep.h"
#include "lesson/ExerciseModes.h"
#include "lesson/LineReplay.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/TipSheet.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// A short text about a piece of grammar, with words to put into its gaps. Wrong ones have to be placed
/// again. When all is right, the text is read aloud.
class ScreenExerciseInteractiveTip : public ScreenExercise<Model::SessionItemInteractiveTip> {
public:
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    /// From the last check: a few wrong words don't count.
    float CalculateScore() const override;

protected:
    void Skip() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    void CreateLines();

    // ---- Words
    void SelectedButton(size_t index);
    void Undo();
    void ShowWords();
    size_t ActiveLine() const;
    void ScrollTo(size_t line) const;

    // ---- The answer
    void Check();
    void ShowVerdict();
    void MarkWords();
    void GiveAnswersAway();
    void OfferRedo();
    void Redo();
    void ShowEnd();

    // ---- Sound and help
    void Hear(size_t line, Model::ListeningTrigger trigger);
    void HearAll(Model::ListeningTrigger trigger);
    void ShowHeard(std::optional<size_t> current);
    void Silence();
    void AllowListening();
    /// The first time, or when the item wants it.
    void ShowTipUnasked();
    void ShowTip();

    Inject<AudioEffectController> audioEffectController;

    Handle<SoftScroll> page;
    Handle<Label> title;
    Handle<Node> textOfLines;
    std::vector<Handle<InteractiveTipStep>> lines;
    Handle<WordBoard> board;
    Handle<IconButtonBase> hintButton;
    Handle<IconButtonBase> listenButton;
    Handle<IconButtonBase> undoButton;
    Handle<IconButtonBase> replayButton;
    Handle<ButtonText> mainButton; ///< what comes after a check
    TipSheet tip;

    WordOrder order;
    SentenceWords answers; ///< in the gaps of all lines
    LineReplay replay;
    size_t wrongOnes = 0; ///< at the last check
    bool skipped = false;
};

ExerciseMode InteractiveTipMode();

} // namespace Tavro::UI
