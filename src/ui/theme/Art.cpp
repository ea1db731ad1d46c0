#include "ui/theme/Art.h"

namespace Tavro::UI {

ImageRef Art::Get(std::string_view name) {
    auto& known = shown[std::string(name)];
    if (auto image = known.lock()) return image;
    auto image = Image::Load(assets->Path("art/" + std::string(name) + ".svg"));
    known = image;
    return image;
}

} // namespace Tavro::UI
