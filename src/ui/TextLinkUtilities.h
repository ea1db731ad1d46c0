#pragma once

#include "engine/draw/Colour.h"
#include "engine/layout/Geometry.h"
#include "ui/Engine.h"

#include <optional>
#include <string>
#include <string_view>

namespace Engine {
class Label;
class Node;
struct Pointer;
struct TextLink;
} // namespace Engine

namespace Tavro::UI {

/// Links in texts: marks them, and finds the one that was touched.
namespace TextLinkUtilities {

inline constexpr auto defaultFont = "OpenSans-Regular SDF";

struct LinkStyle {
    Colour LinkTextColor;
    Colour LinkHighlighColor;
    std::optional<Colour> UnderlineColor; ///< the text's without one
    Edges LinkHighlightPadding;
    std::optional<float> LinkHighlightRadius; ///< the text's own without one
};

// `text` is markup: escape what a person typed.
std::string ConvertToLink(std::string_view text, std::string_view key, Colour colour,
                          std::string_view font = defaultFont);
std::string ConvertToLink(std::string_view text, std::string_view key, Colour colour, Colour underlineColour,
                          std::string_view font = defaultFont);
std::string ConvertToLink(std::string_view text, std::string_view key, const LinkStyle& style,
                          std::string_view font = defaultFont);

/// Null when none is there. Valid until the text changes. With a `reach`, the nearest link counts that isn't
/// farther from the finger.
const TextLink* FindClickedTextLink(const Label& label, const Pointer& pointer, float reach = 0);
const TextLink* GetFirstLink(const Label& label);

/// The middle of the part of a link that stands on its first line, at the baseline, in the space of
/// `container`.
Vec2 GetLinkHorizontalCenterVerticalBaselineInParentRectangle(const TextLink& link, const Label& label,
                                                              const Node& container);

} // namespace TextLinkUtilities
} // namespace Tavro::UI
