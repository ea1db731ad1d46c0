#pragma once

#include "dashboard/personalised/PersonalizedCard.h"
#include "dashboard/personalised/PersonalizedLessons.h"

namespace Tavro::UI {

/// A lesson as a card.
class PersonalizedDashboardItem : public PersonalizedCard {
public:
    struct Data {
        PersonalizedLesson lesson;
        bool activeLesson = false;
        bool completed = false;        ///< whatever its progress says
        Handle<ScrollArea> scrollRect; ///< without it, the dashboard brings the card into view
        StartPersonalizedLesson onStartExercise;
    };
    void SetData(Data next);
};

} // namespace Tavro::UI
