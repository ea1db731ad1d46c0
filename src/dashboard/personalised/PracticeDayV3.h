#pragma once

#include "dashboard/personalised/PracticeDay.h"

namespace Tavro::UI {

/// The same on the quiet ground of later dashboards. From version 6 on, lessons are rows.
class PracticeDayV3 : public PracticeDay {
public:
    void SetData(Data next) override;
};

} // namespace Tavro::UI
