#include "ui/widgets/RoundsInSight.h"

#include "engine/scene/Node.h"

namespace Tavro::UI {

void RoundsInSight::OnCreated() {
    // Each round ends with a new picture, which begins the next: so they follow each other until the node is
    // out of sight, and go on as soon as it is back.
    seen.Subscribe(life, [this] {
        if (!nextRound || round->Running()) return;
        Sequence next;
        next.Append(nextRound());
        round = Play(next.OnComplete([this] {
            if (isLast)
                Rest();
            else
                Repaint();
        }));
    });
}

void RoundsInSight::Begin(std::function<Tween()> next) {
    Stop();
    nextRound = std::move(next);
    Repaint();
}

void RoundsInSight::Stop() {
    nextRound = {};
    afterLast = {};
    isLast = false;
    round = Tween();
}

void RoundsInSight::StopAfterRound(std::function<void()> then) {
    if (!round->Running()) {
        Stop();
        if (then) then();
        return;
    }
    afterLast = std::move(then);
    isLast = true;
}

void RoundsInSight::Rest() {
    auto then = std::move(afterLast);
    Stop();
    if (then) then();
}

void RoundsInSight::OnDisabled() {
    round = Tween();
    if (isLast) Rest();
}

} // namespace Tavro::UI
