#pragma once

#include "engine/draw/Image.h"
#include "ui/Engine.h"

#include <exception>
#include <functional>
#include <string>

namespace Tavro::UI {

/// A loaded picture. All who show one address share it; its memory goes with the last of them.
using DisposableSprite = ImageRef;

/// Brings pictures from the network, those that the learner sees first, each address once.
class ImageLoaderPrioritized {
public:
    using OnImageLoaded = std::function<void(const std::string& url, DisposableSprite)>;
    using OnError = std::function<void(std::exception_ptr)>;

    virtual ~ImageLoaderPrioritized() = default;

    /// Counts one more user of the address. True when the picture was on the device: `loaded` has been called
    /// then. Else one of the two is called later, on the main thread.
    virtual bool LoadImagePrioritized(const std::string& url, bool isPriority, OnImageLoaded loaded,
                                      OnError failed) = 0;
    /// For a picture that came into view while it waits. A priority is never taken back.
    virtual void Prioritize(const std::string& url, bool isPriority) = 0;
    /// Once for each `LoadImagePrioritized`, also for one that failed.
    virtual void ReduceUrlRefCount(const std::string& url) = 0;
    virtual bool UrlContainsNoSubscriptions(const std::string& url) const = 0;
};

} // namespace Tavro::UI
