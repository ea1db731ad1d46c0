#pragma once

#include "engine/reactive/Event.h"

#include <string>

namespace Engine {

/// Links that lead into the app, as a mail's "tavro://forgot-password?token=…". They come from outside.
struct Links {
    /// The link that started the app; empty when it was started by hand.
    std::string launch;
    /// A link that came while the app runs.
    Event<std::string> opened;
};

} // namespace Engine
