#pragma once

#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// A column of texts within a column of other parts, which keep their height. Only where the texts get less
/// room than they need, they scroll.
class ScrollingTexts : public SoftScroll {
public:
    explicit ScrollingTexts(const Stack& column) : SoftScroll({.column = column, .edge = 20, .bar = false}) {}
    explicit ScrollingTexts(const Style& style) : SoftScroll(style) {}

private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
