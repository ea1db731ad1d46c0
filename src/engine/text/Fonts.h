#pragma once

#include <pango/pango.h>

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct FT_FaceRec_;

namespace Engine {

using FontFace = FT_FaceRec_*;

/// A drawn glyph: coverage, or colours for emoji. `left` and `top` lead from the pen's place to the upper
/// left corner, y down.
struct Glyph {
    int left = 0;
    int top = 0;
    int width = 0;
    int height = 0;
    std::vector<uint8_t> coverage;
    std::vector<uint32_t> colours; ///< premultiplied; empty for ordinary glyphs
};

/// The app's own font files, and nothing of the machine's: a text looks the same everywhere.
/// Main thread only.
class Fonts {
public:
    /// Reads the fonts in `assets/fonts` beside the program or above it. Without them texts are drawn with
    /// what the machine has, after one message.
    static Fonts& Shared();

    /// Without any font nothing else here may be asked for, and Pango can't work.
    bool Any() const;
    PangoContext* Context() const;

    /// `asset` is a font asset's name such as "OpenSans-SemiBold SDF", or empty for the app's typeface.
    PangoFontDescription* Describe(std::string_view asset, int weight, bool italic, float size) const;
    /// The weight that a font asset's name asks for; 0 if it names none.
    static int WeightOf(std::string_view asset);

    /// The font's file, which stays open; null if it can't be read.
    FontFace Face(PangoFont* font);
    /// `size` is in pixels; `quarter` moves the glyph right by quarters of a pixel (0..3).
    /// The glyph stays where it is until `Trim`.
    const Glyph& Draw(FontFace face, PangoGlyph glyph, float size, int quarter);
    /// Forgets drawn glyphs when there are too many.
    void Trim();

    struct IconGlyph {
        FontFace face = nullptr;
        PangoGlyph glyph = 0; ///< 0 if the icon font has no such icon
    };
    const IconGlyph& Icon(std::string_view name);

private:
    Fonts();

    struct Impl;
    std::unique_ptr<Impl> impl;
};

} // namespace Engine
