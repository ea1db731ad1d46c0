/*
 * Shows a translated day heading: `Look` creates the label and `SetData` writes into it, so the
 * look must exist before a day is set.
 */
#include "placement/dashboard/StartingLevelDashboardGroup.h"

#include "core/localisation/LocalizeTextBehaviour.h"
#include "engine/layout/LinearGroup.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

void StartingLevelDashboardGroup::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = Edges::Sides(Space::headingMargin, 0)});
    text = b.Text(Type::h2);
}

void StartingLevelDashboardGroup::SetData(int day) {
    ShowTranslated(*text, Tr("Day {0}"), "[grammar]" + std::to_string(day) + "[/grammar]");
}

} // namespace Tavro::UI
