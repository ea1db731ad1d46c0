#pragma once

namespace Engine {
class Container;
}

namespace Tavro {

/// Binds everything in core/ for the platform that the container's device says it is. The session binds
/// `SignedInLearner`, `ServerConfig` and `ActiveExercise`, and the client `BackendEvents`, before the
/// container starts. Raises std::runtime_error when the build settings can't be read.
void BindCoreServices(Engine::Container& container);

} // namespace Tavro
