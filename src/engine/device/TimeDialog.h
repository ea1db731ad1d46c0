#pragma once

#include <functional>

namespace Engine {

struct TimeOfDay {
    int hour = 0;
    int minute = 0;

    auto operator<=>(const TimeOfDay&) const = default;
};

/// The system's dialog for a time of day, and how the system writes one.
class TimeDialog {
public:
    virtual ~TimeDialog() = default;

    virtual bool Uses24Hours() const = 0;
    /// The answer comes on the main thread; none comes when the learner cancels.
    virtual void Ask(TimeOfDay initial, std::function<void(TimeOfDay)> chosen) = 0;
};

} // namespace Engine
