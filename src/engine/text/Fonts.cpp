/*
 * Finds the fonts that texts are made with and turns their glyphs into small bitmaps. One shared
 * instance holds Fontconfig's list of font files, Pango's map and context, FreeType's open files
 * and the caches. Pango picks a font for a description, `Face` leads from that font to its open
 * file, and `Draw` renders a glyph of the file once and keeps it until `Trim`. Icons go the same
 * way: `Icon` lays out the name as text and looks for the one glyph that it becomes. Without any
 * font there is neither context nor library, so `Any` has to be asked first.
 */
#include "engine/text/Fonts.h"

#include "engine/device/FolderFiles.h"
#include "engine/text/Ascii.h"

#include <SDL.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>
#include <unordered_map>

#ifdef __SANITIZE_ADDRESS__
// Fontconfig stores its pointers encoded, so the leak check takes what it holds for lost. The sound library
// forgets 6 KB of every Ogg file that is cut off. A program can have only one such list.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:vorbis_info_init";
}
#endif

namespace Engine {

namespace {

constexpr const char* typeface = "Open Sans";
constexpr const char* iconTypeface = "Material Icons";
constexpr size_t maxGlyphs = 8192;

/// Pictures of one size, such as emoji, are measured as if they had the text's.
constexpr const char* scaleBitmaps = R"(<?xml version="1.0"?><fontconfig>
<match target="font">
  <test name="outline" compare="eq"><bool>false</bool></test>
  <edit name="pixelsizefixupfactor" mode="assign">
    <divide><name target="pattern">pixelsize</name><name target="font">pixelsize</name></divide>
  </edit>
  <edit name="matrix" mode="assign">
    <times>
      <name>matrix</name>
      <matrix><name>pixelsizefixupfactor</name><double>0</double><double>0</double><name>pixelsizefixupfactor</name></matrix>
    </times>
  </edit>
  <edit name="size" mode="assign"><divide><name>size</name><name>pixelsizefixupfactor</name></divide></edit>
</match></fontconfig>)";

// Starts from an empty config, which knows no font of the machine, and adds the app's files to it.
// Only if none can be added is the machine's own setup loaded instead. Null means that there is no
// font at all.
FcConfig* MakeConfig() {
    FcConfig* config = FcConfigCreate();
    FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(scaleBitmaps), FcTrue);
    std::error_code error;
    std::vector<std::filesystem::path> files;
    // With the error code, a folder that can't be opened gives an empty loop instead of an
    // exception.
    for (auto& entry : std::filesystem::directory_iterator(FolderAssets().Path("fonts"), error))
        files.push_back(entry.path());
    // A folder is listed in no fixed order. Sorted, the fonts are added alike everywhere.
    std::sort(files.begin(), files.end());
    bool any = false;
    for (auto& file : files)
        any |= FcConfigAppFontAddFile(config, reinterpret_cast<const FcChar8*>(file.c_str())) == FcTrue;
    if (any) return config;
    FcConfigDestroy(config);
    config = FcInitLoadConfigAndFonts();
    FcFontSet* found = config ? FcConfigGetFonts(config, FcSetSystem) : nullptr;
    if (found && found->nfont > 0) {
        SDL_Log("No fonts in assets/fonts: texts use the machine's own.");
        return config;
    }
    SDL_Log("No fonts in assets/fonts and none on this machine: texts stay empty.");
    return nullptr;
}

// All that a drawn glyph depends on. The size is a whole number, so nearly equal sizes share a
// picture: 15.3 pixels are 979.2 and become 979.
struct GlyphKey {
    FT_Face face;
    unsigned glyph;
    int size; ///< in 64ths of a pixel
    int quarter;

    bool operator==(const GlyphKey&) const = default;
};

struct GlyphHash {
    size_t operator()(const GlyphKey& key) const {
        size_t hash = std::hash<const void*>()(key.face);
        for (size_t part : {size_t(key.glyph), size_t(key.size), size_t(key.quarter)})
            hash = (hash ^ part) * 0x9E3779B97F4A7C15u;
        // Multiplying carries bits only upwards, so the upper ones are folded back into the lower
        // ones.
        return hash ^ hash >> 29;
    }
};

} // namespace

// Faces are never closed and references to fonts never dropped, so a `FontFace` stays valid once
// it has been given out.
struct Fonts::Impl {
    FcConfig* config = MakeConfig();
    PangoFontMap* map = pango_cairo_font_map_new();
    PangoContext* context = nullptr;
    FT_Library library = nullptr;
    std::map<std::string, FT_Face> faces;
    std::unordered_map<PangoFont*, FT_Face> faceOf; ///< holds a reference to each font
    std::unordered_map<GlyphKey, Glyph, GlyphHash> glyphs;
    std::map<std::string, IconGlyph, std::less<>> icons;

    Impl() {
        if (!config) return;
        FT_Init_FreeType(&library);
        // Otherwise the map would ask Fontconfig's default config, which lists the machine's
        // fonts.
        pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(map), config);
        context = pango_font_map_create_context(map);
        // Sizes and advances stay exact, so a text breaks its lines alike at every pixel density.
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        pango_cairo_context_set_font_options(context, options);
        cairo_font_options_destroy(options);
        pango_context_set_round_glyph_positions(context, FALSE);
        // Otherwise the language would come from the machine's locale and could sway the choice of
        // fonts and shapes.
        pango_context_set_language(context, pango_language_from_string("en"));
    }

    // The null that goes in first stays there on failure, so a font without a file is looked up
    // only once. Several Pango fonts, such as two sizes of one typeface, can lead to the same file
    // and index and then share a face. That is why the size is set anew before a glyph is
    // rendered.
    FT_Face Face(PangoFont* font) {
        auto [entry, isNew] = faceOf.try_emplace(font, nullptr);
        if (!isNew) return entry->second;
        // Keeps the font alive while its address is a key. Another font at a reused address would
        // get this one's face.
        g_object_ref(font);
        FcPattern* pattern = pango_fc_font_get_pattern(PANGO_FC_FONT(font));
        FcChar8* file = nullptr;
        int index = 0;
        if (FcPatternGetString(pattern, FC_FILE, 0, &file) != FcResultMatch) return nullptr;
        FcPatternGetInteger(pattern, FC_INDEX, 0, &index);
        const char* name = reinterpret_cast<const char*>(file);
        FT_Face& face = faces[std::string(name) + '#' + std::to_string(index)];
        if (!face) FT_New_Face(library, name, index, &face);
        return entry->second = face;
    }
};

Fonts& Fonts::Shared() {
    // Never destroyed: Pango keeps threads and fonts of its own until the process ends.
    static Fonts& fonts = *new Fonts;
    return fonts;
}

Fonts::Fonts() : impl(std::make_unique<Impl>()) {}

bool Fonts::Any() const {
    return impl->config;
}
PangoContext* Fonts::Context() const {
    return impl->context;
}

int Fonts::WeightOf(std::string_view asset) {
    // The first part that is found wins, so the longer names that contain "bold" stand before it:
    // "OpenSans-SemiBold SDF" gives 600, not 700.
    static constexpr std::pair<std::string_view, int> weights[] = {{"extrabold", 800}, {"semibold", 600},
                                                                   {"bold", 700},      {"medium", 500},
                                                                   {"regular", 400},   {"light", 300}};
    std::string name = Lowered(asset);
    for (auto [part, weight] : weights)
        if (name.find(part) != name.npos) return weight;
    return 0;
}

// The caller frees the description. The size is absolute, not in points: 16 pixels become 16 ×
// 1024 = 16384 Pango units.
PangoFontDescription* Fonts::Describe(std::string_view asset, int weight, bool italic, float size) const {
    PangoFontDescription* description = pango_font_description_new();
    pango_font_description_set_family_static(description,
                                             asset.starts_with("MaterialIcons") ? iconTypeface : typeface);
    pango_font_description_set_weight(description, PangoWeight(weight));
    pango_font_description_set_style(description, italic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL);
    // At size 0 Pango stumbles over fallback fonts, such as the one for emoji.
    pango_font_description_set_absolute_size(description,
                                             std::max(std::round(double(size) * PANGO_SCALE), 1.0));
    return description;
}

namespace {

// A glyph that can't be loaded or rendered comes back empty. A face has a single slot for its
// current glyph, which the next load overwrites, so the pixels are copied out.
Glyph RenderOutline(FT_Face face, unsigned index, int size, int quarter) {
    Glyph glyph;
    // At 72 dots per inch a point is a pixel, so 64ths of a pixel pass as 64ths of a point. A
    // width of 0 means the same as the height.
    FT_Set_Char_Size(face, 0, size, 72, 72);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return glyph;
    // Outlines count in 64ths of a pixel: one quarter is 16, three are 48. Moved before rendering,
    // the shift shows in the coverage of the edges.
    FT_Outline_Translate(&face->glyph->outline, quarter * 16, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return glyph;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    glyph.left = face->glyph->bitmap_left;
    // FreeType counts upwards from the baseline, `Glyph` downwards.
    glyph.top = -face->glyph->bitmap_top;
    glyph.width = int(bitmap.width);
    glyph.height = int(bitmap.rows);
    for (int y = 0; y < glyph.height; ++y) {
        // Rows can be padded, so `pitch` leads from row to row and only `width` bytes are taken
        // from each.
        const uint8_t* row = bitmap.buffer + y * bitmap.pitch;
        glyph.coverage.insert(glyph.coverage.end(), row, row + glyph.width);
    }
    return glyph;
}

/// Emoji come as pictures of one size; they are shrunk by averaging.
Glyph RenderPicture(FT_Face face, unsigned index, int size) {
    Glyph glyph;
    if (!face->num_fixed_sizes || FT_Select_Size(face, 0)) return glyph;
    if (FT_Load_Glyph(face, index, FT_LOAD_COLOR)) return glyph;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || !bitmap.width || !bitmap.rows) return glyph;
    // `y_ppem` is in 64ths of a pixel. With pictures of 128 pixels and a wanted size of 32 the
    // scale is 0.25, and a bitmap 136 pixels wide becomes 34.
    double scale = double(size) / (double(face->available_sizes[0].y_ppem) / 64);
    glyph.left = int(std::lround(face->glyph->bitmap_left * scale));
    glyph.top = -int(std::lround(face->glyph->bitmap_top * scale));
    glyph.width = std::max(1, int(std::lround(bitmap.width * scale)));
    glyph.height = std::max(1, int(std::lround(bitmap.rows * scale)));
    glyph.colours.reserve(size_t(glyph.width) * size_t(glyph.height));
    for (int y = 0; y < glyph.height; ++y)
        for (int x = 0; x < glyph.width; ++x) {
            // Each pixel averages the block of source pixels beneath it: from 136 to 34 columns, x
            // = 1 takes columns 4 to 7. If the picture is enlarged, a block could come out empty,
            // so it takes at least one pixel and `count` is never 0.
            unsigned fromX = unsigned(x) * bitmap.width / unsigned(glyph.width);
            unsigned fromY = unsigned(y) * bitmap.rows / unsigned(glyph.height);
            unsigned toX = std::max(fromX + 1, unsigned(x + 1) * bitmap.width / unsigned(glyph.width));
            unsigned toY = std::max(fromY + 1, unsigned(y + 1) * bitmap.rows / unsigned(glyph.height));
            unsigned sum[4] = {};
            for (unsigned sy = fromY; sy < toY && sy < bitmap.rows; ++sy)
                for (unsigned sx = fromX; sx < toX && sx < bitmap.width; ++sx)
                    for (unsigned c = 0; c < 4; ++c)
                        sum[c] += bitmap.buffer[int(sy) * bitmap.pitch + int(sx * 4 + c)];
            unsigned count = (toX - fromX) * (toY - fromY);
            // The source bytes are blue, green, red and alpha, already multiplied by alpha, so
            // each can be averaged by itself. They are packed as 0xAARRGGBB.
            glyph.colours.push_back(sum[3] / count << 24 | sum[2] / count << 16 | sum[1] / count << 8 |
                                    sum[0] / count);
        }
    return glyph;
}

} // namespace

FontFace Fonts::Face(PangoFont* font) {
    return impl->Face(font);
}

// Ends the life of every reference that `Draw` has returned from the cache, so call it only while
// none is in use. `Draw` doesn't check the limit; between two calls the cache may grow past it.
void Fonts::Trim() {
    if (impl->glyphs.size() > maxGlyphs) impl->glyphs.clear();
}

// An unordered map doesn't move its elements when it grows, so earlier references outlast new
// glyphs. Glyphs that failed are kept as empty ones and not tried again.
const Glyph& Fonts::Draw(FontFace face, PangoGlyph index, float size, int quarter) {
    static const Glyph none;
    if (!face || index == PANGO_GLYPH_EMPTY) return none;
    if (index & PANGO_GLYPH_UNKNOWN_FLAG) index = 0; // the font's own box for a missing character
    GlyphKey key{face, index, int(std::lround(size * 64)), quarter};
    if (auto found = impl->glyphs.find(key); found != impl->glyphs.end()) return found->second;
    // Outlines use the exact size and the quarter; pictures are scaled to whole pixels and ignore
    // the quarter.
    Glyph glyph = FT_IS_SCALABLE(face) ? RenderOutline(face, index, key.size, quarter)
                                       : RenderPicture(face, index, int(std::lround(size)));
    return impl->glyphs.emplace(key, std::move(glyph)).first->second;
}

// Names without an icon are kept as well, so each is logged only once.
const Fonts::IconGlyph& Fonts::Icon(std::string_view name) {
    if (auto found = impl->icons.find(name); found != impl->icons.end()) return found->second;
    // The icon font turns an icon's whole name into its one glyph.
    static const IconGlyph none;
    if (!Any()) return none;
    IconGlyph icon;
    std::string text(name);
    PangoLayout* layout = pango_layout_new(impl->context);
    PangoFontDescription* description = Describe("MaterialIcons", 400, false, 24);
    pango_layout_set_font_description(layout, description);
    pango_layout_set_text(layout, text.c_str(), int(text.size()));
    GSList* runs = pango_layout_get_line_readonly(layout, 0)->runs;
    // An icon must come out as one run with exactly one drawn glyph. Empty glyphs are skipped, and
    // a name that stays a row of letters fails the count.
    if (runs && !runs->next) {
        auto* run = static_cast<PangoLayoutRun*>(runs->data);
        int drawn = 0;
        for (int i = 0; i < run->glyphs->num_glyphs; ++i)
            if (run->glyphs->glyphs[i].glyph != PANGO_GLYPH_EMPTY) {
                icon.glyph = run->glyphs->glyphs[i].glyph;
                ++drawn;
            }
        if (drawn == 1 && !(icon.glyph & PANGO_GLYPH_UNKNOWN_FLAG))
            icon.face = impl->Face(run->item->analysis.font);
        else
            icon.glyph = 0;
    }
    pango_font_description_free(description);
    // The runs belong to the layout, so it is released only after glyph and font have been read
    // from them.
    g_object_unref(layout);
    if (!icon.glyph) SDL_Log("No icon is called \"%s\".", text.c_str());
    return impl->icons.emplace(std::move(text), icon).first->second;
}

} // namespace Engine
