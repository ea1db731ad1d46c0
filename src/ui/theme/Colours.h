#pragma once

#include "engine/draw/Colour.h"
#include "ui/Engine.h"

/// The app's colours. A look takes them by name, never by their numbers.
namespace Tavro::UI::Colours {

using Engine::Colours::black;
using Engine::Colours::clear;
using Engine::Colours::white;

inline constexpr auto ink = Colour::Hex(0x050505);   ///< text
inline constexpr auto slate = Colour::Hex(0x646774); ///< secondary text, translations
inline constexpr auto steel = Colour::Hex(0x7D8191); ///< quiet icons
inline constexpr auto rest = Colour::Hex(0xAAAEBA);  ///< locked and idle icons
inline constexpr auto off = Colour::Hex(0xC3C3C3);   ///< text of disabled and pressed things
inline constexpr auto pale = Colour::Hex(0xF3F3F3);  ///< their plate; other people's bubbles
inline constexpr auto stone = Colour::Hex(0xE7E7E7); ///< weeks and days to come
inline constexpr auto stoneNumber = Colour::Hex(0x727890);
inline constexpr auto track = Colour::Hex(0xE3EAF3); ///< bar tracks, field lines, skeletons
inline constexpr auto dot = Colour::Hex(0xB9CBE2);   ///< open gaps, days to come, switch off

inline constexpr auto blue = Colour::Hex(0x007AFF); ///< every action, links, typed text
inline constexpr auto bluePressed = Colour::Hex(0x3991FF);
inline constexpr auto barBlue = Colour::Hex(0x127AFC);   ///< progress in new content
inline constexpr auto reviewRed = Colour::Hex(0xFF5C5C); ///< progress in the review part
inline constexpr auto lightBlue = Colour::Hex(0x70B4FF); ///< second ring, end of the blink
inline constexpr auto skyDeep = Colour::Hex(0xCCE4FF);   ///< outlines, halos, lesson line
inline constexpr auto sky = Colour::Hex(0xE0EFFF);       ///< own bubbles, typed text's plate, icon discs
inline constexpr auto air = Colour::Hex(0xF3F8FF);       ///< dashboard pages, quiet panels, blanked options

// A verdict always has an icon as well as a colour.
inline constexpr auto green = Colour::Hex(0x0CB531); ///< right
inline constexpr auto leaf = Colour::Hex(0x0A6B20);  ///< text on mint
inline constexpr auto mint = Colour::Hex(0xCCFFD7);
inline constexpr auto red = Colour::Hex(0xF44646);   ///< wrong; also recording
inline constexpr auto brick = Colour::Hex(0xB3261E); ///< text on blush, error lines
inline constexpr auto blush = Colour::Hex(0xFFE8E8);
inline constexpr auto sun = Colour::Hex(0xFFBA26);   ///< nearly right, stars, warnings, joy
inline constexpr auto honey = Colour::Hex(0x8A5200); ///< text on cream
inline constexpr auto cream = Colour::Hex(0xFCEFC5);
inline constexpr auto failedLine = Colour::Hex(0xE09A47); ///< a chat line on cream that wasn't understood

inline constexpr auto night = Colour::Hex(0x29324A); ///< lesson splash, tooltips, shadows, dimmers
inline constexpr auto nightPressed = Colour::Hex(0x343A47);

} // namespace Tavro::UI::Colours
