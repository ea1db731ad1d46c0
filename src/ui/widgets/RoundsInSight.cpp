#include "ui/widgets/RoundsInSight.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"

namespace Tavro::UI {

void RoundsInSight::OnCreated() {
    // Each round ends with a new picture, which begins the next: so they follow each other until the node is
    // out of sight, and go on as soon as it is back.
    seen.Subscribe(life, [this] {
        if (!nextRound || round->Running()) return;
        Sequence next;
        next.Append(nextRound());
        if (next.Duration() == 0) return; // perhaps there is something to move in the next picture
        round = Play(next.OnComplete([this] {
            if (isLast)
                Stop();
            else
                Repaint();
        }));
    });
}

/// Also called while only room for shadows is in sight.
void RoundsInSight::Draw(Painter& painter) const {
    if (!painter.Visible().Intersect(node.rect.Box()).Empty()) seen.Fire();
}

void RoundsInSight::Begin(std::function<Tween()> next) {
    Stop();
    nextRound = std::move(next);
    Repaint();
}

void RoundsInSight::Stop() {
    nextRound = {};
    isLast = false;
    round = Tween();
}

void RoundsInSight::StopAfterRound() {
    if (!round->Running()) return Stop();
    isLast = true;
}

void RoundsInSight::OnDisabled() {
    round = Tween();
    if (isLast) Stop();
}

} // namespace Tavro::UI
