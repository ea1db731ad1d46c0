#pragma once

#include "exercises/dialogue/DialogueView.h"
#include "exercises/dialogue/ReactionBubbleActor.h"
#include "lesson/CannotNowButton.h"
#include "lesson/ExerciseModes.h"
#include "lesson/OptionButtons.h"
#include "lesson/ScreenExerciseBase.h"
#include "model/content/ReactionItems.h"

namespace Tavro::UI {

/// A talk that is heard line by line. At each of their turns learners pick what fits, once, and then read
/// what was said so far.
class ScreenExerciseReaction : public ScreenExercise<Model::SessionItemReaction> {
public:
    void OnAnimatedIn() override;
    float CalculateScore() const override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    void Skip() override { Finish(Endings::talkSkipped); }

    // ---- The talk, line by line
    Routine Talk();
    Routine Hear();
    Routine Ask();
    void ShowOptions();
    bool Judge(size_t option);
    void End();

    void HearAgain(Model::ListeningType type, const std::shared_ptr<AudioHandle>& sound);
    Routine PlayHeardLine(std::shared_ptr<AudioHandle> sound);
    void CannotListenNow();

    /// From here on so many lines can be read. The last one may be a right answer.
    void RevealLines(size_t count, ConversationBubble::Verdict last = ConversationBubble::Neutral);
    /// What stands below the lines.
    enum class Below { OptionsToCome, Options, WayOn };
    void Show(Below below);

    const Model::SessionItemReactionStep& Step() const { return *question->steps[current]; }
    bool IsLast() const { return current + 1 == question->steps.size(); }

    static constexpr Logger log = LogFactory::Create<ScreenExerciseReaction>();
    Inject<AudioEffectController> audioEffectController;

    Handle<DialogueView> dialogue;
    Handle<ReactionBubbleActor> heardLine;
    Handle<ConversationBubble> openAnswer;
    Handle<Node> choice; ///< options and what belongs to them
    Handle<OptionButtons> options;
    std::vector<Handle<Node>> optionsToCome;
    Handle<Label> instruction;
    Handle<CannotNowButton> cannotListenButton;
    Handle<IconButtonBase> replayButton;
    Handle<ButtonText> continueButton;

    ScreenRun talk; ///< until its last line, or until the learner puts it off
    size_t current = 0;
    size_t optionCount = 0; ///< at the last turn
    std::vector<std::shared_ptr<AudioHandle>> sounds;
    Event<size_t> chosen;
};

ExerciseMode ReactionMode();

} // namespace Tavro::UI
