#pragma once

#include "engine/layout/Geometry.h"

namespace Engine {

/// What something wants along one axis. A negative value says nothing about it.
struct LayoutNeeds {
    float min = -1;
    float preferred = -1;
    /// Its share of the room that is left once everybody has what they prefer.
    float flexible = -1;

    bool operator==(const LayoutNeeds&) const = default;
};

/// What the `Layouter` remembers of a node from one frame to the next. Pairs are by axis.
struct LayoutState {
    struct {
        LayoutNeeds needs;
        bool measured = false;
        bool placed = false;
        float placedFor = -1;
    } along[2];
    Vec2 size{-1, -1};
    /// Something here or further down may differ; the ancestors of such a node have it, too.
    bool touched = true;
    /// The same for components that are to hear of new sizes.
    bool untold = true;

    auto& Along(Axis axis) { return along[int(axis)]; }
};

} // namespace Engine
