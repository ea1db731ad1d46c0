/*
 * Builds the markup of links and finds links in a label that is laid out. The overloads of
 * `ConvertToLink` all end in `Wrap`; the one with a style first puts a highlight around the text.
 * The finders read the label's layout, whose boxes and baselines are relative to `LayoutOrigin`,
 * so points are converted on their way in and out.
 */
#include "ui/TextLinkUtilities.h"

#include "engine/input/Pointer.h"
#include "engine/scene/Node.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <cstdio>

namespace Tavro::UI::TextLinkUtilities {
namespace {

// `%g` drops trailing zeros, so 4.0 becomes "4" and 2.5 stays "2.5".
std::string Number(float value) {
    char text[32];
    std::snprintf(text, sizeof text, "%g", value);
    return text;
}

// `underline` is a whole opening tag, which lets callers choose one with or without a colour. Key
// and font go in as they are, so neither may contain characters that would end its tag.
std::string Wrap(std::string_view text, std::string_view key, Colour colour, std::string_view underline,
                 std::string_view font) {
    std::string link = "<font=\"";
    link.append(font).append("\"><link=").append(key).append("><color=#").append(HexOf(colour)).append(">");
    link.append(underline).append(text).append("</u></color></mark></link></font>");
    return link;
}

} // namespace

std::string ConvertToLink(std::string_view text, std::string_view key, Colour colour, std::string_view font) {
    return Wrap(text, key, colour, "<u>", font);
}

std::string ConvertToLink(std::string_view text, std::string_view key, Colour colour, Colour underlineColour,
                          std::string_view font) {
    return Wrap(text, key, colour, "<u color=#" + HexOf(underlineColour) + ">", font);
}

std::string ConvertToLink(std::string_view text, std::string_view key, const LinkStyle& style,
                          std::string_view font) {
    // Padding is written as left, top, right, bottom. Without a radius the attribute is left out
    // altogether, rather than written as zero.
    const Edges& p = style.LinkHighlightPadding;
    std::string marked = "<mark color=#" + HexOf(style.LinkHighlighColor) + " padding=\"" + Number(p.left) +
                         "," + Number(p.top) + "," + Number(p.right) + "," + Number(p.bottom) + "\"" +
                         (style.LinkHighlightRadius ? " radius=" + Number(*style.LinkHighlightRadius) : "") +
                         ">" + std::string(text) + "</mark>";
    if (!style.UnderlineColor) return ConvertToLink(marked, key, style.LinkTextColor, font);
    return ConvertToLink(marked, key, style.LinkTextColor, *style.UnderlineColor, font);
}

const TextLink* FindClickedTextLink(const Label& label, const Pointer& pointer, float reach) {
    if (auto* hit = label.LinkAt(pointer.position)) return hit;
    // Brings the pointer into the space of the character boxes, which the distances below rely on.
    Vec2 point = label.node.rect.FromCanvas(pointer.position) - label.LayoutOrigin();
    const TextLink* nearest = nullptr;
    for (const TextLink& link : label.Layout().Links()) {
        for (int i = link.characters.first; i < link.characters.End(); ++i) {
            const Rect& box = label.Layout().Characters()[i].box;
            // The point of the box nearest to the finger: for a box from 0 to 10 across and 0 to 8
            // up, a touch at (15, 5) gives (10, 5), a distance of 5.
            Vec2 border{std::clamp(point.x, box.x, box.Right()), std::clamp(point.y, box.y, box.Top())};
            float distance = (point - border).Length();
            // `reach` shrinks to the best distance so far, so on a tie the earlier link stays.
            // With a reach of 0 nothing passes here, and only a direct hit counts.
            if (distance >= reach) continue;
            reach = distance;
            nearest = &link;
        }
    }
    return nearest;
}

const TextLink* GetFirstLink(const Label& label) {
    auto links = label.Layout().Links();
    return links.empty() ? nullptr : &links.front();
}

// The link must come from this label's present layout and have at least one character, since its
// indices are used on the label's characters.
Vec2 GetLinkHorizontalCenterVerticalBaselineInParentRectangle(const TextLink& link, const Label& label,
                                                              const Node& container) {
    auto characters = label.Layout().Characters();
    const TextCharacter& first = characters[link.characters.first];
    float right = first.box.Right();
    // Stops where the line changes: a link that runs from 20 to 60 and then wraps gives a middle
    // of 40, whatever follows on the next line.
    for (int i = link.characters.first; i < link.characters.End() && characters[i].line == first.line; ++i)
        right = characters[i].box.Right();
    Vec2 point = label.LayoutOrigin() + Vec2{(first.box.x + right) / 2, first.baseline};
    return container.rect.FromCanvas(label.node.rect.ToCanvas(point));
}

} // namespace Tavro::UI::TextLinkUtilities
