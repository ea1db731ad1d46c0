/*
 * Collects a text once and then leads back. Both the form's send and the exit button go through
 * HandIn, whose flag lets only the first of them pass, so feedback and return each happen at most
 * once. Sending also slides in a thank-you screen before the delayed return.
 */
#include "lesson/screens/ScreenRatingFeedback.h"

#include "lesson/screens/FeedbackForm.h"
#include "lesson/screens/ScreenFeedbackThankYou.h"
#include "ui/controls/IconButtons.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI {

static constexpr float thanksSeconds = 1.6f;

void ScreenRatingFeedback::Look(Build b) {
    form = b.Inset({}).Add<FeedbackForm>();
    exitButton = b.At(4, 50, 44, 44, Hold::Top).Named("Exit").Add<IconButtonBasicSmallExit>();
    slidingScreenContainer = slidingScreenContainerFactory->Create(b);
}

void ScreenRatingFeedback::SetData(Data next) {
    data = std::move(next);
    form->SetData({.title = data.title, .description = data.description, .onSend = [this](auto& text) {
                       OnClickSend(text);
                   }});
    exitButton->SetData({.onPointerClicked = [this] { OnClickExit(); }});
}

void ScreenRatingFeedback::OnClickSend(const std::string& text) {
    if (!HandIn(text)) return;
    auto& thanks = thankYouFactory->Create(node);
    thanks.SetData({.autoContinue = true});
    slidingScreenContainer->MoveToInitialScreen(thanks);
    Return(thanksSeconds);
}

void ScreenRatingFeedback::OnClickExit() {
    // An exit click while the thanks are up is turned away here, and the pending Return goes on.
    if (HandIn({})) Return(0);
}

bool ScreenRatingFeedback::HandIn(const std::string& text) {
    // The flag is set before the callback runs, so a click that comes in during it is turned away
    // as well.
    if (std::exchange(handedIn, true)) return false;
    if (data.onSendFeedback) data.onSendFeedback(text);
    return true;
}

Routine ScreenRatingFeedback::Return(float delay) {
    co_await Seconds(delay);
    if (auto callback = data.onReturnToDashboard) callback();
}

} // namespace Tavro::UI
