/*
 * Builds a pane with a title, a text and a column of two buttons, then fills it from one data
 * struct. SetData hands the callbacks to the base popup and the rest to the widgets, so the pane
 * has to be built before it. Show only brings up what SetData has put in place; ShowMessage does
 * both in that order.
 */
#include "ui/overlays/PopupGeneric.h"

#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr float titleToText = 12;
constexpr float buttonGap = 8;

} // namespace

void PopupGeneric::LookOfPane(Build pane) {
    Build texts = Texts(pane, {.gap = titleToText});
    title = texts.Text(Type::h2.Centred());
    text = texts.Text(Type::body.In(Colours::slate).Centred());
    LookOfMore(texts);

    Build row = pane.Named("Buttons").Column({.gap = buttonGap});
    buttons = row;
    continueButton = row.Add<ButtonText>(firstType);
    secondButton = row.Add<ButtonText>(secondType);
    secondButton->node.SetActive(false);
}

void PopupGeneric::SetData(Data next) {
    MoveToCanvas();
    // Only the default destroys the node. A caller with a handler of its own decides there what
    // becomes of the popup.
    if (!next.onFadedOut) next.onFadedOut = [this] { node.Destroy(); };
    Popup::SetData({std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                    std::move(next.onFadedOut), next.dimBackgroundBehaviour});
    if (next.titleText) title->SetText(*next.titleText);
    if (next.contentText) text->SetText(*next.contentText);
    continueButton->SetData(
        {.text = next.buttonText, .type = next.continueButtonStyle, .onPointerClicked = [this] { OnOK(); }});

    secondButtonAction = std::move(next.secondButtonAction);
    // Set both ways, so that a popup filled again without an action loses the button it had.
    secondButton->node.SetActive(secondButtonAction != nullptr);
    if (secondButtonAction)
        secondButton->SetData({.text = next.secondButtonText,
                               .type = next.secondaryButtonStyle,
                               .onPointerClicked = [this] { SecondAction(); }});
}

void PopupGeneric::SecondAction() {
    // Runs a copy, as the action may fill this popup again or destroy it, and either would replace
    // the function while it runs.
    if (auto action = secondButtonAction) action();
}

void PopupGeneric::ShowMessage(std::string title, std::string message) {
    auto hide = [this] { Hide(); };
    SetData({.titleText = std::move(title),
             .contentText = std::move(message),
             .buttonText = localizationContext->GetString("Ok"),
             .onOk = hide,
             .onClose = hide});
    Show();
}

void PopupGeneric::Show() {
    log.Information("popup");
    audioEffectController->PlayPopup();
    MoveToCanvas();
    Popup::Show();
}

} // namespace Tavro::UI
