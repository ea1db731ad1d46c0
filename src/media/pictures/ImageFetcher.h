#pragma once

#include "engine/net/Http.h"
#include "engine/reactive/Stream.h"
#include "ui/Engine.h"

#include <string>

namespace Tavro::UI {

/// Downloads the bytes of pictures and keeps them for some minutes.
class ImageFetcher {
public:
    virtual ~ImageFetcher() = default;

    /// Subscribing is enough to have the picture at hand later. A failure is an error and isn't kept.
    virtual Stream<SharedBytes> GetImage(const std::string& url) = 0;
};

} // namespace Tavro::UI
