#pragma once

#include "engine/text/Fonts.h"
#include "engine/text/Markup.h"
#include "engine/text/TextLayout.h"

#include <map>

namespace Engine {

struct TextLayout::Impl {
    /// A glyph where the layout puts it; `origin` is the pen's place on the baseline.
    struct PlacedGlyph {
        FontFace face = nullptr;
        PangoGlyph glyph = 0;
        int character = 0;
        float size = 0;
        Vec2 origin;
    };

    // What the text is
    TextStyle style;
    MarkupText content;
    std::vector<TextSprite> sprites;
    float width = unlimited;

    // Where everything stands; found when first asked for
    PangoLayout* layout = nullptr;
    bool shaped = false;
    bool placed = false;
    std::vector<int> runOf; ///< for each character, its index in `content.runs`
    std::vector<TextCharacter> characters;
    std::vector<TextLine> lines;
    std::vector<TextLink> links;
    std::vector<PlacedGlyph> glyphs;
    Vec2 size;
    std::map<float, Vec2> preferred;

    // How it is drawn
    std::vector<CharacterLook> looks; ///< empty while no character differs
    Picture picture;
    float pictureDensity = 0;

    Impl();
    ~Impl();

    void Set(MarkupText text, const TextStyle& newStyle);
    void Shape();
    void Place();
    Vec2 Measure(float atWidth);
    void Render(float density);

    const TagStyle& Tags(int character) const { return content.runs[size_t(runOf[size_t(character)])].style; }
    float SizeOf(const TagStyle& tags) const { return tags.size ? tags.size->Of(style.size) : style.size; }
    /// Null for anything that isn't a sprite of this label.
    const TextSprite* SpriteOf(const TagStyle& tags) const {
        bool known = tags.sprite >= 0 && size_t(tags.sprite) < sprites.size();
        return known ? &sprites[size_t(tags.sprite)] : nullptr;
    }

private:
    struct Renderer;

    void AddAttributes(PangoAttrList* list) const;
    void PlaceLine(PangoLayoutLine* line, float top);
    float LineHeight(const TextLine& line, float ownHeight, float& textSize) const;
    void FindLinks();
};

/// Of the app's typeface, in parts of the text's size.
namespace FontMetrics {
constexpr float ascent = 1.0689f;
constexpr float descent = 0.2930f;
constexpr float capitals = 0.714f;
constexpr float height = ascent + descent;
} // namespace FontMetrics

} // namespace Engine
