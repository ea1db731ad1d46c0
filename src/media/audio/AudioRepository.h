#pragma once

#include "engine/audio/Clip.h"
#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"
#include "ui/Engine.h"

#include <map>
#include <optional>
#include <string>

namespace Tavro::UI {

/// The lesson's sounds by their address in the content, and which of them failed a moment ago.
class AudioRepository {
public:
    /// Null when it isn't here.
    ClipRef TryGetAudioClip(const std::string& url) const;
    void Add(const std::string& url, ClipRef clip);
    /// Lets go of all clips; those that still play stay until their end.
    void Clear();

    void TrackFailure(const std::string& url);
    /// Seconds since the last failure, if it is too fresh for another attempt.
    std::optional<double> RecentFailure(const std::string& url) const;

private:
    static constexpr double secondsToRest = 1;

    Inject<Clock> clock;
    std::map<std::string, ClipRef> clips;
    std::map<std::string, double> failures;
};

} // namespace Tavro::UI
