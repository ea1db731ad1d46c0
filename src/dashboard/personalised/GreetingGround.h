#pragma once

#include "model/content/Shared.h"
#include "ui/theme/Build.h"

namespace Tavro::UI {

class ImageUrlResolver;

/// What the texts at the top of a page stand on, as a column for them: a picture, or quiet ground without
/// one.
Build GreetingGround(Build page, const Model::Ref<Model::Image>& picture, const ImageUrlResolver& addresses);

} // namespace Tavro::UI
