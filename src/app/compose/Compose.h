#pragma once

namespace Engine {
class Container;
}

namespace Tavro {

/// Says who gets what in the whole app. The container knows its stage and device already.
void Compose(Engine::Container& container);

} // namespace Tavro
