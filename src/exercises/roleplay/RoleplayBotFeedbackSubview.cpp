/*
 * Switches between two full-size panels, a form for a remark and a page of thanks. SetData shows
 * the form; sending passes the text on, swaps the panels and starts a routine that plays the tick
 * and the sound and then goes back. The link under the form goes back at once. Both ways end in
 * Return, which gives up the stored callback, so it runs at most once for each SetData.
 */
#include "exercises/roleplay/RoleplayBotFeedbackSubview.h"

#include "engine/text/Label.h"
#include "lesson/QuietLink.h"
#include "lesson/screens/FeedbackForm.h"
#include "ui/controls/IconBadges.h"

namespace Tavro::UI {
namespace {

constexpr float roomForLink = 52;
constexpr float tickDelay = 0.5f;
constexpr float soundDelay = 0.6f;
constexpr float thanksSeconds = 1.6f;

} // namespace

void RoleplayBotFeedbackSubview::Look(Build b) {
    Build panel = b.Inset({}).Box();
    form = panel.Inset({}).Add<FeedbackForm>(roomForLink);
    backLink = panel.At(32, 708, 311, 44, Hold::Bottom).Add<QuietLink>();
    feedbackPanel = panel;

    Build thanks = b.Inset({}).Box();
    iconBadgeCompleteTick = thanks.At(143.5f, 290, 88, 88, Hold::Centre).Add<IconBadgeCompleteTick>();
    thanks.At(32, 402, 311, 30, Hold::Centre).Translated(Type::h1.Centred(), Tr("Thank you for telling us!"));
    thankYouPanel = thanks;
}

void RoleplayBotFeedbackSubview::SetData(Data next) {
    data = std::move(next);
    ShowThanks(false);
    form->SetData({.title = data.title, .description = data.description, .onSend = [this](auto& text) {
                       OnClickSend(text);
                   }});
    backLink->SetData({.text = localizationContext->GetString("Back to the conversation"),
                       .onPointerClicked = [this] { Return(); }});
}

void RoleplayBotFeedbackSubview::ShowThanks(bool shown) {
    feedbackPanel->SetActive(!shown);
    thankYouPanel->SetActive(shown);
}

void RoleplayBotFeedbackSubview::OnClickSend(const std::string& text) {
    lessonFeedback->SendRemark("Inaccurate Feedback View\n" + text);
    ShowThanks(true);
    ThankAndReturn();
}

Routine RoleplayBotFeedbackSubview::ThankAndReturn() {
    iconBadgeCompleteTick->DOAnimation(tickDelay);
    co_await Seconds(soundDelay);
    audioEffectController->PlayThankYou();
    // The whole stay is counted from the start of the routine, so the wait before the sound comes
    // off: 1.6 - 0.6 leaves 1 second.
    co_await Seconds(thanksSeconds - soundDelay);
    Return();
}

void RoleplayBotFeedbackSubview::Return() {
    tavroEventSystem->IgnoreDoubleTap();
    // Emptied before the call: a second Return finds nothing to run.
    if (auto callback = std::exchange(data.onGiveFeedbackComplete, nullptr)) callback();
}

} // namespace Tavro::UI
