#pragma once

namespace Engine {
class Container;
}

namespace Tavro {

/// Binds everything in session/ except the `HelpDesk`. The backend client has to be bound as well.
void BindSession(Engine::Container& container);

} // namespace Tavro
