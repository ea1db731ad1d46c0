#pragma once

#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// A text button with an icon before its text.
class ButtonTextIcon : public ButtonText {
public:
    using ButtonText::ButtonText;

    struct Data {
        std::optional<std::string> text;
        std::optional<ButtonType> type;
        std::optional<std::string> icon; ///< without one, the old icon stays
        std::function<void()> onPointerClicked;
        TextAlign alignment = TextAlign::Centre;
    };
    void SetData(Data next);

protected:
    void LookOfContent(Build body) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool interactable) override;
    void SetStylingFromType() override;
    void SetInitialColors() override;
    float ContentWidth() const override;

private:
    Handle<Icon> icon;
    Tint iconTint;
    Colour iconColor;
    Colour iconDisabledColor;
};

} // namespace Tavro::UI
