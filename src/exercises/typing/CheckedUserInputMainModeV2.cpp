/*
 * Runs one typed answer from an empty field to its verdict. SetData hands the field its limits and
 * callbacks, SetInputActiveDelayed brings the keyboard, and a submission has the text checked,
 * shows the marked result and passes it on. The slot `activation` holds the one opening that is
 * still to come, so assigning to it replaces or cancels that. Opening the keyboard forbids the
 * downwards offset and the loss of focus; submission and CleanUp allow both again.
 */
#include "exercises/typing/CheckedUserInputMainModeV2.h"

#include "engine/scene/Stage.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"

namespace Tavro::UI {

static constexpr size_t usualLength = 26; // in 16-bit units

void CheckedUserInputMainModeV2::Look(Build b) {
    userAnswerField = b.Inset({}).Add<ChunkInput>();
}

void CheckedUserInputMainModeV2::SetData(Data next) {
    data = std::move(next);
    hasUserEnteredText = false;
    // Only an allowance above the usual one scrolls: 30 units do, 26 don't, and then the letters
    // shrink instead.
    size_t longest = LongestAnswer(usualLength, data.targetAnswer, data.alternativeAnswers);
    userAnswerField->SetData({.longestText = longest,
                              .scrolls = longest > usualLength,
                              .maySubmit = [](const std::string& text) { return !Unicode::IsBlank(text); },
                              .doOnEndEdit = [this] { OnAnswerFieldEditEnd(); },
                              .doOnValueChanged = [this] { OnAnswerFieldValueChanged(); },
                              .doOnClicked = data.trackInputFieldClicked,
                              .doOnSubmit = [this] { OnAnswerFieldValueSubmitted(); }});
}

// ---- The keyboard

void CheckedUserInputMainModeV2::SetInputActiveDelayed(float delay, std::function<void()> onActivated) {
    if (!Active()) return log.Warning("The input can't be activated: its screen isn't shown");
    activation = ActivateLater(delay, std::move(onActivated));
}

Routine CheckedUserInputMainModeV2::ActivateLater(float delay, std::function<void()> onActivated) {
    co_await Seconds(delay);
    ActivateInput();
    if (onActivated) onActivated();
}

void CheckedUserInputMainModeV2::ActivateInput() {
    // Counts as input, so that a wait for the first keystroke is measured from here and not from
    // the answer before.
    lastInputTimeStamp = node.stage.motion.Now();
    userAnswerField->ActivateInput();
    userAnswerField->SetShouldBlockKeyboardDeselect(true);
    keyboardOffsets->ChangeDownwardsOffsetAllowed(false);
}

void CheckedUserInputMainModeV2::CleanUp() {
    // Cancelled first, or an opening that still waits would bring the keyboard back after it was
    // closed.
    activation = Routine();
    userAnswerField->SetShouldBlockKeyboardDeselect(false);
    userAnswerField->DeactivateField();
    keyboardOffsets->ChangeDownwardsOffsetAllowed(true);
}

// ---- Typing

void CheckedUserInputMainModeV2::OnAnswerFieldValueChanged() {
    hasUserEnteredText |= !UserAnswerText().empty();
    lastInputTimeStamp = node.stage.motion.Now();
}

void CheckedUserInputMainModeV2::OnAnswerFieldEditEnd() {
    log.Verbose("MainModeV2 OnAnswerFieldEditEnd");
    // The Done key ends the editing, too. Its submission follows at once and cancels this.
    SetInputActiveDelayed(untilKeyboardReturns);
}

void CheckedUserInputMainModeV2::OnAnswerFieldValueSubmitted() {
    log.Verbose("MainModeV2 OnAnswerFieldValueSubmitted");
    userAnswerField->SetShouldBlockKeyboardDeselect(false);
    // The end of editing has just planned to bring the keyboard back. Left alone, ActivateInput
    // would run in half a second and forbid the downwards offset again, beside a field that
    // already shows its verdict.
    activation = Routine();

    auto results = CheckTypedAnswer(UserAnswerText(), data.targetAnswer, data.alternativeAnswers,
                                    data.hasListened && data.hasListened());
    if (results.answerResultCode == Model::SessionItemResultCode::Correct)
        userAnswerField->ShowCorrectAnswer(results.markup);
    else
        userAnswerField->ShowWrongAnswer(results.markup);

    keyboardOffsets->ChangeDownwardsOffsetAllowed(true);
    if (data.onUserInputChecked) data.onUserInputChecked(results);
}

void CheckedUserInputMainModeV2::RevealCorrectAnswer(bool useNeutral) {
    // The answer is plain text but the field shows markup, so its special characters are escaped.
    userAnswerField->ShowCorrectAnswer(EscapeMarkup(data.targetAnswer), useNeutral);
}

} // namespace Tavro::UI
