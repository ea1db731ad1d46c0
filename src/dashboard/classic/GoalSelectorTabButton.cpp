/*
 * Makes a tab from a level's name with a line below it, and passes taps on with the tab's index. A
 * tap doesn't change the look here: the receiver of the callback has to call SetActive.
 */
#include "dashboard/classic/GoalSelectorTabButton.h"

#include "core/localisation/LocalizeTextBehaviour.h"
#include "dashboard/shared/LevelNames.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"

namespace Tavro::UI {

void GoalSelectorTabButton::Look(Build b) {
    node.Add<TouchArea>();
    // As wide as its word, with the line below it.
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, 12, 0, 0}, .spacing = 5});
    node.Add<LayoutElement>().SetPreferredHeight(Space::touch).SetFlexible({0, 0});
    label = b.Text(Type::small);
    label->SetWrapping(false);
    // Starts out clear and is later recoloured rather than hidden, so it keeps its height of 3 in
    // the layout.
    underline = b.Fill(Plate::Round(Colours::clear));
    underline->node.Add<LayoutElement>().SetPreferredHeight(3).SetFlexible({1, 0});
}

void GoalSelectorTabButton::SetData(Data next) {
    ShowTranslated(*label, NameOfLevel(next.level));
    SetActive(next.active);
    // The handler keeps its own copy of the data and doesn't depend on the caller's.
    ButtonBase::SetData({.onPointerClicked = [next] {
        log.Debug("OnTabChanged");
        if (next.onTabChanged) next.onTabChanged(next.tabIndex);
    }});
}

void GoalSelectorTabButton::SetActive(bool active) {
    label->SetStyle(active ? Type::smallBold : Type::small.In(Colours::slate));
    underline->SetFill(active ? Colours::blue : Colours::clear);
}

} // namespace Tavro::UI
