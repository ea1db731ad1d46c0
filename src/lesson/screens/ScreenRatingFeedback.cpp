#include "lesson/screens/ScreenRatingFeedback.h"

#include "engine/text/Label.h"
#include "lesson/screens/ScreenFeedbackThankYou.h"
#include "ui/controls/IconButtons.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI {

static constexpr float thanksSeconds = 1.6f;

void ScreenRatingFeedback::Look(Build b) {
    title = b.At(32, 128, 311, 30, Hold::Centre).Text(Type::h1);
    // Its lower edge gives way to the keyboard.
    feedbackTextArea = b.At(32, 178, 311, 475.5f, Hold::Centre).Add<TextAreaPrimary>();
    sendButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    exitButton = b.At(4, 50, 44, 44, Hold::Top).Named("Exit").Add<IconButtonBasicSmallExit>();
    slidingScreenContainer = slidingScreenContainerFactory->Create(b);

    feedbackTextArea->SetValidator(validator.Shared());
    feedbackTextArea->IsValid().Subscribe(life, [this](bool valid) { sendButton->SetInteractable(valid); });
}

void ScreenRatingFeedback::SetData(Data next) {
    data = std::move(next);
    title->SetText(data.title);
    feedbackTextArea->SetPlaceholder(data.description);
    sendButton->SetData(
        {.text = localizationContext->GetString("Send"), .onPointerClicked = [this] { OnClickSend(); }});
    exitButton->SetData({.onPointerClicked = [this] { OnClickExit(); }});
}

void ScreenRatingFeedback::OnClickSend() {
    if (!HandIn(feedbackTextArea->Text())) return;
    auto& thanks = thankYouFactory->Create(node);
    thanks.SetData({.autoContinue = true});
    slidingScreenContainer->MoveToInitialScreen(thanks);
    Return(thanksSeconds);
}

void ScreenRatingFeedback::OnClickExit() {
    if (HandIn({})) Return(0);
}

bool ScreenRatingFeedback::HandIn(const std::string& text) {
    if (std::exchange(handedIn, true)) return false;
    if (data.onSendFeedback) data.onSendFeedback(text);
    return true;
}

Routine ScreenRatingFeedback::Return(float delay) {
    co_await Seconds(delay);
    if (auto callback = data.onReturnToDashboard) callback();
}

} // namespace Tavro::UI
