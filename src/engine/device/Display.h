#pragma once

#include "engine/layout/Geometry.h"
#include "engine/reactive/Property.h"

#include <optional>
#include <vector>

namespace Engine {

/// In pixels, from the lower left corner.
struct ScreenShape {
    Vec2 size;
    /// What no notch, rounded corner or system bar covers.
    Rect safeArea;
    std::vector<Rect> cutouts;

    bool operator==(const ScreenShape&) const = default;
    /// A screen without a notch.
    static ScreenShape Plain(Vec2 size) { return {size, {0, 0, size.x, size.y}, {}}; }
};

/// The window keeps it up to date; tests set what they like.
struct Display {
    Property<ScreenShape> screen{ScreenShape::Plain({750, 1624})};
};

/// The phone's keyboard and what comes with it.
struct SoftKeyboard {
    /// How much of the screen's height it covers, 0..1. Always 0 on a desktop.
    Property<float> height;
    /// Beside this box of the canvas the selected field wants the bar that copies, cuts and pastes; without
    /// one it goes. A phone shows its own and gives `Input` the key of what is chosen. On a desktop, which
    /// has Control + V, the wish is only recorded.
    Property<std::optional<Rect>> editBar;
};

} // namespace Engine
