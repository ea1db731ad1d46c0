#include "devtools/panel/DebugPage.h"

namespace Tavro::UI {

static constexpr float belowPage = 40;

void DebugPage::Look(Build b) {
    node.rect.Fill();
    scroll = b.Inset({}).Add<SoftScroll>(SoftScroll::Style{
        .column = {.padding = {Space::headingMargin, Space::cards, Space::headingMargin, belowPage},
                   .gap = Space::cards}});
}

} // namespace Tavro::UI
