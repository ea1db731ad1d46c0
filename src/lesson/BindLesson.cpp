#include "lesson/BindLesson.h"

#include "lesson/FlowTutorialController.h"
#include "lesson/LessonContext.h"

namespace Tavro::UI {

void BindLesson(Container& container) {
    container.Bind<FlowTutorialController>().One();
    container.Bind<LessonContext>().One();
}

} // namespace Tavro::UI
