/*
 * Fills a card from a lesson; a tap hands the whole lesson on.
 */
#include "dashboard/personalised/PersonalizedDashboardItem.h"

namespace Tavro::UI {

void PersonalizedDashboardItem::SetData(Data next) {
    auto& lesson = *next.lesson;
    // With 2 of 5 the card shows as begun; without progress it is completed but not begun.
    Show({.name = lesson.title,
          .image = lesson.image,
          .completed = next.completed || IsDone(lesson),
          .current = next.activeLesson,
          .begun = lesson.progress && lesson.progress->numerator > 0,
          .scrollRect = next.scrollRect,
          .onClick = [start = next.onStartExercise, lesson = next.lesson] { start(lesson); }});
}

} // namespace Tavro::UI
