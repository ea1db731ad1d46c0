#pragma once

#include "engine/draw/Colour.h"
#include "engine/layout/Geometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class StyleSheet;

/// Makes any text safe to stand inside marked-up text: it is shown exactly as it is, tags included.
/// Text that a person typed, a name, or anything from outside goes through this first.
std::string EscapeMarkup(std::string_view plain);

/// "#RRGGBB", "#RRGGBBAA" or one of the names that tags know, such as "red".
std::optional<Colour> ParseColour(std::string_view text);

/// A size in canvas units, or in percent of the label's own.
struct Measure {
    float value = 0;
    bool percent = false;

    bool operator==(const Measure&) const = default;
    float Of(float own) const { return percent ? own * value / 100 : value; }
};

/// A plate behind a piece of text.
struct TextMark {
    Colour colour;
    Edges padding;
    float radius = 4; ///< of its corners

    bool operator==(const TextMark&) const = default;
};

/// What the tags around a piece of text ask for. Unset members leave the label's own style.
struct TagStyle {
    std::optional<Colour> colour;
    std::optional<float> alpha; ///< in place of the colour's own
    std::optional<TextMark> mark;
    std::optional<Colour> underlineColour;
    std::optional<Measure> size;
    std::optional<Measure> lineHeight;
    std::optional<int> weight;
    std::string font;
    std::string align;
    bool italic = false;
    bool underline = false;
    bool strikethrough = false;
    int link = -1;   ///< index into `MarkupText::links`
    int sprite = -1; ///< index into the label's sprites

    bool operator==(const TagStyle&) const = default;
};

/// Marked-up text, taken apart: what is shown, and how.
struct MarkupText {
    struct Run {
        size_t begin = 0; ///< first byte in `text`; the run ends where the next one begins
        TagStyle style;
    };

    static constexpr char32_t spriteCharacter = 0xE000;

    std::string text;               ///< valid UTF-8
    std::vector<Run> runs;          ///< in order; the first begins at 0
    std::vector<std::string> links; ///< their ids
};

MarkupText ParseMarkup(std::string_view markup, const StyleSheet& styles, bool uppercase = false);
MarkupText PlainText(std::string_view text, bool uppercase = false);

} // namespace Engine
