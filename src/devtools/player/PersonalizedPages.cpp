#include "devtools/player/PersonalizedPages.h"

#include "dashboard/personalised/PersonalizedDashboardItem.h"
#include "dashboard/personalised/PracticeDay.h"
#include "dashboard/personalised/PracticeWeek.h"
#include "dashboard/personalised/ProgramViewWeekOneDashboard.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/scene/Stage.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

bool TakesTouches(const Node& dashboard) {
    auto pages = dashboard.GetInChildren<ScrollViewPdV3>();
    if (pages.empty()) return false;
    const Node& page = pages.front()->Area().node;
    const Node* hit = page.stage.input.NodeAt({}); // the page may have made way for others
    return page.stage.input.Enabled() && hit && hit->IsWithin(page);
}

bool TapNextLesson(const Node& dashboard) {
    for (auto* card : dashboard.GetInChildren<PersonalizedDashboardItem>())
        if (card->IsAvailable()) return card->OnClickCourse(), true;
    for (auto* row : dashboard.GetInChildren<SkillBasedLessonButton>())
        if (row->IsActiveItem() && !row->IsCompleted()) return row->OnClickCourse(), true;
    return false;
}

template<class Card>
static ButtonText* ButtonOf(const Node& dashboard) {
    for (auto* card : dashboard.GetInChildren<Card>())
        for (auto* button : card->node.template GetInChildren<ButtonText>())
            if (button->Interactable()) return button;
    return nullptr;
}

bool PressNextDay(const Node& dashboard) {
    for (auto* find : {ButtonOf<PracticeDay>, ButtonOf<PracticeWeek>, ButtonOf<ProgramViewWeekOneDashboard>})
        if (auto* button = find(dashboard)) return button->DoButtonPressed(), true;
    return false;
}

} // namespace Tavro::UI
