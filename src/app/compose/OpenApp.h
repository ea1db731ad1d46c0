#pragma once

namespace Engine {
class Stage;
}

namespace Tavro {

/// Says who gets which service, and shows the first screen. The same for the window, tests and the tour
/// without a display.
void OpenApp(Engine::Stage& stage);

} // namespace Tavro
