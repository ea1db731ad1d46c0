#pragma once

#include "core/log/Logger.h"
#include "core/util/GenericCache.h"
#include "engine/audio/Clip.h"
#include "engine/device/Clock.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// The lesson's sounds by their address in the content. They stay until somebody clears them, and an address
/// that has just failed is left in peace for a moment.
class AudioRepository {
public:
    using ClipStream = Stream<ClipRef>;

    /// Downloads what isn't here. All who ask for one address share its download.
    ClipStream GetOrAdd(const std::string& url, std::function<ClipStream()> download);
    /// Lets go of all clips; one that is playing stays to its end.
    void Clear();

private:
    static constexpr Logger log = LogFactory::Create<AudioRepository>();

    static constexpr double secondsToRest = 1;

    ClipStream UnlessJustFailed(const std::string& url, const std::function<ClipStream()>& download);

    Inject<Clock> clock;
    GenericCache<ClipRef> clips{GenericCache<ClipRef>::untilCleared};
    std::map<std::string, double> failures;
};

} // namespace Tavro::UI
