#pragma once

#include "engine/text/TextStyle.h"
#include "ui/controls/ButtonBase.h"
#include "ui/controls/ButtonType.h"

#include <optional>

namespace Tavro::UI {

/// A button with a text on it.
class ButtonBaseText : public ButtonBase {
public:
    struct Data {
        std::optional<std::string> text; ///< without one, the old text stays
        std::function<void()> onPointerClicked;
        TextAlign alignment = TextAlign::Centre;
    };
    void SetData(Data next);
    virtual void SetText(std::string_view markup);
    Label& TextLabel() const { return *label; }

protected:
    Handle<Label> label;
    Tint labelTint;
};

/// The app's buttons. A screen names a type and never sets colours.
class ButtonText : public ButtonBaseText {
public:
    explicit ButtonText(ButtonType type = ButtonType::Primary) : buttonType(type) {}

    struct Data {
        std::optional<std::string> text;
        std::optional<ButtonType> type; ///< without one, the old type stays
        std::function<void()> onPointerClicked;
        TextAlign alignment = TextAlign::Centre;
    };
    void SetData(Data next);
    void SetText(std::string_view markup) override;
    void SetWidth(float width);
    ButtonType Type() const { return buttonType; }

protected:
    void Look(Build b) override;
    /// What stands on the plate, below `visibleGraphic`.
    virtual void LookOfContent(Build body);
    void OnCreated() override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool interactable) override;
    virtual void SetStylingFromType();
    virtual void SetInitialColors();
    /// The width that the text and what stands beside it need.
    virtual float ContentWidth() const;

    ButtonTextStyleData style;
    ButtonType buttonType;

private:
    void FitWidth();

    Handle<Node> visibleGraphic; ///< gives way to the finger; the touch area stays
    Handle<Shape> plate;
    float ownWidth = 0;
};

} // namespace Tavro::UI
