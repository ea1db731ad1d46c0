#pragma once

#include "ui/controls/ButtonBase.h"

#include <optional>

namespace Tavro::UI {

/// What a round icon button looks like, and what it does under the finger.
struct IconButtonStyle {
    enum class Press {
        Quiet,     ///< icon and plate turn pale
        Audible,   ///< the same with a click
        OnlyClick, ///< a click, and the icon stays as it is
        NoPlate,   ///< the same for icons without a plate, also when it is switched off
        PlateOnly  ///< the plate takes its colour, quietly; the icon stays as it is
    };

    float size = 44;
    const char* icon = Icons::listen;
    Colour iconColour = Colours::blue;
    Press press = Press::Quiet;
    bool plate = true;
    Shadow shadow = Shadows::soft; ///< the plate's, while the button works
    float iconSize = 0;            ///< 0 is half the button's
};

class IconButtonBase : public ButtonBase {
public:
    explicit IconButtonBase(const IconButtonStyle& style = {}) : style(style) {}

    struct Data {
        std::optional<std::string> icon; ///< without one, the old icon stays
        std::function<void()> onPointerClicked;
    };
    void SetData(Data next);

protected:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool interactable) override;
    /// The shadow, if the plate has one; 0 hides it.
    void SetShadow(float alpha);
    float ShadowAlpha() const;

    IconButtonStyle style;
    Handle<Icon> icon;
    Tint iconTint;
    Handle<Shape> plate;
};

} // namespace Tavro::UI
