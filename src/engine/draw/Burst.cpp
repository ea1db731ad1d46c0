/*
 * Draws pieces whose whole flight follows from the seed and one progress value, which Fire runs
 * from 0 to 1. Nothing about single pieces is stored, and at 1 nothing is drawn.
 */
#include "engine/draw/Burst.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"

#include <random>

namespace Engine {

Tween Burst::Fire() {
    progress = 0;
    Tween tween = To<float>(
        *this, [] { return 0.f; },
        [this](float now) {
            progress = now;
            Repaint();
        },
        1, look.seconds);
    tween.Ease(Easing::Linear);
    flight = tween;
    return Play(tween);
}

Rect Burst::DrawnBox() const {
    // A piece can end as far as 1.6 times reach below the centre (0.8 - 2.4).
    return node.rect.Box().Grown({look.reach * 2, look.reach * 2});
}

void Burst::Draw(Painter& painter) const {
    if (progress >= 1 || look.colours.empty()) return;
    // Seeded anew for each drawing, so a piece gets the same numbers in every frame; one more call
    // in between would change the flight of those after it.
    std::minstd_rand random(look.seed);
    // Spelled out, because distributions differ between standard libraries.
    auto between = [&](float low, float high) {
        return low + (high - low) * float(random() % 10000) / 10000;
    };
    Vec2 centre = node.rect.Box().Centre();
    for (int i = 0; i < look.count; ++i) {
        Vec2 speed{between(-1, 1) * look.reach, between(0.8f, 1.8f) * look.reach};
        float size = look.size * between(0.5f, 1);
        float angle = between(0, 360) + between(-540, 540) * progress;
        // Fast at first, then the air holds it back while it falls.
        float across = progress * (2 - progress);
        Vec2 place =
            centre + Vec2{speed.x * across, speed.y * across - 2.4f * look.reach * progress * progress};
        // Full until progress 0.75, then fading: 0.4 at 0.9.
        float alpha = std::min(1.f, (1 - progress) * 4);
        painter.PushTransform(Transform::Move(place) * Transform::Rotate(angle));
        painter.PushAlpha(alpha);
        painter.Box({-size / 2, -size / 4, size, size / 2}, look.colours[size_t(i) % look.colours.size()],
                    Corners::Top(size / 2));
        painter.Pop();
        painter.Pop();
    }
}

} // namespace Engine
