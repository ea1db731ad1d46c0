/*
 * Gives names to ready-made styles of IconButtonBase. The types add no state or behaviour: each
 * constructor only fills an IconButtonStyle, and some then set plate colours inherited from
 * ButtonBase. Fields that are left out keep the style's defaults, so a change there reaches these
 * buttons too. Styles without field names follow the order size, icon, icon colour, press, plate.
 */
#pragma once

#include "ui/controls/IconButtonBase.h"

/// The round buttons by what they do. A screen may give them another size.
namespace Tavro::UI {

// Has the default icon, the same as the Listen type below, until a caller sets another through
// SetData. At 56 it is 28 wide.
struct IconButtonBasicLarge : IconButtonBase {
    IconButtonBasicLarge() : IconButtonBase({.size = 56}) {}
};
struct IconButtonBasicLargeListen : IconButtonBase {
    IconButtonBasicLargeListen() : IconButtonBase({.size = 56, .icon = Icons::listen}) {}
};
// Takes every default: 44 wide, blue icon, white plate with a soft shadow, no sound.
struct IconButtonBasicSmall : IconButtonBase {
    IconButtonBasicSmall() : IconButtonBase(IconButtonStyle()) {}
};
struct IconButtonBasicSmallListen : IconButtonBase {
    IconButtonBasicSmallListen() : IconButtonBase({.icon = Icons::listen}) {}
};

struct IconButtonBasicMediumBurger : IconButtonBase {
    IconButtonBasicMediumBurger()
        : IconButtonBase({52, Icons::menu, Colours::ink, IconButtonStyle::Press::OnlyClick}) {}
};
struct IconButtonBasicSmallHint : IconButtonBase {
    explicit IconButtonBasicSmallHint(float size = 44)
        : IconButtonBase({size, Icons::hint, Colours::blue, IconButtonStyle::Press::OnlyClick}) {}
};
struct IconButtonBasicSmallUndo : IconButtonBase {
    IconButtonBasicSmallUndo()
        : IconButtonBase({44, Icons::undo, Colours::blue, IconButtonStyle::Press::OnlyClick}) {}
};
// The last value takes the plate away, which also makes the icon a little larger: about 24 of 44
// in place of 22.
struct IconButtonBasicSmallBack : IconButtonBase {
    IconButtonBasicSmallBack()
        : IconButtonBase({44, Icons::back, Colours::ink, IconButtonStyle::Press::OnlyClick, false}) {}
};
// Audible, unlike the back button, so the icon also turns pale under the finger.
struct IconButtonBasicSmallExit : IconButtonBase {
    IconButtonBasicSmallExit()
        : IconButtonBase({44, Icons::close, Colours::ink, IconButtonStyle::Press::Audible, false}) {}
};

/// A blue disc, to hear something. It is quiet itself.
template<class Button = IconButtonBase>
struct IconButtonPrimaryLarge : Button {
    // Button can be any type that is constructed from an IconButtonStyle, such as
    // IconButtonWithSpinner. An iconSize of 0 gives an icon of 36.
    explicit IconButtonPrimaryLarge(const char* icon = Icons::listen, float iconSize = 0)
        : Button({.size = 72,
                  .icon = icon,
                  .iconColour = Colours::white,
                  .press = IconButtonStyle::Press::PlateOnly,
                  .iconSize = iconSize}) {
        // Without this-> the name isn't looked up in Button, as the base depends on the template
        // parameter.
        this->backgroundColor = Colours::blue;
        this->backgroundPressedColor = Colours::bluePressed;
    }
};

/// On a bubble. The plate lies flat and stays white: a pale one couldn't be seen there.
template<class Button = IconButtonBase>
struct IconButtonOnBubble : Button {
    // The shadow is clear, so SetShadow has no opacity to scale and the plate stays flat. The
    // press shows in the icon alone, which turns pale.
    explicit IconButtonOnBubble(const char* icon)
        : Button({.icon = icon, .shadow = {.colour = Colours::clear}}) {
        this->backgroundDisabledColor = this->backgroundPressedColor = Colours::white;
    }
};

// On night.
struct IconButtonSecondarySmallBack : IconButtonBase {
    IconButtonSecondarySmallBack()
        : IconButtonBase({44, Icons::back, Colours::white, IconButtonStyle::Press::NoPlate, false}) {}
};
// Differs from the dark exit button under the finger too: it clicks, but the icon keeps its
// colour.
struct IconButtonSecondarySmallExit : IconButtonBase {
    IconButtonSecondarySmallExit()
        : IconButtonBase({44, Icons::close, Colours::white, IconButtonStyle::Press::NoPlate, false}) {}
};

} // namespace Tavro::UI
