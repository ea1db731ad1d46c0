#pragma once

#include "engine/layout/LayoutPart.h"
#include "engine/text/TextLayout.h"

namespace Engine {

enum class TextPlace { Top, Middle, Bottom };

/// Shows a text in its node's box. In a layout it asks for the size of its text. All geometry can be read at
/// any time, also while the label is inactive, and is right for the node's present size.
class Label : public LayoutPart {
public:
    explicit Label(std::string_view markup = {}, TextStyle style = {});

    /// Text with tags. Looks of single characters are reset, even if the text is the same.
    void SetText(std::string_view markup);
    /// Text in which nothing is a tag.
    void SetPlainText(std::string_view text);
    /// As it was set, tags included.
    const std::string& Text() const { return source; }
    /// What is shown, without tags.
    const std::string& ShownText() const { return layout.Text(); }

    const TextStyle& Style() const { return style; }
    void SetStyle(const TextStyle& next);
    Colour Tint() const { return style.colour; }
    void SetTint(Colour colour);
    float Alpha() const { return style.colour.a; }
    void SetAlpha(float alpha) { SetTint(style.colour.WithAlpha(alpha)); }
    void SetSprites(std::vector<TextSprite> sprites);

    /// Distances from the node's edges.
    Edges Margins() const { return margins; }
    void SetMargins(Edges next);
    void SetPlace(TextPlace next);
    /// Without wrapping, only line ends in the text break it.
    void SetWrapping(bool wrap);

    // ---- Sizes, with margins

    Vec2 PreferredSize() const { return PreferredSize(TextLayout::unlimited); }
    Vec2 PreferredSize(float width) const;
    float PreferredWidth() const { return PreferredSize().x; }
    /// At the node's present width.
    float PreferredHeight() const;
    /// What another text would need here.
    Vec2 PreferredSizeOf(std::string_view markup, float width = TextLayout::unlimited) const;

    // ---- Geometry. Boxes of the layout count from `LayoutOrigin`, which is in the node's own space.

    const TextLayout& Layout() const;
    Vec2 LayoutOrigin() const;
    /// In the node's own space.
    Rect CharacterBox(int index) const;
    /// The link under a point of the canvas, or null.
    const TextLink* LinkAt(Vec2 canvasPoint) const;

    // ---- Single characters, for animations

    const CharacterLook& Look(int index) const { return layout.Look(index); }
    void SetLook(int index, const CharacterLook& look);

    LayoutNeeds Needs(Axis axis) override;

private:
    void Draw(Painter& painter) const override;
    Rect DrawnBox() const override;
    void CopyLook(Node& copy) const override;

    void Refresh();
    float TextWidth(float boxWidth) const;

    std::string source;
    TextStyle style;
    std::vector<TextSprite> sprites;
    mutable TextLayout layout; ///< its width follows the node's when it is asked for
    Edges margins;
    TextPlace place = TextPlace::Top;
    bool plain = false;
    bool wraps = true;
};

} // namespace Engine
