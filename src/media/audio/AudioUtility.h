#pragma once

#include "engine/audio/Clip.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Stream.h"
#include "ui/Engine.h"

#include <deque>

namespace Engine {
class Files;
}

namespace Tavro::UI {

/// Makes clips from the sound texts of the conversation bot.
class AudioUtility {
public:
    using OnSuccess = std::function<void(ClipRef)>;
    using OnError = std::function<void(std::exception_ptr)>;

    /// `audioData` is an MPEG sound in base64. After a failure `onError` is called, then `onSuccess` with a
    /// silent clip, so that a conversation always goes on.
    void GetAudioClipFromString(Lifetime& owner, std::string audioData, OnSuccess onSuccess, OnError onError);
};

} // namespace Tavro::UI
