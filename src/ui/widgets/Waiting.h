#pragma once

#include "ui/View.h"
#include "ui/widgets/RoundsInSight.h"

/// What moves while something loads. All of it rests while nobody can see it.
namespace Tavro::UI {

/// Light that sweeps over the grey bars of a page that isn't there yet, and is to be seen only there. Its
/// parent cuts it off.
class SkeletonShimmer : public View {
public:
    struct Style {
        float ahead = 0;      ///< how much further right it begins than others that run beside it
        float rest = 0;       ///< seconds between two sweeps
        bool onNight = false; ///< there the bars shine, and all but the light lies in shade
    };
    SkeletonShimmer() = default;
    explicit SkeletonShimmer(const Style& style) : style(style) {}

private:
    void Look(Build b) override;
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Sequence Sweep();

    Style style;
    Handle<RoundsInSight> sweeps;
};

/// Turns its node.
class SpinnerRotator : public View {
public:
    /// Degrees a second, counter-clockwise.
    explicit SpinnerRotator(float speed = 180) : speed(speed) {}

private:
    void OnEnabled() override;
    void OnDisabled() override { turning = Tween(); }

    float speed;
    TweenSlot turning;
};

} // namespace Tavro::UI
