#pragma once

#include "engine/draw/DrawList.h"

namespace Engine {

/// What turns one picture into the next: all its pixels move, then some boxes are drawn anew.
struct Difference {
    Shift shift;
    std::vector<PixelBox> toDraw;
    std::vector<PixelBox> changed; ///< where it looks different in the end
};

Difference Compare(const std::vector<DrawItem>& before, const std::vector<DrawItem>& now,
                   const PixelBox& screen);

} // namespace Engine
