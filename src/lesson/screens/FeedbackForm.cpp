/*
 * Builds a title, a text field and a send button that stays above the keyboard. The validator
 * decides whether the button can be pressed, and each change of the keyboard's height moves it.
 * SetData clears the field and sets the callback.
 */
#include "lesson/screens/FeedbackForm.h"

#include "engine/input/InputField.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float aboveKeyboard = 14;
constexpr float liftSeconds = 0.1f;

} // namespace

void FeedbackForm::Look(Build b) {
    title = b.At(32, 128, 311, 30, Hold::Top).Text(Type::h1);
    // Its lower edge gives way to the keyboard, and leaves room for the button between the two.
    feedbackTextArea = b.At(32, 178, 311, 411.5f, Hold::TopCentre).Add<TextAreaPrimary>();
    Build place = b.At(32, 700 - roomBelow, 311, 52, Hold::Bottom).Box();
    sendButton = place.Add<ButtonText>();
    sendButtonPlace = place;

    feedbackTextArea->UserInputField().StaySelectedOn(sendButton->node);
    feedbackTextArea->SetValidator(validator.Shared());
    feedbackTextArea->IsValid().Subscribe(life, [this](bool valid) { sendButton->SetInteractable(valid); });
    keyboardHeightHandler->ratioChanged.Subscribe(life, [this](float) { KeepAboveKeyboard(); });
}

void FeedbackForm::KeepAboveKeyboard() {
    // Measured from the button's resting place, which doesn't move, so the lift never feeds back
    // into itself. A reach of 200 lifts by 214; a reach of -50 gives 0, so the button never sinks
    // below its place.
    float height = std::max(0.f, keyboardHeightHandler->ReachAbove(*sendButtonPlace) + aboveKeyboard);
    Change(lift, DOMoveY(sendButton->node, height, liftSeconds));
}

void FeedbackForm::SetData(Data next) {
    title->SetText(next.title);
    feedbackTextArea->ClearInput();
    feedbackTextArea->SetPlaceholder(next.description);
    // The text is read at the tap, not here, where the field has just been cleared.
    sendButton->SetData({.text = localizationContext->GetString("Send"),
                         .onPointerClicked = [this, onSend = std::move(next.onSend)] {
                             if (onSend) onSend(feedbackTextArea->Text());
                         }});
}

} // namespace Tavro::UI
