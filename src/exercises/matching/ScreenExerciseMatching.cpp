/*
 * Runs one matching question from the first touch to the Continue button. Touches arrive through
 * the callbacks given to the MatchingGroup, and the state of the card decides what they do. Select
 * remembers one card until another from the other column is touched, then JudgePair compares their
 * ids. A right pair is moved by the group, and a wrong one is released after a moment. The
 * question ends when all pairs are found or when the learner can't listen, and both ways lead
 * through ShowContinueButton.
 */
#include "exercises/matching/ScreenExerciseMatching.h"

#include "core/analytics/TavroAnalytics.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "lesson/CentredTexts.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <algorithm>

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::SessionItemResultCode;
using State = MatchingItem::State;

// For this long a wrong pair stays marked, and its cards ignore touches. Other cards can be
// selected meanwhile.
static constexpr float mistakeSeconds = 0.5f;
static constexpr float endDelay = 0.5f;
static constexpr float endSeconds = 0.2f;
static constexpr int forgivenAttempts = 1;

static bool IsHeard(const Model::SessionItemMatchingOption& option) {
    return option.type == Model::SessionItemMatchingOptionType::Audio;
}

void ScreenExerciseMatching::Look(Build b) {
    Build texts = b.At(32, 136.5f, 311, 78, Hold::Centre).Box();
    instruction = texts.Target().Add<Engine::Group>();
    descriptionText = CentredTexts(texts).Text(Type::chat.Centred());
    descriptionText->SetSprites({{.icon = Icons::tap, .width = 1.18f, .height = 1.18f, .rise = -0.27f}});

    matchingGroup = b.At(0, 237.5f, 375, 423, Hold::Centre).Add<MatchingGroup>();
    cannotListenNowButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Add<CannotNowButton>();
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    continueButtonFade = continueButton->node.Add<Engine::Group>();
}

// Puts back everything that the question before may have left: the selection, the counts, the
// faded instruction and the visible Continue button.
void ScreenExerciseMatching::OnQuestion() {
    currentlySelectedItem = nullptr;
    pairsMatched = 0;
    incorrectAttempts = 0;

    descriptionText->SetText(localizationContext->GetString(question->description.OrEmpty()) + " " +
                             Coloured("<sprite index=0>", Colours::blue));
    // Drops a fade that may still run from the last ending. It would otherwise work against the
    // alpha set next.
    fading = Tween();
    instruction->SetAlpha(1);

    matchingGroup->SetData({question->options, [this](MatchingItem& card) { OnTouched(card); },
                            run.Guard([this](MatchingItem& card) { OnDragged(card); })});

    // Looking at the left cards is enough, because CanShow allows no sounds at the right. One
    // sound among them is enough to offer the button.
    bool isHeard = std::ranges::any_of(question->options, [](auto& row) { return IsHeard(*row->left); });
    cannotListenNowButton->SetData({.text = localizationContext->GetString("I can't listen now"),
                                    .onPointerClicked = [this] { CannotListenNow(); }});
    cannotListenNowButton->SetInteractable(true);
    cannotListenNowButton->node.SetActive(isHeard && !data.hideCannotButtons);
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    continueButton->node.SetActive(false);
}

void ScreenExerciseMatching::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    // The pictures are looked up among the cards, so the group must have its data by now. Without
    // pictures the loop does nothing.
    for (auto* picture : matchingGroup->node.GetInChildren<ImageContainerFetched>())
        run.Keep(AwaitPicture(*picture, TavroAnalytics::EventImageLoadingFailedMatchingMode));
}

float ScreenExerciseMatching::GetSkipButtonTooltipWaitTime() const {
    return data.useSltV4Variant ? FlowTutorialController::WaitUntilSkipItemTipMatching
                                : ScreenExercise::GetSkipButtonTooltipWaitTime();
}

// ---- Touches

void ScreenExerciseMatching::OnTouched(MatchingItem& card) {
    switch (card.CurrentState()) {
    case State::Default: return Select(card);
    case State::Selected: audioEffectController->PlayClick(true); return Unselect(card);
    case State::Result:
        // A found card can be heard again as often as the learner likes. One without a sound only
        // leaves a log entry.
        return card.HasSound() ? Listen(card, ListeningTrigger::SecondaryButton)
                               : Log(studyItemEvents.AttemptedInteraction());
    default: return; // it moves, or shows a mistake
    }
}

// Only logs, because the card has already acted when the finger came down.
void ScreenExerciseMatching::OnDragged(const MatchingItem& card) {
    bool isFound = card.CurrentState() == State::MatchedCorrect || card.CurrentState() == State::Result;
    if (!isFound) Log(studyItemEvents.AttemptedInteraction()); // a found card leaves the finger by itself
}

void ScreenExerciseMatching::Select(MatchingItem& card) {
    audioEffectController->PlayClick(true);
    card.SetState(State::Selected);
    if (IsHeard(card.Option())) Listen(card, ListeningTrigger::PrimaryButton);
    if (data.useSltV4Variant) ResetTooltips();

    // Emptied before judging, so that the next touch starts a new pair whatever the verdict is.
    Handle<MatchingItem> first = std::exchange(currentlySelectedItem, nullptr);
    // Two cards of the same column are never judged: after left A, touching left B releases A and
    // keeps B.
    if (first && first->IsLeft() != card.IsLeft()) return JudgePair(*first, card);
    if (first) Unselect(*first);
    // Must come after Unselect, which clears the selection.
    currentlySelectedItem = card;
}

void ScreenExerciseMatching::Unselect(MatchingItem& card) {
    currentlySelectedItem = nullptr;
    card.StopSound();
    card.SetState(State::Default);
}

void ScreenExerciseMatching::Listen(MatchingItem& card, ListeningTrigger trigger) {
    Log(studyItemEvents.EventListened(Model::ListeningType::ListenedModel, trigger, true, card.Id()));
    card.PlaySound();
}

// ---- Pairs

void ScreenExerciseMatching::JudgePair(MatchingItem& first, MatchingItem& second) {
    // The pair is sorted by column, not by touch, so that the log and the group get the left card
    // first in either case.
    auto [left, right] = first.IsLeft() ? std::tie(first, second) : std::tie(second, first);
    // Only the ids count. Where two rows share an id, either partner is right.
    bool isPair = left.Id() == right.Id();
    first.StopSound(); // the second one may be heard to its end
    for (auto* card : {&first, &second})
        card->SetState(isPair ? State::MatchedCorrect : State::MatchedIncorrect);
    // Left 3 with right 5 is logged as "3_5".
    Log(studyItemEvents.EventResult(isPair ? SessionItemResultCode::Correct
                                           : SessionItemResultCode::Incorrect,
                                    std::to_string(left.Id()) + "_" + std::to_string(right.Id()), {}, 0, 0));

    if (isPair) {
        audioEffectController->PlayMatchingExerciseCorrect();
        run.Keep(ShowFound(left, right));
        // Counted at once and not when the cards arrive, so the ending is already under way while
        // the last pair still moves.
        if (++pairsMatched == question->options.size()) OnAllMatched();
    } else {
        audioEffectController->PlayMatchingExerciseIncorrect();
        ++incorrectAttempts;
        // Runs long after this call has returned, so it keeps handles. Only cards that still show
        // the mistake go back, which leaves a locked card locked.
        run.After(mistakeSeconds, [left = Handle(left), right = Handle(right)] {
            for (auto& card : {left, right}) // the learner may have given up meanwhile
                if (card->CurrentState() == State::MatchedIncorrect) card->SetState(State::Default);
        });
    }
}

// The handles are taken by value because the routine goes on after JudgePair has returned. The
// snap has to wait until the cards have arrived.
Routine ScreenExerciseMatching::ShowFound(Handle<MatchingItem> left, Handle<MatchingItem> right) {
    co_await matchingGroup->MoveToResults(left, right);
    audioEffectController->PlayMatchingExerciseSnap();
}

// ---- The end

void ScreenExerciseMatching::OnAllMatched() {
    // One wrong pair still counts as correct, a second one makes the whole question incorrect.
    results->resultCode = incorrectAttempts <= forgivenAttempts ? SessionItemResultCode::Correct
                                                                : SessionItemResultCode::Incorrect;
    DisableSkip();
    HideTooltips();
    // Switched off at once, or the learner could still give up during the half second before
    // Continue appears.
    cannotListenNowButton->SetInteractable(false);
    run.After(endDelay, [this] { ShowContinueButton(); });
}

void ScreenExerciseMatching::CannotListenNow() {
    // Locked first, so that no further pair can be found while the screen ends.
    matchingGroup->Lock();
    ShowContinueButton();
    PostponeListening(continueButton->node, {0, 5});
}

void ScreenExerciseMatching::ShowContinueButton() {
    cannotListenNowButton->node.SetActive(false);
    matchingGroup->AnimateUpwards(endSeconds);
    continueButton->node.SetActive(true);
    // Starts from nothing, since the button is already active when its fade begins.
    continueButtonFade->SetAlpha(0);
    Sequence change;
    // Joined, so the instruction goes while the button comes. The cards rise in the same 0.2
    // seconds.
    change.Append(DOFade(*instruction, 0, endSeconds)).Join(DOFade(*continueButtonFade, 1, endSeconds));
    Change(fading, change);
}

// ---- The mode

static const char* FaultInMatching(const Model::IModeSessionItem& item) {
    // Gives the reason why a question can't be shown, or null if it can. OnQuestion relies on this
    // when it follows row->left without a check.
    auto question = item.As<Model::SessionItemMatching>();
    if (question->options.empty()) return "no pairs";
    std::vector<int> left, right;
    for (auto& row : question->options) {
        // Has to come before the column check, which dereferences both cards.
        if (!row || !row->left || !row->right) return "a row without two cards";
        if (!MatchingItem::CanShow(*row->left, true) || !MatchingItem::CanShow(*row->right, false))
            return "a card that its column can't show";
        left.push_back(row->left->matchId);
        right.push_back(row->right->matchId);
    }
    std::ranges::sort(left);
    std::ranges::sort(right);
    // Sorted, the lists can be compared whatever the order of the rows: 1, 2, 2 against 2, 1, 2
    // passes, 1, 2 against 1, 3 doesn't. Repeated ids are fine if both columns have equally many,
    // and then every card can still find a partner.
    return left == right ? nullptr : "a card without a partner";
}

ExerciseMode MatchingMode() {
    return {.type = Model::ExerciseModeType::Matching,
            .makeScreen = MakeScreen<ScreenExerciseMatching>,
            .faultIn = FaultInMatching,
            .intro = IntroScreenDataEntry{TutorialType::IntroMatching, "lesson-market", Tr("Find the pairs"),
                                          Tr("Tap a card on the left, then its partner on the right.")}};
}

} // namespace Tavro::UI
