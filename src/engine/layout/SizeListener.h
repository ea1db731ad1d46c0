#pragma once

#include "engine/reactive/Event.h"
#include "engine/scene/Component.h"

namespace Engine {

/// Lets others hear of the size of a node that isn't theirs.
class SizeListener : public Component {
public:
    Event<> resized;

private:
    void OnResized() override { resized.Fire(); }
};

} // namespace Engine
