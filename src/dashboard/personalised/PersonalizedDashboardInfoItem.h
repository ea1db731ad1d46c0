#pragma once

#include "dashboard/personalised/PersonalizedCard.h"
#include "model/service/WeekOneDashboard.h"

namespace Tavro::UI {

/// Some pages to read, as a card among lessons.
class PersonalizedDashboardInfoItem : public PersonalizedCard {
public:
    struct Data {
        Model::Ref<Model::InfoFlowDashboardItem> item;
        bool activeItem = false;
        bool completed = false;
        Handle<ScrollArea> scrollRect; ///< without it, the dashboard brings the card into view
        std::function<void(int flowId)> onStartInfoFlow; ///< without it, the card can't be tapped
    };
    void SetData(Data next);
};

} // namespace Tavro::UI
