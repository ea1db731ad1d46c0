#pragma once

#include "dashboard/personalised/PersonalizedLessons.h"
#include "engine/layout/ScrollArea.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Today's lessons under a greeting. In the first version the card itself says that the day is completed.
class PracticeDay : public View {
public:
    struct Data {
        Model::Ref<Model::Greeting> greeting;
        Model::Text practiceDayTitle; ///< with a hole for the number
        int practiceDayNumber = 0;
        Model::List<PersonalizedLesson> lessons;
        bool dayCompleted = false;
        Handle<ScrollArea> scrollRect;
        StartPersonalizedLesson onStartExercise;
        std::function<void()> onClickedDayComplete;
    };
    virtual void SetData(Data next);
};

} // namespace Tavro::UI
