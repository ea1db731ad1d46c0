#pragma once

#include "engine/draw/BoxStyle.h"
#include "engine/draw/Image.h"
#include "engine/layout/Geometry.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Engine {

class TextLayout;
struct DrawList;

enum class Fit {
    Stretch, ///< fills the box
    Inside,  ///< whole picture, as large as the box allows
    Cover    ///< fills the box and keeps its proportions; what stands over is cut off
};

/// What visible components draw with. Coordinates are canvas units in the space of the innermost
/// transform, y up. Nothing is put on the screen here: the painter notes what is to be seen, and the
/// `Compositor` draws what differs from the frame before.
class Painter {
public:
    /// `canvas` is the visible part in canvas units; `density` is pixels per unit.
    Painter(Rect canvas, float density);
    ~Painter();

    // Each push holds until its `Pop`.
    void PushTransform(const Transform& transform);
    void PushClip(Rect box);
    /// Everything up to the `Pop` is cut to the rounded box.
    void PushMask(Rect box, Corners corners);
    void PushAlpha(float alpha);
    void Pop();
    /// How many pushes hold now, and back to as many.
    size_t Depth() const;
    void PopTo(size_t depth);

    void Box(Rect box, const BoxStyle& style);
    void Box(Rect box, Colour fill, Corners corners = {});
    /// A ring that fills clockwise from the top; `box` holds its outer edge, both ends are round.
    void Ring(Rect box, float thickness, Colour colour, float amount = 1);
    void Image(const ImageRef& image, Rect box, Fit fit = Fit::Inside, Colour tint = Colours::white);
    /// Does on a worker what `Image` would do for a box of this size in canvas units. Without it, the page
    /// begins with a slow frame, or with a rough picture.
    static void PrepareImage(const ImageRef& image, Vec2 size, float density, Fit fit);
    /// A glyph of the icon font by its name, such as "volume_up".
    void Icon(std::string_view name, Vec2 centre, float size, Colour colour);
    /// `topLeft` is where the layout's own origin goes.
    void Text(const TextLayout& text, Vec2 topLeft);

    float Density() const { return density; }
    /// Nothing outside this box, in the space of the innermost transform, can be seen: skip it.
    Rect Visible() const;

    /// What was noted; the painter is empty afterwards.
    DrawList Take();

private:
    void BoxTurned(Rect box, Rect all, const BoxStyle& style);

    struct State;
    struct Impl;

    float density;
    std::unique_ptr<Impl> impl;
};

} // namespace Engine
