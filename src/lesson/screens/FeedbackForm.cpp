#include "lesson/screens/FeedbackForm.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void FeedbackForm::Look(Build b) {
    title = b.At(32, 128, 311, 30, Hold::Centre).Text(Type::h1);
    // Its lower edge gives way to the keyboard.
    feedbackTextArea = b.At(32, 178, 311, 475.5f - roomBelow, Hold::Centre).Add<TextAreaPrimary>();
    sendButton = b.At(32, 700 - roomBelow, 311, 52, Hold::Bottom).Add<ButtonText>();

    feedbackTextArea->SetValidator(validator.Shared());
    feedbackTextArea->IsValid().Subscribe(life, [this](bool valid) { sendButton->SetInteractable(valid); });
}

void FeedbackForm::SetData(Data next) {
    title->SetText(next.title);
    feedbackTextArea->ClearInput();
    feedbackTextArea->SetPlaceholder(next.description);
    sendButton->SetData({.text = localizationContext->GetString("Send"),
                         .onPointerClicked = [this, onSend = std::move(next.onSend)] {
                             if (onSend) onSend(feedbackTextArea->Text());
                         }});
}

} // namespace Tavro::UI
