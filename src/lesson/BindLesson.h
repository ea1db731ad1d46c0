#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
class Scenes;
} // namespace Engine

namespace Tavro::UI {

/// What a lesson needs besides the toolkit, the media and the session. The exercise modes are bound apart.
void BindLesson(Container& container);
void RegisterExerciseScene(Scenes& scenes);

} // namespace Tavro::UI
