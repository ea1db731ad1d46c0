#pragma once

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// What developers and testers have in debug builds. In others all of it does nothing.
void BindDevtools(Engine::Container& container);

} // namespace Tavro::UI
