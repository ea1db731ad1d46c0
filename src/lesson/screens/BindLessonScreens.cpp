#include "lesson/screens/BindLessonScreens.h"

#include "engine/scene/Factory.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreenLessonEnd.h"

namespace Tavro::UI {

void BindLessonScreens(Container& container) {
    BindTemplate<ScreenLesson>(container);
    BindTemplate<ScreenLessonPD>(container);
    BindTemplate<ScreenLessonEnd>(container);
    BindTemplate<ScreenLessonEndPD>(container);
    BindTemplate<ScreenCourseCompletion>(container);
}

} // namespace Tavro::UI
