/*
 * Builds an h2 heading with side margins and fills it with a translated title. The day's number
 * goes in wrapped in markup, so day 3 reaches the title as "[blue]3[/blue]".
 */
#include "dashboard/shared/DayHeading.h"

#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void DayHeading::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = Edges::Sides(Space::headingMargin, 0)});
    text = b.Text(Type::h2);
}

void DayHeading::SetData(int day, std::string_view title) {
    text->SetText(localizationContext->GetString(title, "[blue]" + std::to_string(day) + "[/blue]"));
}

} // namespace Tavro::UI
