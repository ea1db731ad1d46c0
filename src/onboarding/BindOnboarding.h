#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
class Scenes;
} // namespace Engine

namespace Tavro::UI {

/// What the signup scene needs besides the toolkit and the session.
void BindOnboarding(Container& container);
void RegisterSignupScene(Scenes& scenes);

} // namespace Tavro::UI
