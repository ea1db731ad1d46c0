/*
 * Holds what a matching question needs while it runs: the parts of the screen, the one card
 * waiting for its partner and two counts. The touch methods change the selection, JudgePair
 * changes the counts, and the last three methods bring the ending.
 */
#pragma once

#include "exercises/matching/MatchingGroup.h"
#include "lesson/CannotNowButton.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"

namespace Tavro::UI {

/// The learner finds the pairs among two columns of cards: words, sounds and pictures.
class ScreenExerciseMatching : public ScreenExercise<Model::SessionItemMatching> {
public:
    void OnAnimatingIn() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    float GetSkipButtonTooltipWaitTime() const override;

    void OnTouched(MatchingItem& card);
    void OnDragged(const MatchingItem& card);
    void Select(MatchingItem& card);
    void Unselect(MatchingItem& card);
    void Listen(MatchingItem& card, Model::ListeningTrigger trigger);

    void JudgePair(MatchingItem& first, MatchingItem& second);
    Routine ShowFound(Handle<MatchingItem> left, Handle<MatchingItem> right);

    void OnAllMatched();
    void CannotListenNow();
    void ShowContinueButton();

    Inject<AudioEffectController> audioEffectController;

    Handle<Engine::Group> instruction;
    Handle<Label> descriptionText;
    Handle<MatchingGroup> matchingGroup;
    Handle<CannotNowButton> cannotListenNowButton;
    Handle<ButtonText> continueButton;
    Handle<Engine::Group> continueButtonFade;
    // One slot for the instruction and the Continue button, which fade together.
    TweenSlot fading;

    // Null while no card waits for a partner. A pair being judged is no longer in here.
    Handle<MatchingItem> currentlySelectedItem;
    // The question is over when this reaches the number of rows.
    size_t pairsMatched = 0;
    // Wrong pairs in this question. They decide the result only once all pairs are found.
    int incorrectAttempts = 0;
};

ExerciseMode MatchingMode();

} // namespace Tavro::UI
