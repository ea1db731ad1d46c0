/*
 * Turns marked-up or plain text into placed characters, lines and glyphs, with Pango shaping it
 * and breaking the lines. Setters that change the layout only store values and clear the shaped or
 * placed flag; the work waits until a getter needs it. Shape gives text and attributes to Pango
 * and splits the text into characters and links; Place runs it first, then breaks lines at the
 * current width and sets boxes and baselines. Measure borrows the same members for another width.
 * Y grows upwards from 0 at the top of the text, so lines stand below 0.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/TextLayoutImpl.h"
#include "engine/text/Unicode.h"

#include <utf8proc.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine {

namespace {

/// Widths are computed back and forth between parents and children; a rounding error breaks no line.
constexpr int widthTolerance = PANGO_SCALE / 50;

float FromPango(int units) {
    return float(units) / PANGO_SCALE;
}

/// How far below the top of a line its baseline is: capitals stand in the middle. In halves of a unit,
/// which are whole pixels on most phones.
float BaselineIn(float lineHeight, float textSize) {
    // Half the sum leaves equal room above and below the capitals: in a line of 30, capitals 14
    // high put the baseline at 22, with 8 on either side.
    return std::round(lineHeight + textSize * FontMetrics::capitals) / 2;
}

bool IsBlank(char32_t code) {
    if (code == MarkupText::spriteCharacter) return false;
    switch (utf8proc_category(utf8proc_int32_t(code))) {
    case UTF8PROC_CATEGORY_ZS:
    case UTF8PROC_CATEGORY_ZL:
    case UTF8PROC_CATEGORY_ZP:
    case UTF8PROC_CATEGORY_CC:
    case UTF8PROC_CATEGORY_CF: return true;
    default: return false;
    }
}

template<class T>
void AddAttribute(PangoAttrList* list, T* attribute, size_t begin, size_t end) {
    attribute->start_index = guint(begin);
    attribute->end_index = guint(end);
    pango_attr_list_insert(list, attribute);
}

} // namespace

// ---------------------------------------------------------------------------------------- shaping

TextLayout::Impl::Impl() : content(PlainText("")) {}

TextLayout::Impl::~Impl() {
    if (layout) g_object_unref(layout);
}

void TextLayout::Impl::Set(MarkupText text, const TextStyle& newStyle) {
    content = std::move(text);
    style = newStyle;
    shaped = placed = false;
    // Looks are kept by character index, so they mean nothing for another text.
    looks.clear();
}

void TextLayout::Impl::AddAttributes(PangoAttrList* list) const {
    for (size_t i = 0; i < content.runs.size(); ++i) {
        const TagStyle& tags = content.runs[i].style;
        size_t begin = content.runs[i].begin;
        size_t end = i + 1 < content.runs.size() ? content.runs[i + 1].begin : content.text.size();
        float size = SizeOf(tags);
        const std::string& font = tags.font.empty() ? style.font : tags.font;
        // A weight tag wins. Without one, the label's weight counts only for the label's own font;
        // a font named by a tag gets its own weight, but at least 400.
        int weight = tags.weight.value_or(tags.font.empty() ? style.weight : 0);
        if (!weight) weight = std::max(Fonts::WeightOf(font), 400);
        PangoFontDescription* description =
            Fonts::Shared().Describe(font, weight, style.italic || tags.italic, size);
        AddAttribute(list, pango_attr_font_desc_new(description), begin, end);
        pango_font_description_free(description);
        if (tags.sprite < 0) continue;
        const TextSprite* sprite = SpriteOf(tags);
        float width = sprite ? size * (sprite->width + 2 * sprite->margin) : 0;
        // Pango's y points down, so the box reaches from one text size above the baseline down to
        // it. With size 20, sprite width 1.5 and margin 0.1 it is 20 * 1.7 = 34 wide; without a
        // sprite it takes no room.
        PangoRectangle box{0, -int(size * PANGO_SCALE), int(width * PANGO_SCALE), int(size * PANGO_SCALE)};
        AddAttribute(list, pango_attr_shape_new(&box, &box), begin, end);
    }
    // Each letter keeps a shape and a box of its own, so it can be coloured and moved.
    AddAttribute(list, pango_attr_font_features_new("liga=0, clig=0"), 0, content.text.size());
    // A hyphen added at a break would be a glyph without a character in the text.
    AddAttribute(list, pango_attr_insert_hyphens_new(FALSE), 0, content.text.size());
    if (style.characterSpacing != 0)
        AddAttribute(list, pango_attr_letter_spacing_new(int(style.characterSpacing * PANGO_SCALE)), 0,
                     content.text.size());
}

void TextLayout::Impl::Shape() {
    if (shaped) return;
    shaped = true;
    preferred.clear();
    if (!Fonts::Shared().Any()) return; // no characters, so nothing to place
    if (!layout) {
        layout = pango_layout_new(Fonts::Shared().Context());
        pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
    }
    pango_layout_set_ellipsize(layout, style.maxLines > 0 ? PANGO_ELLIPSIZE_END : PANGO_ELLIPSIZE_NONE);
    // The limit holds for each paragraph, not for the whole text: 3 gives -3, up to three lines
    // between two line ends.
    pango_layout_set_height(layout, -std::max(style.maxLines, 1)); // below 0 it counts lines
    PangoAttrList* list = pango_attr_list_new();
    AddAttributes(list);
    pango_layout_set_attributes(layout, list);
    pango_attr_list_unref(list);
    pango_layout_set_text(layout, content.text.data(), int(content.text.size()));

    characters.clear();
    runOf.clear();
    int run = 0;
    // One entry per code point, with the run it belongs to. With runs beginning at 0 and 5, the
    // character at byte 4 gets run 0 and the one at byte 5 gets run 1.
    for (std::string_view left = content.text; !left.empty();) {
        size_t at = content.text.size() - left.size();
        while (size_t(run) + 1 < content.runs.size() && content.runs[size_t(run) + 1].begin <= at)
            ++run;
        TextCharacter character;
        character.code = Unicode::TakeFirst(left);
        character.offset = at;
        character.visible = !IsBlank(character.code);
        characters.push_back(character);
        runOf.push_back(run);
    }
    FindLinks();
}

// Gives each link that has characters one entry, in order of first appearance. Its range also
// covers whatever stands between its parts: a link on characters 3 to 5 and again on 8 gets first
// 3 and count 8 + 1 - 3 = 6.
void TextLayout::Impl::FindLinks() {
    links.clear();
    std::vector<int> indexOf(content.links.size(), -1);
    for (int i = 0; i < int(characters.size()); ++i) {
        int link = Tags(i).link;
        if (link < 0) continue;
        if (indexOf[size_t(link)] < 0) {
            indexOf[size_t(link)] = int(links.size());
            links.push_back({content.links[size_t(link)], {}, {i, 0}});
        }
        links[size_t(indexOf[size_t(link)])].characters.count =
            i + 1 - links[size_t(indexOf[size_t(link)])].characters.first;
    }
    for (TextLink& link : links) {
        size_t begin = characters[size_t(link.characters.first)].offset;
        size_t last = size_t(link.characters.End());
        size_t end = last < characters.size() ? characters[last].offset : content.text.size();
        link.text = content.text.substr(begin, end - begin);
    }
}

// ---------------------------------------------------------------------------------------- placing

/// The height of a line, and the largest text size on it.
float TextLayout::Impl::LineHeight(const TextLine& line, float ownHeight, float& textSize) const {
    float height = 0;
    textSize = 0;
    const TagStyle* last = nullptr;
    for (int i = line.characters.first; i < line.characters.End(); ++i) {
        if (&Tags(i) == last) continue;
        last = &Tags(i);
        float size = SizeOf(*last);
        // Larger text makes a fixed line height grow, smaller text doesn't shrink it: with an own
        // height of 30 and a style size of 20, size 40 gives 60 and size 10 still gives 30.
        float natural =
            style.lineHeight > 0 ? ownHeight * std::max(1.f, size / style.size) : size * FontMetrics::height;
        height = std::max(height, last->lineHeight ? last->lineHeight->Of(ownHeight) : natural);
        textSize = std::max(textSize, size);
    }
    if (last) return height;
    textSize = style.size;
    return ownHeight;
}

void TextLayout::Impl::PlaceLine(PangoLayoutLine* line, float top) {
    // Pango counts in bytes, the layout in characters. After a first letter of two bytes, byte 2
    // is character 1; the byte at the end of the text gives the number of characters.
    auto indexAt = [&](int byte) {
        auto found =
            std::lower_bound(characters.begin(), characters.end(), size_t(byte),
                             [](const TextCharacter& c, size_t offset) { return c.offset < offset; });
        return int(found - characters.begin());
    };
    TextLine result;
    result.characters.first = indexAt(line->start_index);
    result.characters.count = indexAt(line->start_index + line->length) - result.characters.first;

    float ownHeight = style.lineHeight > 0 ? style.lineHeight : style.size * FontMetrics::height;
    float textSize = 0;
    float height = LineHeight(result, ownHeight, textSize);
    float baseline = top - BaselineIn(height, textSize);
    // The line end belongs to its line. Tags around it alone set the distance to the next line.
    int end = result.characters.End();
    bool endsParagraph = end < int(characters.size()) && characters[size_t(end)].code == '\n';
    if (endsParagraph) {
        ++result.characters.count;
        const auto& tag = Tags(end).lineHeight;
        // The baseline is fixed already, so this height moves only the line's bottom, and with it
        // the top of the next line. A line with nothing but its line end keeps its height.
        if (tag && result.characters.count > 1) height = tag->Of(ownHeight);
    }

    float pen = 0;
    float visibleRight = 0;
    std::vector<int> widths;
    for (GSList* item = line->runs; item; item = item->next) {
        auto* run = static_cast<PangoLayoutRun*>(item->data);
        int first = indexAt(run->item->offset);
        bool isEllipsis = run->item->analysis.flags & PANGO_ANALYSIS_FLAG_IS_ELLIPSIS;
        widths.assign(size_t(run->item->num_chars), 0);
        pango_glyph_item_get_logical_widths(run, content.text.data(), widths.data());
        float x = pen;
        for (int i = 0; i < run->item->num_chars; ++i) {
            TextCharacter& character = characters[size_t(first + i)];
            float size = SizeOf(Tags(first + i));
            float advance = FromPango(widths[size_t(i)]);
            character.baseline = baseline;
            character.line = int(lines.size());
            character.box = {x, baseline - size * FontMetrics::descent, advance, size * FontMetrics::height};
            x += advance;
            // Trailing blanks don't widen a line: with advances of 10, 10 and a last blank of 5,
            // the visible width is 20 while the pen reaches 25. An ellipsis counts even where it
            // replaces blanks.
            if (character.visible || isEllipsis) visibleRight = std::max(visibleRight, x);
        }
        FontFace face = Fonts::Shared().Face(run->item->analysis.font);
        float size = SizeOf(Tags(first));
        // Goes over the run again from the same pen, because glyphs and characters needn't match
        // one to one; each glyph finds its character through its cluster.
        x = pen;
        for (int i = 0; i < run->glyphs->num_glyphs; ++i) {
            const PangoGlyphInfo& glyph = run->glyphs->glyphs[i];
            int character = indexAt(run->item->offset + run->glyphs->log_clusters[i]);
            Vec2 origin{x + FromPango(glyph.geometry.x_offset),
                        baseline - FromPango(glyph.geometry.y_offset)};
            bool visible = characters[size_t(character)].visible || isEllipsis;
            if (visible && Tags(character).sprite < 0)
                glyphs.push_back({face, glyph.glyph, character, size, origin});
            x += FromPango(glyph.geometry.width);
        }
        pen = x;
    }

    result.baseline = baseline;
    result.box = {0, top - height, visibleRight, height};
    if (endsParagraph) {
        TextCharacter& character = characters[size_t(end)];
        character.baseline = baseline;
        character.line = int(lines.size());
        // Without a width the line end is never found by CharacterAt, but the caret can stand at
        // it.
        character.box = {pen, baseline - style.size * FontMetrics::descent, 0,
                         style.size * FontMetrics::height};
    }
    lines.push_back(result);
}

// Lays the text out at another width in the same members, then puts the width back. The lines now
// fit the wrong width, so placed stays false and the next getter that needs them places them
// again. Shape drops the kept results.
Vec2 TextLayout::Impl::Measure(float atWidth) {
    Shape();
    if (auto known = preferred.find(atWidth); known != preferred.end()) return known->second;
    if (placed && atWidth == width) return size;
    float own = std::exchange(width, atWidth);
    placed = false;
    Place();
    width = own;
    placed = false;
    if (preferred.size() > 8) preferred.clear();
    return preferred[atWidth] = size;
}

void TextLayout::Impl::Place() {
    Shape();
    if (placed) return;
    bool isLimited = width < 100000;
    // Blanks at the very end may hang over; Pango would move them to a line of their own.
    bool endsBlank = !characters.empty() && !characters.back().visible && characters.back().code != '\n';
    // Measuring overwrites the lines and clears placed, so it must come before both are set up
    // below. The unlimited width must be at least 100000, or the inner Place would measure again
    // without end. In a width of 100, a word of 98 and a blank of 5 stay on one line, since only
    // the 98 count.
    bool wraps = isLimited && !(endsBlank && Measure(unlimited).x <= width);
    placed = true;
    pictureDensity = 0;
    lines.clear();
    glyphs.clear();
    size = {};
    if (characters.empty()) return;

    // Rounding up and adding 20 of Pango's 1024 units, about 0.02, lets text fit a width that was
    // measured from it. With -1 Pango neither wraps nor shortens, so maxLines has no effect then.
    pango_layout_set_width(layout,
                           wraps ? int(std::ceil(std::max(width, 0.f) * PANGO_SCALE)) + widthTolerance : -1);
    float top = 0;
    for (GSList* line = pango_layout_get_lines_readonly(layout); line; line = line->next) {
        PlaceLine(static_cast<PangoLayoutLine*>(line->data), top);
        // Each line hangs from the bottom of the one before: heights of 30 and 40 take top from 0
        // to -30 and -70, and size.y becomes 70.
        top = lines.back().box.y;
        size.x = std::max(size.x, lines.back().box.width);
    }
    size.y = -top;

    // Aligning comes last: without a width, lines are aligned to the longest.
    std::vector<float> shifts;
    // The align tag on a line's first character decides for the whole line. In a width of 100, a
    // line of 60 is shifted by 20 to centre it and by 40 to align it right.
    for (TextLine& line : lines) {
        TextAlign align = style.align;
        if (line.characters.count > 0) {
            const std::string& tag = Tags(line.characters.first).align;
            if (tag == "left") align = TextAlign::Left;
            if (tag == "center") align = TextAlign::Centre;
            if (tag == "right") align = TextAlign::Right;
        }
        float room = (isLimited ? width : size.x) - line.box.width;
        float shift = align == TextAlign::Left ? 0 : align == TextAlign::Centre ? room / 2 : room;
        shifts.push_back(shift);
        line.box.x += shift;
        for (int i = line.characters.first; i < line.characters.End(); ++i)
            characters[size_t(i)].box.x += shift;
    }
    for (PlacedGlyph& glyph : glyphs)
        glyph.origin.x += shifts[size_t(characters[size_t(glyph.character)].line)];
}

// ------------------------------------------------------------------------------------- the outside

TextLayout::TextLayout() : impl(std::make_unique<Impl>()) {}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

// Tags are resolved now: a later change to the default sheet shows only when the markup is set
// again.
void TextLayout::SetMarkup(std::string_view markup, const TextStyle& style) {
    impl->Set(ParseMarkup(markup, StyleSheet::Default(), style.uppercase), style);
}

void TextLayout::SetPlain(std::string_view text, const TextStyle& style) {
    impl->Set(PlainText(text, style.uppercase), style);
}

void TextLayout::SetSprites(std::vector<TextSprite> sprites) {
    if (sprites == impl->sprites) return;
    impl->sprites = std::move(sprites);
    impl->shaped = impl->placed = false;
}

void TextLayout::SetColour(Colour colour) {
    impl->style.colour = colour;
}
Colour TextLayout::OwnColour() const {
    return impl->style.colour;
}

// Shaping and kept measurements don't depend on this width, so only placing is due again.
void TextLayout::SetWidth(float width) {
    if (width == impl->width) return;
    impl->width = width;
    impl->placed = false;
}

float TextLayout::Width() const {
    return impl->width;
}

Vec2 TextLayout::Size() const {
    impl->Place();
    return impl->size;
}

// The layout's own width stays. Don't hold spans from Lines or Characters across this call, since
// measuring can refill the vectors behind them.
Vec2 TextLayout::PreferredSize(float width) const {
    return impl->Measure(width);
}

const std::string& TextLayout::Text() const {
    return impl->content.text;
}

std::span<const TextCharacter> TextLayout::Characters() const {
    impl->Place();
    return impl->characters;
}

std::span<const TextLine> TextLayout::Lines() const {
    impl->Place();
    return impl->lines;
}

std::span<const TextLink> TextLayout::Links() const {
    impl->Shape();
    return impl->links;
}

std::vector<TextRange> TextLayout::Words() const {
    impl->Shape();
    const auto& characters = impl->characters;
    auto isLetter = [&](size_t i) {
        return i < characters.size() && Unicode::IsLetterOrDigit(characters[i].code);
    };
    std::vector<TextRange> words;
    for (size_t i = 0; i < characters.size(); ++i) {
        if (!isLetter(i)) continue;
        size_t first = i;
        auto joins = [&](char32_t code) { return code == '\'' || code == 0x2019 || code == '-'; };
        // An apostrophe or hyphen joins only if a letter or digit follows: don't and well-known
        // are single words, while a--b gives two.
        while (isLetter(i + 1) ||
               (i + 1 < characters.size() && joins(characters[i + 1].code) && isLetter(i + 2)))
            ++i;
        words.push_back({int(first), int(i + 1 - first)});
    }
    return words;
}

int TextLayout::CharacterAt(Vec2 point) const {
    for (const TextLine& line : Lines()) {
        // The bottom edge counts and the top doesn't, so a point on the border of two lines
        // belongs to the upper one.
        if (point.y < line.box.y || point.y >= line.box.Top()) continue;
        for (int i = line.characters.first; i < line.characters.End(); ++i) {
            const Rect& box = impl->characters[size_t(i)].box;
            if (point.x >= box.x && point.x < box.Right()) return i;
        }
    }
    return -1;
}

const TextLink* TextLayout::LinkAt(Vec2 point) const {
    int character = CharacterAt(point);
    if (character < 0) return nullptr;
    // Characters between two parts of a link count as the link too; where ranges overlap, the link
    // that appears first wins.
    for (const TextLink& link : impl->links)
        if (character >= link.characters.first && character < link.characters.End()) return &link;
    return nullptr;
}

Rect TextLayout::Caret(int index) const {
    impl->Place();
    const auto& characters = impl->characters;
    float height = impl->style.size * FontMetrics::height;
    // There is no line to ask, so the baseline and alignment of a first line are worked out here.
    if (characters.empty()) {
        float lineHeight = impl->style.lineHeight > 0 ? impl->style.lineHeight : height;
        float baseline = BaselineIn(lineHeight, impl->style.size);
        float x = 0;
        if (impl->width < 100000 && impl->style.align == TextAlign::Centre) x = impl->width / 2;
        if (impl->width < 100000 && impl->style.align == TextAlign::Right) x = impl->width;
        return {x, -baseline - impl->style.size * FontMetrics::descent, 0, height};
    }
    // An index below 0 means the first character; one past the last goes on to the end of the
    // text.
    if (index < int(characters.size())) {
        const Rect& box = characters[size_t(std::max(index, 0))].box;
        return {box.x, box.y, 0, box.height};
    }
    // Pango adds an empty line after a final line end, and the caret stands at its start.
    if (characters.back().code == '\n') {
        const TextLine& line = impl->lines.back();
        return {line.box.x, line.baseline - impl->style.size * FontMetrics::descent, 0, height};
    }
    // Where the next one will stand: at the ends of a line, characters have half of their spacing.
    const Rect& box = characters.back().box;
    return {box.Right() + impl->style.characterSpacing / 2, box.y, 0, box.height};
}

int TextLayout::CaretAt(Vec2 point) const {
    auto lines = Lines();
    if (lines.empty()) return 0;
    size_t row = 0;
    while (row + 1 < lines.size() && point.y < lines[row].box.y)
        ++row;
    const TextRange& range = lines[row].characters;
    int end = range.End();
    // The place after a line's last blank or its line end belongs to the next line.
    if (row + 1 < lines.size() && end > range.first) --end;
    // The nearer side wins: for a box from 10 to 20, x = 14 gives the place before the character
    // and x = 16 the one after.
    for (int i = range.first; i < end; ++i)
        if (point.x < impl->characters[size_t(i)].box.Centre().x) return i;
    return end;
}

const CharacterLook& TextLayout::Look(int index) const {
    static const CharacterLook plain;
    // A negative index becomes a huge number here and so gets the plain look.
    return size_t(index) < impl->looks.size() ? impl->looks[size_t(index)] : plain;
}

void TextLayout::SetLook(int index, const CharacterLook& look) {
    impl->Shape();
    if (index < 0 || size_t(index) >= impl->characters.size() || Look(index) == look) return;
    impl->looks.resize(impl->characters.size());
    impl->looks[size_t(index)] = look;
    // Looks move no line, so only the picture is out of date.
    impl->pictureDensity = 0;
}

const TextLayout::Picture& TextLayout::Draw(float density) const {
    impl->Place();
    // A density of 0 marks the picture as out of date, so callers must ask for more than 0.
    if (impl->pictureDensity != density) impl->Render(density);
    return impl->picture;
}

} // namespace Engine
