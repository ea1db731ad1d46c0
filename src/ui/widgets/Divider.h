#pragma once

#include "engine/layout/LayoutElement.h"
#include "ui/View.h"

namespace Tavro::UI {

/// A fine line between the parts of a column, or only the room for one.
class Divider : public View {
public:
    explicit Divider(bool line = true) : line(line) {}

private:
    void Look(Build b) override {
        node.rect.SetSize({Space::cardWidth, 1});
        node.Add<LayoutElement>().SetPreferred({Space::cardWidth, 1}).SetMin({-1, 1}).SetFlexible({1, -1});
        if (line) b.Fill({.fill = Colours::track});
    }
    bool line;
};

} // namespace Tavro::UI
