#pragma once

#include "dashboard/shared/LessonSession.h"

namespace Tavro {

class StartingLevelTestState;

/// The lesson that the starting-level test wants next. There may be none.
NextLesson NextTestLesson(StartingLevelTestState& test);

} // namespace Tavro
