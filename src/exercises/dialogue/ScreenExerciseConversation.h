/*
 * Declares the conversation screen and the state that its routine and its button handlers share.
 * Talk moves through the lines, while the handlers change the word order of the current line and
 * report back through lineIsRight. For a line that asks, OfferWords has to come before AwaitWords,
 * since the first makes the order that the taps fill and the second lets the taps in.
 */
#pragma once

#include "exercises/WordBoard.h"
#include "exercises/dialogue/DialogueView.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/TipSheet.h"
#include "model/content/ConversationItems.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

/// The learner listens to the partner's lines of a dialogue and fills the gaps in their own.
class ScreenExerciseConversation : public ScreenExercise<Model::SessionItemConversation> {
public:
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;

private:
    static constexpr Logger log = LogFactory::Create<ScreenExerciseConversation>();

    using Options = Model::List<Model::Ref<Model::SessionItemConversationOption>>;

    void Look(Build b) override;
    void OnQuestion() override;

    Routine Talk();
    void AddLine(bool asks);
    void OfferWords();
    void SetWords(const Options& options);
    /// Their places stay.
    void BlankWords();
    void AwaitWords();
    void SelectedButton(size_t index);
    void Undo();
    void ShowWords();
    void Check();
    void OnRight();
    void OnWrong();
    void Redo();
    void ShowResult();

    void OfferListening();
    void Listen();
    void LogListened(Model::ListeningTrigger trigger);

    Routine ShowWordHint();
    Routine ShowBubbleHint();

    // Needs a lineIndex below the number of steps, which no longer holds once Talk has passed the
    // last line.
    const Model::SessionItemConversationStep& Step() const { return *question->steps[lineIndex]; }
    ConversationBubble& Line() const { return dialogue->Line(lineIndex); }

    Inject<AudioEffectController> audioEffectController;

    Handle<DialogueView> dialogue;
    Handle<WordBoard> board;
    Handle<IconButtonBase> hintButton;
    Handle<IconButtonBase> listenButton;
    Handle<IconButtonBase> undoButton;
    Handle<IconButtonBase> replayButton;
    Handle<ButtonText> mainButton;
    TipSheet tip;

    // In the order of the steps, so lineIndex finds a line's sound as well as its step.
    std::vector<std::shared_ptr<AudioHandle>> voices; ///< of all lines
    size_t lineIndex = 0;
    // Holds the words of one line and is made anew for each line that asks.
    WordOrder order;
    // OfferWords clears it, OnRight sets it, and Talk waits for it in between.
    Property<bool> lineIsRight;
};

ExerciseMode ConversationMode();

} // namespace Tavro::UI
