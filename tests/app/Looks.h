#pragma once

#include "AppOnPhone.h"
#include "engine/text/Label.h"

namespace Tavro {

/// Screens on which pages are looked at, by their height: a phone with a notch, a low one, and a window,
/// where nothing covers the edges.
inline void TakeScreen(AppOnPhone& phone, int height) {
    if (height == 812) return;
    auto shape = Engine::ScreenShape::Plain({750, 2.f * float(height)});
    if (height == 667) shape.safeArea = {0, 0, 750, 1334 - 40};
    phone.device.display.screen.Set(shape);
}

inline bool Fits(const Engine::Label& label) {
    Engine::Vec2 box = label.node.rect.Size();
    for (auto& line : label.Layout().Lines()) {
        if (line.box.width > box.x + 0.5f) return false;
    }
    return label.PreferredHeight() <= box.y + 0.5f;
}

} // namespace Tavro
