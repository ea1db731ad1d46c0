/*
 * Reads a personalised dashboard's nodes and makes the next move on it. TakesTouches decides the
 * path: when the middle of the screen belongs to the dashboard's page, TapNextLesson is tried and
 * then PressWayOn; otherwise LeafOn answers the screen on top. Nothing is remembered between
 * calls, so the caller can simply repeat them.
 */
#include "devtools/player/PersonalizedPages.h"

#include "dashboard/personalised/PersonalizedDashboardInfoItem.h"
#include "dashboard/personalised/PersonalizedDashboardItem.h"
#include "dashboard/personalised/PracticeDay.h"
#include "dashboard/personalised/PracticeWeek.h"
#include "dashboard/personalised/ProgramViewWeekOneDashboard.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "devtools/player/PlayerPages.h"
#include "engine/scene/Stage.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

/// What a touch in the middle of the screen would reach.
static const Node* Touched(const Node& dashboard) {
    auto& input = dashboard.stage.input;
    // Null while input is off, which makes TakesTouches false and LeafOn do nothing, so that round
    // passes without a press.
    return input.Enabled() ? input.NodeAt({}) : nullptr;
}

bool TakesTouches(const Node& dashboard) {
    auto pages = dashboard.GetInChildren<ScrollViewPdV3>();
    const Node* hit = Touched(dashboard); // the page may have made way for others
    return hit && !pages.empty() && hit->IsWithin(pages.front()->Area().node);
}

bool TapNextLesson(const Node& dashboard) {
    for (auto* card : dashboard.GetInChildren<PersonalizedDashboardItem>())
        if (card->IsAvailable()) return card->OnClickCourse(), true;
    // Rows count when no card is available. One that is active but already completed is passed
    // over, so that it isn't opened again.
    for (auto* row : dashboard.GetInChildren<SkillBasedLessonButton>())
        if (row->IsActiveItem() && !row->IsCompleted()) return row->OnClickCourse(), true;
    return false;
}

// Cards without a button that can be pressed are passed over, so the result may come from a later
// card.
template<class Card>
static ButtonText* ButtonOf(const Node& dashboard) {
    for (auto* card : dashboard.GetInChildren<Card>())
        for (auto* button : card->node.template GetInChildren<ButtonText>())
            if (button->Interactable()) return button;
    return nullptr;
}

void PressWayOn(const Node& dashboard) {
    for (auto* card : dashboard.GetInChildren<PersonalizedDashboardInfoItem>())
        if (card->IsAvailable()) return card->OnClickCourse();
    // Day before week before the week-one view; the first button found is pressed and ends the
    // call.
    for (auto* find : {ButtonOf<PracticeDay>, ButtonOf<PracticeWeek>, ButtonOf<ProgramViewWeekOneDashboard>})
        if (auto* button = find(dashboard)) return button->DoButtonPressed();
}

void LeafOn(const Node& dashboard) {
    const Node* hit = Touched(dashboard);
    // The touch may reach a part deep inside a page, so the search climbs to the screen that holds
    // it.
    auto* screen = hit ? hit->GetInParents<Screen>() : nullptr;
    if (!screen) return;
    if (auto* page = FindPage(FlowPages(), *screen)) page->press(*screen);
}

} // namespace Tavro::UI
