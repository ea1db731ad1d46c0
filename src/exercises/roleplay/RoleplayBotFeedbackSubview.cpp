#include "exercises/roleplay/RoleplayBotFeedbackSubview.h"

#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void RoleplayBotFeedbackSubview::Look(Build b) {
    title = b.At(32, 128, 311, 30, Hold::Centre).Text(Type::h1);
    feedbackTextArea = b.At(32, 178, 311, 475.5f, Hold::Centre).Add<TextAreaPrimary>();
    sendButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    feedbackTextArea->SetValidator(generalValidator.Shared());
    feedbackTextArea->IsValid().Subscribe(life, [this](bool valid) { sendButton->SetInteractable(valid); });
}

void RoleplayBotFeedbackSubview::SetData(Data next) {
    data = std::move(next);
    title->SetText(data.title);
    feedbackTextArea->ClearInput();
    feedbackTextArea->SetPlaceholder(data.description);
    sendButton->SetData(
        {.text = localizationContext->GetString("Send"), .onPointerClicked = [this] { OnClickSend(); }});
}

void RoleplayBotFeedbackSubview::OnClickSend() {
    if (auto callback = data.onGiveFeedbackComplete) callback();
}

} // namespace Tavro::UI
