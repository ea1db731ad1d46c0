#pragma once

#include "dashboard/personalised/PersonalizedLessons.h"
#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

class DayHeading;
class PersonalizedCard;

/// The lessons of a day in the first week, as cards, and pages to read among them.
class WeekOneDashboardItemGroupComponent : public View {
public:
    struct Data {
        Model::Ref<Model::WeekOneDashboardItemGroup> itemGroup;
        int currentStep = 0;
        StartPersonalizedLesson onStartExercise;
        std::function<void(int flowId)> onInfoFlow;
    };
    void SetData(Data next);
    /// The card of the current step; null when it isn't in the group.
    PersonalizedCard* ActiveItem() const { return activeItem.Get(); }

private:
    void Look(Build b) override;

    Handle<DayHeading> title;
    Handle<Node> cardParent;
    Handle<PersonalizedCard> activeItem;
};

} // namespace Tavro::UI
