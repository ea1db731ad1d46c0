#pragma once

#include "dashboard/personalised/PersonalizedLessons.h"
#include "dashboard/shared/SimpleItemDashboard.h"
#include "engine/layout/ScrollArea.h"

namespace Tavro::UI {

/// A lesson as a card. The current one brings itself into view and invites to tap it.
class PersonalizedDashboardItem : public SimpleItemDashboard {
public:
    struct Data {
        PersonalizedLesson lesson;
        bool activeLesson = false;
        bool completed = false;        ///< whatever its progress says
        Handle<ScrollArea> scrollRect; ///< without it, the dashboard brings the card into view
        StartPersonalizedLesson onStartExercise;
    };
    void SetData(Data next);
    void OnClickCourse() override;
    /// A tap on it starts the lesson.
    bool IsAvailable() const;
};

} // namespace Tavro::UI
