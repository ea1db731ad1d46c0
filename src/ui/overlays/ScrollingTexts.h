#pragma once

#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// A column of texts within a column of other parts, which keep their height. Only where the texts get less
/// room than they need, they scroll.
class ScrollingTexts : public SoftScroll {
public:
    explicit ScrollingTexts(const Stack& column) : SoftScroll({.column = column, .edge = 20, .bar = false}) {}

private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
