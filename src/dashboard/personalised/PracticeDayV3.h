#pragma once

#include "dashboard/personalised/PracticeDay.h"
#include "session/FeatureGates.h"

namespace Tavro::UI {

/// The same on the quiet ground of later dashboards. From version 6 on, lessons are rows.
class PracticeDayV3 : public PracticeDay {
    void LookOfGreeting(Build b) override;
    void AddLesson(Build column, const PersonalizedLesson& lesson, bool active) override;

    FeatureGates featureGates;
};

} // namespace Tavro::UI
