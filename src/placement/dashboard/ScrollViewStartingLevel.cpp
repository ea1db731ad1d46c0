#include "placement/dashboard/ScrollViewStartingLevel.h"

#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void ScrollViewStartingLevel::Look(Build b) {
    b.Fill({.fill = Colours::air});
    Build page = b.Scroll({.padding = {32, 110, 32, 60}, .gap = 12});
    column = page;
    scrollRect = page.Target().GetInParents<ScrollArea>();
}

void ScrollViewStartingLevel::CreateItems(Data next) {
    column->DestroyChildren();
    Build page(*column);
    if (!next.dashboard || !next.state) return;
    if (auto& texts = next.dashboard->preInfo) page.Text(Type::title, texts->title.OrEmpty());
    int step = next.state->step;
    for (auto& item : next.dashboard->dashboardItems) {
        auto& row = page.Add<ButtonText>(ButtonType::Basic);
        row.SetData({.text = item->name.OrEmpty(),
                     .onPointerClicked = [item, start = next.onStartExercise] { start(*item); }});
        row.SetInteractable(item->id == step);
    }
    auto& button = page.Add<ButtonText>();
    button.SetData({.text = "Ver mi programa", .onPointerClicked = next.onStartPostFlow});
    button.SetInteractable(step >= int(next.dashboard->dashboardItems.size()) ||
                           (next.version < 4 && next.state->levelFound));
}

} // namespace Tavro::UI
