/*
 * Tells whether a label's lines and preferred height stay within its box, with half a unit of
 * tolerance.
 */
#pragma once

#include "AppOnPhone.h"
#include "engine/text/Label.h"

namespace Tavro {

inline bool Fits(const Engine::Label& label) {
    Engine::Vec2 box = label.node.rect.Size();
    for (auto& line : label.Layout().Lines()) {
        if (line.box.width > box.x + 0.5f) return false;
    }
    return label.PreferredHeight() <= box.y + 0.5f;
}

} // namespace Tavro
