/*
 * Registers the eleven page templates of the lesson with the container, one call for each type.
 */
#include "lesson/screens/BindLessonScreens.h"

#include "engine/scene/Factory.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenFeedbackThankYou.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "lesson/screens/ScreenLessonFeedback.h"
#include "lesson/screens/ScreenLessonMastery.h"
#include "lesson/screens/ScreenLessonSkillBased.h"
#include "lesson/screens/ScreenRating.h"
#include "lesson/screens/ScreenRatingFeedback.h"

namespace Tavro::UI {

// The template argument is the exact class, so the PD pages need lines of their own beside the
// pages they derive from. A new page needs its include above and its line here.
void BindLessonScreens(Container& container) {
    BindTemplate<ScreenLesson>(container);
    BindTemplate<ScreenLessonPD>(container);
    BindTemplate<ScreenLessonSkillBased>(container);
    BindTemplate<ScreenLessonEnd>(container);
    BindTemplate<ScreenLessonEndPD>(container);
    BindTemplate<ScreenCourseCompletion>(container);
    BindTemplate<ScreenLessonMastery>(container);
    BindTemplate<ScreenRating>(container);
    BindTemplate<ScreenRatingFeedback>(container);
    BindTemplate<ScreenLessonFeedback>(container);
    BindTemplate<ScreenFeedbackThankYou>(container);
}

} // namespace Tavro::UI
