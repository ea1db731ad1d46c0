/*
 * Reports the height of the scrolled column as the preferred height of the whole scroller, again
 * whenever the column resizes.
 */
#include "ui/overlays/ScrollingTexts.h"

#include "engine/layout/LayoutElement.h"
#include "engine/layout/SizeListener.h"

namespace Tavro::UI {

void ScrollingTexts::Look(Build b) {
    auto& needs = node.Add<LayoutElement>().SetFlexible({1, -1});
    SoftScroll::Look(b);
    column->GetOrAdd<SizeListener>().resized.Subscribe(
        life, [this, &needs] { needs.SetPreferredHeight(column->rect.Height()); });
}

} // namespace Tavro::UI
