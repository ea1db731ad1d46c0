#pragma once

#include "core/log/Logger.h"
#include "ui/AudioEffectController.h"
#include "ui/overlays/Popup.h"

namespace Tavro::UI {

/// A title, a text, and one or two buttons. Once it has faded out it is gone, unless its data says otherwise.
class PopupGeneric : public Popup {
public:
    explicit PopupGeneric(ButtonType first = ButtonType::Primary, ButtonType second = ButtonType::LinkDark)
        : firstType(first), secondType(second) {}

    struct Data {
        // Texts are marked up. Without one, the old text stays.
        std::optional<std::string> titleText;
        std::optional<std::string> contentText;
        std::string buttonText;
        std::string secondButtonText;
        std::function<void()> secondButtonAction; ///< without it there is no second button
        std::optional<ButtonType> continueButtonStyle;
        std::optional<ButtonType> secondaryButtonStyle;
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
        DimBackgroundBehaviour dimBackgroundBehaviour = DimBackgroundBehaviour::EnabledAndAlwaysFadeOut;
    };
    void SetData(Data next);
    void Show() override;
    /// A title, a text and "Ok".
    void ShowMessage(std::string title, std::string message);
    void SecondAction();

protected:
    void LookOfPane(Build pane) override;
    /// Below the text.
    virtual void LookOfMore(Build /*texts*/) {}

    Handle<Label> title;
    Handle<Label> text;
    Handle<Node> buttons;
    Handle<ButtonText> secondButton;
    Inject<AudioEffectController> audioEffectController;

private:
    static constexpr Logger log = LogFactory::Create<PopupGeneric>();

    ButtonType firstType;
    ButtonType secondType;
    std::function<void()> secondButtonAction;
};

} // namespace Tavro::UI
