#pragma once

#include <string>

namespace Engine {
class Stage;
}

namespace Tavro {

/// Composes the app and shows the first screen. The same for the window, tests and the tour
/// without a display. An address given here takes the place of the build's backend.
void OpenApp(Engine::Stage& stage, const std::string& backend = {});

} // namespace Tavro
