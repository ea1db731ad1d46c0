#pragma once

#include "engine/layout/Geometry.h"
#include "engine/text/TextStyle.h"

#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Bitmap;

/// One character (code point) of a laid-out text. A sprite is one character, U+E000.
struct TextCharacter {
    char32_t code = 0;
    Rect box; ///< as wide as the character advances, as high as its font
    float baseline = 0;
    int line = 0;
    bool visible = false; ///< false for blanks and line ends
    size_t offset = 0;    ///< of its first byte in `Text()`
};

/// A run of characters: `first`, and how many.
struct TextRange {
    int first = 0;
    int count = 0;

    bool operator==(const TextRange&) const = default;
    int End() const { return first + count; }
};

struct TextLine {
    TextRange characters;
    Rect box; ///< as wide as its visible text, as high as its line height
    float baseline = 0;
};

struct TextLink {
    std::string id;
    std::string text;
    TextRange characters;
};

/// How a single character differs from its place and colour in the layout, for animations.
struct CharacterLook {
    Vec2 offset;
    float alpha = 1;
    std::optional<Colour> colour;

    bool operator==(const CharacterLook&) const = default;
};

/// A text, shaped, broken into lines and measured. The origin is the top left of the text's area and y
/// points up, so everything below the first line's top has negative y. Independent of pixel density.
class TextLayout {
public:
    static constexpr float unlimited = std::numeric_limits<float>::infinity();

    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    /// Text with tags. Character looks are reset, the width stays.
    void SetMarkup(std::string_view markup, const TextStyle& style);
    /// Text in which nothing is a tag.
    void SetPlain(std::string_view text, const TextStyle& style);
    void SetSprites(std::vector<TextSprite> sprites);
    /// Only the colour changes: no new layout.
    void SetColour(Colour colour);

    /// Lines are broken and aligned within this width.
    void SetWidth(float width);
    float Width() const;

    /// Of the text within its width. Blanks at a line's end don't count.
    Vec2 Size() const;
    /// What the text would need at another width; without one, each paragraph takes one line.
    Vec2 PreferredSize(float width = unlimited) const;

    /// What is shown, without tags.
    const std::string& Text() const;
    std::span<const TextCharacter> Characters() const;
    std::span<const TextLine> Lines() const;
    std::span<const TextLink> Links() const;
    /// Letters and digits, with apostrophes and hyphens inside; an underscore ends a word.
    std::vector<TextRange> Words() const;

    /// The character under a point, or -1.
    int CharacterAt(Vec2 point) const;
    /// The link under a point, or null.
    const TextLink* LinkAt(Vec2 point) const;
    /// Where a caret before character `index` stands: its x and its line's baseline and box.
    /// `index` may be one past the last character.
    Rect Caret(int index) const;
    /// The place between two characters that is nearest to the point: 0 .. number of characters.
    int CaretAt(Vec2 point) const;

    const CharacterLook& Look(int index) const;
    void SetLook(int index, const CharacterLook& look);

    /// What the painter puts on the screen. `offset` is the upper left corner of the bitmap from the
    /// layout's origin, in pixels and y down. The mask takes the text's own colour.
    struct Picture {
        std::shared_ptr<const Bitmap> coloured;
        std::shared_ptr<const Bitmap> mask;
        int left = 0;
        int top = 0;
    };
    const Picture& Draw(float density) const;
    Colour OwnColour() const;

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};

} // namespace Engine
