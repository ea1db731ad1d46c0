/*
 * Finds the lesson to go on with from progress alone.
 */
#include "dashboard/personalised/PersonalizedLessons.h"

#include <algorithm>

namespace Tavro::UI {

bool IsDone(const Model::PersonalizedDashboardLesson& lesson) {
    // 3 of 3 is done, and so is 0 of 0.
    return !lesson.progress || lesson.progress->numerator == lesson.progress->denominator;
}

// The list's order decides: of done, open, open it is the second.
PersonalizedLesson ActiveLesson(const Model::List<PersonalizedLesson>& lessons) {
    auto active = std::ranges::find_if(lessons, [](auto& lesson) { return !IsDone(*lesson); });
    return active == lessons.end() ? nullptr : *active;
}

} // namespace Tavro::UI
