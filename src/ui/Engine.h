#pragma once

namespace Engine {}

/// Everything that is seen lives here. Interfaces are made of the engine's parts, so these go without its
/// name; what the interface itself names comes first.
namespace Tavro::UI {
using namespace Engine;
}
