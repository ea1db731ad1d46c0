/*
 * Fills a card from an info flow item; a tap hands its flow id on.
 */
#include "dashboard/personalised/PersonalizedDashboardInfoItem.h"

namespace Tavro::UI {

void PersonalizedDashboardInfoItem::SetData(Data next) {
    std::function<void()> click;
    // Captures copies, since next is gone by the time of a tap.
    if (next.onStartInfoFlow) click = [start = next.onStartInfoFlow, id = next.item->flowId] { start(id); };
    Show({.name = next.item->name,
          .image = next.item->image,
          .completed = next.completed,
          .current = next.activeItem,
          .scrollRect = next.scrollRect,
          .onClick = click});
}

} // namespace Tavro::UI
