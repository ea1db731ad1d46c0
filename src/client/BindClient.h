#pragma once

namespace Engine {
class Container;
}

namespace Tavro {

/// Binds the way to the backend. The session binds `HeldConfiguration` and `TokenRenewal`.
void BindClient(Engine::Container& container);

} // namespace Tavro
