#pragma once

#include "ui/View.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

/// Stars that twinkle in turn. They rest while nobody can see them.
class Sparkle : public View {
public:
    explicit Sparkle(float size = 24) : size(size) {}

    enum class State { Locked, Completed, Active, Plain };
    /// Completed and active stars twinkle, the others stand still. Until the first call they stand still in
    /// the colour of active ones.
    void SetState(State state);

private:
    void Look(Build b) override;
    Sequence Twinkle();

    float size;
    Handle<Picture> star1;
    Handle<Picture> star2; ///< the two small ones
    Handle<RoundsInSight> twinkling;
};

} // namespace Tavro::UI
