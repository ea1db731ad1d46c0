#pragma once

#include "engine/layout/LayoutElement.h"
#include "ui/View.h"

namespace Tavro::UI {

/// A fine line between the parts of a column.
class Divider : public View {
private:
    void Look(Build b) override {
        node.rect.SetSize({Space::cardWidth, 1});
        node.Add<LayoutElement>().SetPreferred({Space::cardWidth, 1}).SetMin({-1, 1}).SetFlexible({1, -1});
        b.Fill({.fill = Colours::track});
    }
};

} // namespace Tavro::UI
