/*
 * Holds back the confirming button for 15 seconds after Show, and fades the buttons apart from the
 * pane. The countdown lives in a slot that Show fills and both ways of hiding empty. SetData has
 * to come before Show, because the countdown builds its labels from the stored text.
 */
#include "ui/overlays/PopupDeleteUser.h"

#include "engine/draw/Group.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr int cooldownSeconds = 15;
constexpr float buttonFadeDuration = 0.5f;
constexpr float buttonFadeOutDuration = 0.3f;
constexpr float buttonsComeAfter = 0.06f;
constexpr float paneGoesAfter = 0.1f;

} // namespace

void PopupDeleteUser::LookOfPane(Build pane) {
    PopupGeneric::LookOfPane(pane);
    buttonCanvasGroup = buttons->Add<Engine::Group>();
}

void PopupDeleteUser::SetData(Data next) {
    // Without a handler from the caller, a cancelled or closed popup removes itself, while a
    // confirmed one stays.
    if (!next.onFadedOut)
        next.onFadedOut = [this] {
            if (hasBeenCanceledOrClosed) node.Destroy();
        };
    buttonText = next.buttonText;
    PopupGeneric::SetData(std::move(next));
}

void PopupDeleteUser::Show() {
    PopupGeneric::Show();
    continueButton->SetInteractable(false);
    deleteUserCooldown = CountDown();
}

Routine PopupDeleteUser::CountDown() {
    // Shows "(15)" down to "(1)", a second each; the button works again one frame after the plain
    // text is back.
    for (int left = cooldownSeconds; left > 0; --left) {
        continueButton->SetText(buttonText + " (" + std::to_string(left) + ")");
        co_await Seconds(1);
    }
    continueButton->SetText(buttonText);
    co_await NextFrame();
    continueButton->SetInteractable(true);
}

void PopupDeleteUser::Hide() {
    PopupGeneric::Hide();
    // Otherwise the countdown would run on and enable the button of a hidden popup.
    deleteUserCooldown = Routine();
}

void PopupDeleteUser::ForceHide() {
    deleteUserCooldown = Routine();
    PopupGeneric::ForceHide();
}

void PopupDeleteUser::Cancel() {
    // Doesn't tell onClose. The flag comes before Hide, as the dimmer's fade and the default
    // onFadedOut depend on it.
    hasBeenCanceledOrClosed = true;
    Hide();
}

void PopupDeleteUser::OnShowing(bool fromNothing) {
    PopupGeneric::OnShowing(fromNothing);
    if (fromNothing) buttonCanvasGroup->SetAlpha(0);
}

Sequence PopupDeleteUser::AnimateIn() {
    Sequence in = PopupGeneric::AnimateIn();
    in.Insert(buttonsComeAfter,
              DOFade(*buttonCanvasGroup, 1, buttonFadeDuration).Ease(animationParams->popupPaneEase));
    return in;
}

Sequence PopupDeleteUser::AnimateOut() {
    Sequence out;
    out.Append(DOFade(*buttonCanvasGroup, 0, buttonFadeOutDuration).Ease(animationParams->popupPaneEase));
    // The pane starts 0.1 seconds in, when the buttons still have 0.2 of their 0.3 to go.
    out.Insert(paneGoesAfter, PopupGeneric::AnimateOut());
    return out;
}

} // namespace Tavro::UI
