/*
 * Holds the table of looks, one row for each button type, from which the buttons copy their
 * colours and flags. Rows are filled by position in the order of the fields of
 * ButtonTextStyleData, so moving a field there changes the meaning of every row. Flags left out at
 * the end of a row are false.
 */
#include "ui/controls/ButtonType.h"

#include <stdexcept>
#include <string>

namespace Tavro::UI::ButtonTypeEntries {
namespace {

using namespace Colours;

constexpr Colour none = hiddenColor;
constexpr Colour pressedOnNight = Colour::Hex(0x116EE5);
constexpr Colour offOnNight = Colour::Hex(0x042F64);
constexpr Colour offTextOnNight = Colour::Hex(0x1F45C3, 0x75 / 255.f);
constexpr Colour offOnBlue = Colour::Hex(0xB5D8FF);
constexpr Colour pressedBasicDark = Colour::Hex(0xE5E5E5);

// Names for `true`, so that a row shows which flag it sets. They don't choose the position: an
// underline still needs a `false` for the shadow before it.
constexpr bool shadow = true;
constexpr bool underline = true;
constexpr bool still = true;

} // namespace

ButtonTextStyleData GetColorsForType(ButtonType type) {
    switch (type) {
    // plate, off, pressed, text, off, pressed
    case ButtonType::Basic: return {white, pale, pale, ink, off, off, shadow};
    case ButtonType::BasicDeleteUser: return {white, pale, pale, red, off, off, shadow};
    case ButtonType::BasicDark: return {white, pale, pressedBasicDark, ink, off, ink.WithAlpha(0x4C / 255.f)};
    case ButtonType::Primary: return {blue, pale, bluePressed, white, off, white};
    case ButtonType::PrimaryDark:
        return {blue, offOnNight, pressedOnNight, white, offTextOnNight, white.WithAlpha(0x7F / 255.f)};
    case ButtonType::PrimaryLight: return {blue, offOnBlue, bluePressed, white, white, white};
    case ButtonType::Secondary: return {night, pale, nightPressed, white, off, white};
    // When off, the text goes to `none` too, so nothing of this link is seen; the other two links
    // keep a text in `off`.
    case ButtonType::LinkBlue: return {none, none, none, blue, none, blue, false, underline};
    case ButtonType::LinkDark: return {none, none, none, black, off, black, false, underline};
    case ButtonType::LinkLight: return {none, none, none, white, off, white, false, underline};
    case ButtonType::MenuItem: return {none, none, none, ink, none, ink, false, false, still};
    case ButtonType::MenuItemSelection: return {none, none, none, steel, none, steel, false, false, still};
    case ButtonType::PopoverItem: return {none, none, none, steel, none, steel, false, false, still};
    case ButtonType::Outline: return {white, white, white, blue, off, blue};
    case ButtonType::Adjustable: return {sky, pale, skyDeep, blue, off, blue};
    case ButtonType::Custom: return {none, none, none, none, none, none};
    }
    // Reached by a number cast to the enum that has no case, such as 3.
    throw std::out_of_range("There is no button type " + std::to_string(int(type)));
}

} // namespace Tavro::UI::ButtonTypeEntries
