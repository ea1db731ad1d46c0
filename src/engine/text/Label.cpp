/*
 * Keeps a text with its settings and hands them to a `TextLayout`, which measures and places the
 * characters. Setters that can alter the wanted size end in `NeedsChanged`, those that alter only
 * the picture in `Repaint`. The layout gets its width when geometry is asked for, from the node's
 * size at that moment, so nothing here has to be told when the node is resized.
 */
#include "engine/text/Label.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace Engine {

Label::Label(std::string_view markup, TextStyle style) : source(markup), style(std::move(style)) {
    // The parameter `style` has been moved from by now, hence `this->`.
    layout.SetMarkup(source, this->style);
}

void Label::Refresh() {
    if (plain)
        layout.SetPlain(source, style);
    else
        layout.SetMarkup(source, style);
    NeedsChanged();
}

void Label::SetText(std::string_view markup) {
    source = markup;
    plain = false;
    Refresh();
}

void Label::SetPlainText(std::string_view text) {
    source = text;
    plain = true;
    Refresh();
}

void Label::SetStyle(const TextStyle& next) {
    if (next == style) return;
    style = next;
    Refresh();
}

void Label::SetTint(Colour colour) {
    if (colour == style.colour) return;
    style.colour = colour;
    // A colour changes no sizes, so the source isn't parsed again.
    layout.SetColour(colour);
    Repaint();
}

void Label::SetSprites(std::vector<TextSprite> next) {
    sprites = std::move(next);
    layout.SetSprites(sprites);
    NeedsChanged();
}

void Label::SetMargins(Edges next) {
    if (next == margins) return;
    margins = next;
    NeedsChanged();
}

void Label::SetPlace(TextPlace next) {
    place = next;
    Repaint();
}

void Label::SetWrapping(bool wrap) {
    if (wrap == wraps) return;
    wraps = wrap;
    NeedsChanged();
}

// ---- Sizes

float Label::TextWidth(float boxWidth) const {
    // A box of 200 with margins of 16 at both sides leaves 168. One that is narrower than its
    // margins leaves 0.
    return wraps ? std::max(boxWidth - margins.Horizontal(), 0.f) : TextLayout::unlimited;
}

Vec2 Label::PreferredSize(float width) const {
    return layout.PreferredSize(TextWidth(width)) + Vec2{margins.Horizontal(), margins.Vertical()};
}

float Label::PreferredHeight() const {
    return PreferredSize(node.rect.Width()).y;
}

// Measures in a layout of its own, so the shown text stays untouched. The text is read as markup
// even if the label shows a plain one.
Vec2 Label::PreferredSizeOf(std::string_view markup, float width) const {
    TextLayout other;
    other.SetSprites(sprites);
    other.SetMarkup(markup, style);
    return other.PreferredSize(TextWidth(width)) + Vec2{margins.Horizontal(), margins.Vertical()};
}

// The height is that at the node's present width, so the width has to be settled before the
// vertical axis is asked for.
LayoutNeeds Label::Needs(Axis axis) {
    if (axis == Axis::Horizontal) return {.min = 0, .preferred = PreferredWidth()};
    return {.min = 0, .preferred = PreferredHeight()};
}

// ---- Geometry

const TextLayout& Label::Layout() const {
    float width = TextWidth(node.rect.Width());
    layout.SetWidth(width);
    return layout;
}

Vec2 Label::LayoutOrigin() const {
    Rect box = node.rect.Box();
    Vec2 size = Layout().Size();
    // Wrapped text was given the inner width and starts at the left margin. Without wrapping, a
    // text of 120 in a box of 200 with margins of 10 leaves 60: centred, it moves by 30.
    float roomAcross = wraps ? 0 : box.width - margins.Horizontal() - size.x;
    // Negative for a text that is too tall: 30 in a box of 20 gives -10, and in the middle it
    // stands over by 5 at both ends.
    float roomDown = box.height - margins.Vertical() - size.y;
    float right = style.align == TextAlign::Left     ? 0
                  : style.align == TextAlign::Centre ? roomAcross / 2
                                                     : roomAcross;
    float down = place == TextPlace::Top ? 0 : place == TextPlace::Middle ? roomDown / 2 : roomDown;
    return {box.x + margins.left + right, box.Top() - margins.top - down};
}

Rect Label::CharacterBox(int index) const {
    // Has to come first: it brings the layout to the node's present width, on which the character
    // boxes depend.
    Vec2 origin = LayoutOrigin();
    Rect box = layout.Characters()[size_t(index)].box;
    return {box.x + origin.x, box.y + origin.y, box.width, box.height};
}

const TextLink* Label::LinkAt(Vec2 canvasPoint) const {
    return Layout().LinkAt(node.rect.FromCanvas(canvasPoint) - LayoutOrigin());
}

void Label::SetLook(int index, const CharacterLook& look) {
    if (layout.Look(index) == look) return;
    layout.SetLook(index, look);
    Repaint();
}

Rect Label::DrawnBox() const {
    // A text that is larger than its box stands over.
    Vec2 over = PreferredSize(node.rect.Width()) - node.rect.Size();
    return LayoutPart::DrawnBox().Grown({std::max(over.x, 0.f), std::max(over.y, 0.f)});
}

void Label::Draw(Painter& painter) const {
    painter.Text(Layout(), LayoutOrigin());
}

void Label::CopyLook(Node& copy) const {
    auto& label = copy.Add<Label>(std::string_view(), style);
    label.source = source;
    label.plain = plain;
    label.margins = margins;
    label.place = place;
    label.wraps = wraps;
    label.SetSprites(sprites);
    // Builds the copy's text from the fields set above. The looks follow, because setting a text
    // resets them.
    label.Refresh();
    for (int i = 0; i < int(layout.Characters().size()); ++i)
        label.layout.SetLook(i, layout.Look(i));
}

} // namespace Engine
