#pragma once

#include "ui/View.h"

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
    void OnCreated() override;
    void OnDisabled() override { twinkling = Tween(); }
    /// Comes only while the stars are in sight.
    void Draw(Painter&) const override { seen.Fire(); }
    Sequence Twinkle();

    float size;
    Handle<Picture> star1;
    Handle<Picture> star2; ///< the two small ones
    Event<> seen;
    TweenSlot twinkling; ///< one round
    bool twinkles = false;
};

} // namespace Tavro::UI
