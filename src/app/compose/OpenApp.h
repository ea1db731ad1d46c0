#pragma once

namespace Engine {
class Stage;
}

namespace Tavro {

/// Composes the app and shows the first screen. The same for the window, tests and the tour
/// without a display.
void OpenApp(Engine::Stage& stage);

} // namespace Tavro
