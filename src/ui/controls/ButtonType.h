#pragma once

#include "ui/theme/Colours.h"

namespace Tavro::UI {

enum class ButtonType {
    Basic = 0,
    BasicDeleteUser = 1, ///< red text is kept for deleting the account
    BasicDark = 2,
    Primary = 10,
    PrimaryDark = 11,  ///< on night
    PrimaryLight = 12, ///< on blue
    Secondary = 20,
    LinkBlue = 30,
    LinkDark = 31,
    LinkLight = 32,
    MenuItem = 40,
    MenuItemSelection = 41,
    PopoverItem = 50,
    Outline = 60,
    Adjustable = 61, ///< shows a value and changes it
    Custom = 500     ///< keeps the colours that it was given
};

struct ButtonTextStyleData {
    Colour backgroundColor;
    Colour backgroundDisabledColor;
    Colour backgroundPressedColor;
    Colour foregroundColor;
    Colour foregroundDisabledColor;
    Colour textPressedColor;
    bool useShadow = false;
    bool underlineText = false;
    bool disableGraphicChangesOnClick = false;
};

namespace ButtonTypeEntries {
/// Throws `std::out_of_range` for a value that is no type.
ButtonTextStyleData GetColorsForType(ButtonType type);
} // namespace ButtonTypeEntries

/// No background at all.
inline constexpr Colour hiddenColor{0, 0, 0, 0};

} // namespace Tavro::UI
