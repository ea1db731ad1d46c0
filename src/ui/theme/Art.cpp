/*
 * Hands out drawings from a cache of weak references, so an image lives as long as somebody holds
 * it and is loaded again after that. `DrawAhead` prepares one before it is first painted.
 */
#include "ui/theme/Art.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Stage.h"

namespace Tavro::UI {

ImageRef Art::Get(std::string_view name) {
    auto& known = shown[std::string(name)];
    if (auto image = known.lock()) return image;
    auto image = Engine::Image::Load(assets->Path("art/" + std::string(name) + ".svg"));
    known = image;
    return image;
}

void DrawAhead(Stage& stage, const ImageRef& drawing, Vec2 size) {
    // Captures copies, the density included, so the worker needn't touch the stage.
    stage.scheduler.OnWorker([drawing, size, density = stage.Density()] {
        Painter::PrepareImage(drawing, size, density, Fit::Cover);
    });
}

} // namespace Tavro::UI
