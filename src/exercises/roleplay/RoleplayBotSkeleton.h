#pragma once

#include "ui/View.h"

#include <vector>

namespace Tavro::UI {

/// Grey bars where words are going to stand. Their light sweeps over all rows in one slant, and then rests.
class RoleplayBotSkeleton : public View {
public:
    using Row = std::vector<float>; ///< how long its bars are
    struct Style {
        std::vector<Row> rows;
        float gap = 12; ///< between the rows
        Align align = Align::MiddleLeft;
    };
    explicit RoleplayBotSkeleton(Style style) : style(std::move(style)) {}

private:
    void Look(Build b) override;

    Style style;
};

} // namespace Tavro::UI
