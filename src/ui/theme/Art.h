#pragma once

#include "engine/device/Files.h"
#include "engine/draw/Image.h"
#include "engine/inject/Inject.h"
#include "ui/Engine.h"

#include <map>

namespace Engine {
class Stage;
}

namespace Tavro::UI {

/// The app's own drawings by name, such as "logo" or "lesson-market". Each is read once while somebody
/// shows it.
class Art {
public:
    /// Throws for a name that isn't there.
    ImageRef Get(std::string_view name);

private:
    Inject<Assets> assets;
    std::map<std::string, std::weak_ptr<const Engine::Image>, std::less<>> shown;
};

/// Draws it on a worker as it will fill a box of this size: a page with a large drawing would begin with a
/// slow frame.
void DrawAhead(Stage& stage, const ImageRef& drawing, Vec2 size);

} // namespace Tavro::UI
