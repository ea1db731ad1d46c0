#pragma once

#include <atomic>
#include <chrono>
#include <string>

namespace Engine {

/// A moment in universal time.
using WallTime = std::chrono::sys_time<std::chrono::milliseconds>;

/// A calendar date and a time of day, without a zone.
struct DateTime {
    int year = 1970;
    int month = 1;
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int millisecond = 0;

    auto operator<=>(const DateTime&) const = default;
    static DateTime Of(WallTime time);
    WallTime AsUtc() const;
};

/// The three clocks. App time moves in frames and can be slowed down or stopped; tweens and waits run on
/// it. Steady time never jumps, and stops only with the whole app; time-outs and gates run on it. Wall time
/// is what the phone shows.
class Clock {
public:
    virtual ~Clock() = default;

    /// Seconds of app time at the start of this frame.
    double Time() const { return time; }
    /// Seconds of app time that this frame lasts.
    float Delta() const { return delta; }
    /// How fast app time runs against steady time; 0 halts it.
    void SetScale(float value) { scale = value; }
    float Scale() const { return scale; }
    /// Begins a frame. Only the frame loop calls it.
    void Tick();
    /// A phone stops an app that was put away, for a minute or a night. Steady time leaves that out.
    void SetFrozen(bool frozen);

    /// Seconds since some moment before the app started. Safe on any thread, as all below.
    double Steady() const;
    virtual WallTime Utc() const = 0;
    /// What a clock on the wall here shows at the given moment.
    virtual DateTime Local(WallTime at) const = 0;
    DateTime Local() const { return Local(Utc()); }
    /// The moment at which a clock on the wall here shows `local`.
    virtual WallTime FromLocal(const DateTime& local) const = 0;
    /// The name of the local time zone, such as "America/Bogota".
    virtual std::string ZoneName() const = 0;

protected:
    /// Seconds that go on whatever happens to the app.
    virtual double Seconds() const = 0;

private:
    static constexpr double running = -1;
    std::atomic<double> frozenAt = running; ///< in steady time
    std::atomic<double> leftOut = 0;

    double time = 0;
    double lastSteady = -1;
    float delta = 0;
    float scale = 1;
};

} // namespace Engine
