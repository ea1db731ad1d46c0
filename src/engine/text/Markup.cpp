/*
 * Turns a text with tags into bare text and a list of runs, each with the place where it begins
 * and the style that holds from there. `Parser` walks through the text once: `Tag::Read` splits a
 * tag, `Apply` puts its meaning on the stack of its kind or takes one off, and `Append` adds a
 * character, beginning a run if the style has changed. `Current` puts that style together from the
 * tops of the stacks. What can't be read as a tag stays in the text as it was typed.
 * `EscapeMarkup` prepares outside text so that its `<` passes through as a character.
 */
#include "engine/text/Markup.h"

#include "engine/text/Ascii.h"
#include "engine/text/TextStyle.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace Engine {

namespace {

/// Of sizes and distances. A picture of larger letters would take all the memory.
constexpr float maxLength = 1000;

/// Stands before a `<` that is meant as such. Taken out of all text from outside, so nobody can forge it.
constexpr char escape = '\x1b';

/// Each kind has a stack of its own, so tags may close in any order.
enum class Kind {
    Bold,
    Italic,
    Underline,
    Strikethrough,
    Colour,
    Alpha,
    Mark,
    Font,
    Weight,
    Size,
    LineHeight,
    Uppercase,
    Align,
    Style,
    Link,
    Break,
    Sprite,
    // Not a kind, but the number of stacks.
    Count
};

// Names are compared without regard to case.
constexpr std::pair<std::string_view, Kind> kindsByName[] = {
    {"b", Kind::Bold},
    {"i", Kind::Italic},
    {"u", Kind::Underline},
    {"s", Kind::Strikethrough},
    {"color", Kind::Colour},
    {"alpha", Kind::Alpha},
    {"mark", Kind::Mark},
    {"font", Kind::Font},
    {"font-weight", Kind::Weight},
    {"size", Kind::Size},
    {"line-height", Kind::LineHeight},
    {"uppercase", Kind::Uppercase},
    {"align", Kind::Align},
    {"style", Kind::Style},
    {"link", Kind::Link},
    {"br", Kind::Break},
    {"sprite", Kind::Sprite},
};

constexpr std::pair<std::string_view, uint32_t> namedColours[] = {
    {"black", 0x000000}, {"white", 0xFFFFFF},  {"red", 0xFF0000},       {"green", 0x008000},
    {"blue", 0x0000FF},  {"yellow", 0xFFFF00}, {"orange", 0xFF8000},    {"purple", 0xA020F0},
    {"grey", 0x808080},  {"gray", 0x808080},   {"lightblue", 0xADD8E6},
};

// Takes a number from 0 to below `maxLength`, bare or with "px" or "%": "120%" gives 120 as a
// percentage, "12px" gives 12, and "12em" gives nothing.
std::optional<Measure> ParseMeasure(std::string_view text) {
    float value = 0;
    auto [end, error] = ReadFloat(text.data(), text.data() + text.size(), value);
    // Written as a negated range so that "nan", for which every comparison is false, is refused
    // too.
    if (error != std::errc() || !(value >= 0 && value < maxLength)) return {};
    std::string_view unit(end, size_t(text.data() + text.size() - end));
    if (unit == "%") return Measure{value, true};
    if (unit.empty() || SameName(unit, "px")) return Measure{value, false};
    return {};
}

// Needs four numbers, parted by spaces or commas, and takes them in the order of the fields of
// `Edges`. They may be negative. With fewer than four there is no result; what follows the fourth
// is ignored.
std::optional<Edges> ParsePadding(std::string_view text) {
    std::array<float, 4> sides{};
    const char* at = text.data();
    const char* end = at + text.size();
    for (float& side : sides) {
        while (at < end && (*at == ' ' || *at == ','))
            ++at;
        auto [next, error] = ReadFloat(at, end, side);
        if (error != std::errc() || !(std::abs(side) < maxLength)) return {};
        at = next;
    }
    return Edges{sides[0], sides[1], sides[2], sides[3]};
}

/// The inside of a tag: `name=value attribute=value …`, values quoted or not.
struct Tag {
    // These views point into the text that was read, so a tag must not outlive it.
    std::string_view name;
    std::string_view value;
    std::vector<std::pair<std::string_view, std::string_view>> attributes;
    bool closing = false;

    static std::optional<Tag> Read(std::string_view inside) {
        Tag tag;
        tag.closing = inside.starts_with('/');
        if (tag.closing) inside.remove_prefix(1);
        // So `#FF8000` alone means the same as `color=#FF8000`.
        if (inside.starts_with('#')) { // the short form of a colour
            tag.name = "color";
            tag.value = inside;
            return tag;
        }
        tag.name = TakeName(inside);
        // This keeps a `<` before a digit or a space in the text.
        if (tag.name.empty()) return {};
        if (inside.starts_with('=')) tag.value = TakeValue(inside);
        while (true) {
            while (inside.starts_with(' '))
                inside.remove_prefix(1);
            if (inside.empty() || inside == "/") return tag;
            std::string_view name = TakeName(inside);
            // An attribute without a value spoils the whole tag. Thus `b and c` between angle
            // brackets isn't taken for bold, because "and" has no equals sign after it.
            if (name.empty() || !inside.starts_with('=')) return {};
            tag.attributes.emplace_back(name, TakeValue(inside));
        }
    }

    // The first of several equal names counts. A missing attribute and an empty one look alike.
    std::string_view Attribute(std::string_view wanted) const {
        for (auto [name, value] : attributes)
            if (SameName(name, wanted)) return value;
        return {};
    }

private:
    static std::string_view TakeName(std::string_view& text) {
        size_t length = 0;
        while (length < text.size() &&
               (text[length] == '-' || (Lower(text[length]) >= 'a' && Lower(text[length]) <= 'z')))
            ++length;
        std::string_view name = text.substr(0, length);
        text.remove_prefix(length);
        return name;
    }

    // Expects the equals sign at the front. A quoted value may hold spaces, and one whose closing
    // quote is missing reaches to the end of the tag. The text is left just behind the value.
    static std::string_view TakeValue(std::string_view& text) {
        text.remove_prefix(1); // the equals sign
        char quote = text.empty() ? 0 : text[0];
        if (quote == '"' || quote == '\'') {
            size_t end = std::min(text.find(quote, 1), text.size());
            std::string_view value = text.substr(1, end - 1);
            text.remove_prefix(std::min(end + 1, text.size()));
            return value;
        }
        size_t end = std::min(text.find(' '), text.size());
        std::string_view value = text.substr(0, end);
        text.remove_prefix(end);
        return value;
    }
};

// Serves for one text only, since `Finish` moves the result out.
class Parser {
public:
    Parser(const StyleSheet* styles, bool uppercase) : styles(styles), allUppercase(uppercase) {}

    MarkupText Markup(std::string_view text) {
        while (!text.empty()) {
            if (text[0] == '<') {
                // A tag holds no other `<`, so a row of them is looked at only once.
                size_t end = text.find_first_of("<>", 1);
                // The tag ends at the first `>`, even one within quotes. If a `<` comes sooner or
                // `Apply` refuses, this `<` is added below as an ordinary character.
                if (end != text.npos && text[end] == '>' && Apply(text.substr(1, end - 1), 0)) {
                    text.remove_prefix(end + 1);
                    continue;
                }
            }
            // Drops the escape and adds the next character unseen, so a `<` behind it can't open a
            // tag. An escape at the very end leaves nothing to add.
            if (text[0] == escape) text.remove_prefix(1);
            if (!text.empty()) Append(Unicode::TakeFirst(text));
        }
        return Finish();
    }

    MarkupText Plain(std::string_view text) {
        while (!text.empty())
            Append(Unicode::TakeFirst(text));
        return Finish();
    }

private:
    /// One open tag. `order` counts them all; `owner` is the order of the named style it belongs to, or 0.
    struct Open {
        TagStyle style;
        // Grows with every opened tag, so within a stack it rises from bottom to top. `Close` and
        // `Current` rely on this.
        int order = 0;
        int owner = 0;
        bool opensTags = false; ///< of a named style
    };

    std::vector<Open>& Stack(Kind kind) { return stacks[size_t(kind)]; }

    // Carries out the inside of one tag; `owner` is 0 for tags from the text itself. False means
    // that it is no tag and has to be shown. A closing tag is swallowed even if nothing of its
    // kind is open.
    bool Apply(std::string_view inside, int owner) {
        std::optional<Tag> tag = Tag::Read(inside);
        if (!tag) return false;
        auto known = std::find_if(std::begin(kindsByName), std::end(kindsByName),
                                  [&](auto& entry) { return SameName(entry.first, tag->name); });
        if (known == std::end(kindsByName)) return false;
        Kind kind = known->second;
        if (tag->closing) {
            Close(kind);
            return true;
        }
        if (kind == Kind::Break) return Append('\n'), true;
        if (kind == Kind::Sprite) return AppendSprite(*tag);
        // A named style can't open another one, so style sheets can't lead to endless recursion.
        if (kind == Kind::Style) return owner == 0 && OpenStyle(tag->value);
        std::optional<TagStyle> style = Meaning(kind, *tag);
        if (!style) return false;
        Stack(kind).push_back({std::move(*style), ++opened, owner});
        changed = true;
        return true;
    }

    // Translates a tag's value into the fields that it sets. Nothing is returned if a value that
    // the tag needs can't be read, and then the tag is shown as text.
    std::optional<TagStyle> Meaning(Kind kind, const Tag& tag) {
        TagStyle style;
        switch (kind) {
        case Kind::Underline: style.underlineColour = ParseColour(tag.Attribute("color")); break;
        case Kind::Colour:
            style.colour = ParseColour(tag.value);
            if (!style.colour) return {};
            style.alpha = style.colour->a;
            break;
        case Kind::Alpha: {
            unsigned value = 0;
            std::string_view hex = tag.value;
            if (hex.size() != 3 || hex[0] != '#') return {};
            // Both digits have to be read: "#80" gives 128 / 255, about 0.5, while "#8G" stops
            // after one digit and is refused.
            if (std::from_chars(hex.data() + 1, hex.data() + 3, value, 16).ptr != hex.data() + 3) return {};
            style.alpha = float(value) / 255;
            break;
        }
        case Kind::Mark: {
            std::string_view name = tag.value.empty() ? tag.Attribute("color") : tag.value;
            std::optional<Colour> colour = ParseColour(name);
            if (!colour) return {};
            // Only the colour is needed. A padding or radius that can't be read is left out
            // without spoiling the mark.
            style.mark = TextMark{*colour, ParsePadding(tag.Attribute("padding")).value_or(Edges{})};
            if (auto radius = ParseMeasure(tag.Attribute("radius"))) style.mark->radius = radius->value;
            break;
        }
        case Kind::Font:
            if (tag.value.empty()) return {};
            style.font = tag.value;
            break;
        case Kind::Weight: {
            std::optional<Measure> weight = ParseMeasure(tag.value);
            if (!weight || weight->percent || weight->value < 100 || weight->value > 900) return {};
            style.weight = int(weight->value);
            break;
        }
        case Kind::Size:
            style.size = ParseMeasure(tag.value);
            if (!style.size) return {};
            break;
        case Kind::LineHeight:
            style.lineHeight = ParseMeasure(tag.value);
            if (!style.lineHeight) return {};
            break;
        case Kind::Align: style.align = tag.value; break;
        case Kind::Link:
            // Each opened link gets an entry of its own, even if two have the same target. The
            // style holds its index.
            style.link = int(result.links.size());
            result.links.emplace_back(tag.value);
            break;
        // For the other kinds it is enough that the tag lies on its stack.
        default: break;
        }
        return style;
    }

    // Takes off the newest tag of this kind. If that is a named style, the tags it has opened go
    // with it, whatever their kind.
    void Close(Kind kind) {
        auto& stack = Stack(kind);
        if (stack.empty()) return;
        auto [style, order, owner, opensTags] = std::move(stack.back());
        stack.pop_back();
        changed = true;
        if (!opensTags) return;
        // Going down from the top, the search can stop at the first tag older than the style. Say
        // the style has order 3, its own bold tag 4 and one from the text 5: 4 is removed and 5
        // stays, because only 4 has 3 as its owner.
        for (auto& other : stacks)
            for (size_t i = other.size(); i-- > 0 && other[i].order > order;)
                if (other[i].owner == order) other.erase(other.begin() + long(i));
    }

    // A name that the sheet doesn't know is opened as well, without effect, so that its closing
    // tag finds a partner and neither is shown.
    bool OpenStyle(std::string_view name) {
        const std::string* tags = styles ? styles->Find(name) : nullptr;
        int order = ++opened;
        Stack(Kind::Style).push_back({{}, order, 0, tags != nullptr});
        // Only the tags of the definition count; text between them is passed over. They are
        // applied with this style's order as their owner.
        for (size_t begin = 0; tags && (begin = tags->find('<', begin)) != tags->npos; ++begin) {
            size_t end = tags->find('>', begin);
            if (end == tags->npos) break;
            Apply(std::string_view(*tags).substr(begin + 1, end - begin - 1), order);
        }
        return true;
    }

    bool AppendSprite(const Tag& tag) {
        std::string_view number = tag.value.empty() ? tag.Attribute("index") : tag.value;
        int index = 0;
        auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), index);
        if (error != std::errc() || index < 0) return false;
        TagStyle style = Current();
        style.sprite = index;
        // With `tint=1` the colour and alpha of the surrounding tags are dropped. A colour of the
        // sprite's own is read afterwards, so it wins in either case.
        if (tag.Attribute("tint") == "1") style.colour.reset(), style.alpha.reset();
        if (auto colour = ParseColour(tag.Attribute("color"))) style.colour = colour, style.alpha = colour->a;
        result.runs.push_back({result.text.size(), std::move(style)});
        Unicode::Append(result.text, MarkupText::spriteCharacter);
        // Lets the next character begin a new run; otherwise it would belong to the sprite's.
        changed = true;
        return true;
    }

    // The newest open tag of each kind counts. Because the stacks are independent, closing one tag
    // brings back what lay beneath it and leaves the other kinds alone.
    TagStyle Current() {
        TagStyle style;
        auto top = [&](Kind kind) -> const TagStyle* {
            return Stack(kind).empty() ? nullptr : &Stack(kind).back().style;
        };
        style.italic = top(Kind::Italic);
        style.underline = top(Kind::Underline);
        style.strikethrough = top(Kind::Strikethrough);
        if (top(Kind::Bold)) style.weight = 700;
        // A weight given as a number beats bold, whichever was opened later.
        if (auto* tag = top(Kind::Weight)) style.weight = tag->weight;
        if (auto* tag = top(Kind::Underline)) style.underlineColour = tag->underlineColour;
        if (auto* tag = top(Kind::Colour)) style.colour = tag->colour, style.alpha = tag->alpha;
        if (auto* tag = top(Kind::Alpha)) {
            // A colour named later brings its own alpha.
            bool colourIsLater =
                top(Kind::Colour) && Stack(Kind::Colour).back().order > Stack(Kind::Alpha).back().order;
            // With red opened first and then alpha `#80`, the text is red at 128 / 255. In the
            // opposite order the colour's alpha stays.
            if (!colourIsLater) style.alpha = tag->alpha;
        }
        if (auto* tag = top(Kind::Mark)) style.mark = tag->mark;
        if (auto* tag = top(Kind::Font)) style.font = tag->font;
        if (auto* tag = top(Kind::Size)) style.size = tag->size;
        if (auto* tag = top(Kind::LineHeight)) style.lineHeight = tag->lineHeight;
        if (auto* tag = top(Kind::Align)) style.align = tag->align;
        if (auto* tag = top(Kind::Link)) style.link = tag->link;
        return style;
    }

    // Control characters are dropped, except line ends and tabs. This also removes a stray escape
    // from plain text, which `Plain` passes on unchecked.
    void Append(char32_t code) {
        bool control = code < 32 && code != '\n' && code != '\t';
        if (control || code == 0x7F) return;
        // A run is begun only when a character arrives, so tags that close again around nothing
        // leave no trace: with an empty pair of bold tags between them, two letters still share
        // one run.
        if (changed) {
            TagStyle style = Current();
            if (result.runs.empty() || result.runs.back().style != style)
                result.runs.push_back({result.text.size(), std::move(style)});
            changed = false;
        }
        // Capitals are no part of the style: the letters themselves are changed, so this tag
        // splits no run.
        bool uppercase = allUppercase || !Stack(Kind::Uppercase).empty();
        Unicode::Append(result.text, uppercase ? Unicode::ToUpper(code) : code);
    }

    MarkupText Finish() {
        // There is at least one run, even for an empty text.
        if (result.runs.empty()) result.runs.push_back({});
        return std::move(result);
    }

    const StyleSheet* styles;
    bool allUppercase;
    // True from the start, so the first character begins a run at place 0.
    bool changed = true;
    // Counted up before use, so the first tag gets 1 and 0 is left to mean "no owner".
    int opened = 0;
    std::array<std::vector<Open>, size_t(Kind::Count)> stacks;
    MarkupText result;
};

} // namespace

// Takes a known name, `#RRGGBB` or `#RRGGBBAA`. The length is checked before any character is
// touched, so an empty text is fine.
std::optional<Colour> ParseColour(std::string_view text) {
    for (auto [name, rgb] : namedColours)
        if (SameName(text, name)) return Colour::Hex(rgb);
    if (text.size() != 7 && text.size() != 9) return {};
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    // Every digit has to be used up; one wrong letter refuses the whole colour.
    if (text[0] != '#' || error != std::errc() || end != text.data() + text.size()) return {};
    if (text.size() == 7) return Colour::Hex(value);
    // "#FF800080" splits into the colour FF8000 and the alpha 80, which is 128 / 255.
    return Colour::Hex(value >> 8, float(value & 255) / 255);
}

// The result shows the same characters once `ParseMarkup` has read it. Each `<` gets an escape
// before it, and so does whatever follows a `[`: "[b]" becomes "[", escape, "b]" and no longer
// reads as a bracket tag.
std::string EscapeMarkup(std::string_view plain) {
    std::string out;
    out.reserve(plain.size() + 8);
    for (char c : plain) {
        // An escape from outside could cancel a tag of the surrounding markup, so none is let
        // through.
        if (c == escape) continue;
        // Bracket tags are turned into markup after a text's holes have been filled.
        if (c == '<' || out.ends_with('[')) out += escape;
        out += c;
    }
    return out;
}

MarkupText ParseMarkup(std::string_view markup, const StyleSheet& styles, bool uppercase) {
    return Parser(&styles, uppercase).Markup(markup);
}

MarkupText PlainText(std::string_view text, bool uppercase) {
    // No style sheet is needed, because `Plain` never looks for tags.
    return Parser(nullptr, uppercase).Plain(text);
}

} // namespace Engine
