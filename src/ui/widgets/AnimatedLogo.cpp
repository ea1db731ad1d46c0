#include "ui/widgets/AnimatedLogo.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float logoSize = 160;
constexpr float leftClosed = -132, leftOpen = -732;
constexpr float rightClosed = 270, rightOpen = 870;
constexpr float openingDelay = 0.3f;
constexpr float closingSeconds = 0.5f;
constexpr float goalScale = 1.5f;

} // namespace

void AnimatedLogo::Look(Build b) {
    node.rect.Fill();
    overlay = b.Fill({.fill = Colours::white});
    // Each half has its own place to count from; closed, both are in the middle.
    auto half = [&](const char* drawing, float closed) -> Picture& {
        Build place = b.Pin({0.5f, 0.5f}, {0, 0}, {-closed, 0}).Box();
        return place.Pin({0.5f, 0.5f}, {logoSize, logoSize}).Art(drawing);
    };
    left = half("logo-left", leftClosed);
    right = half("logo-right", rightClosed);
    PlaceHalves(false);
}

void AnimatedLogo::PlaceHalves(bool apart) {
    left->node.rect.SetX(apart ? leftOpen : leftClosed);
    right->node.rect.SetX(apart ? rightOpen : rightClosed);
    float alpha = apart ? 0 : 1;
    left->SetAlpha(alpha);
    right->SetAlpha(alpha);
    overlay->SetAlpha(alpha);
}

Sequence AnimatedLogo::MoveHalves(bool apart, float seconds) {
    float alpha = apart ? 0 : 1;
    Sequence move;
    move.Insert(0, DOMoveX(left->node, apart ? leftOpen : leftClosed, seconds));
    move.Insert(0, DOMoveX(right->node, apart ? rightOpen : rightClosed, seconds));
    move.Insert(0, DOFade(*left, alpha, seconds));
    move.Insert(0, DOFade(*right, alpha, seconds));
    move.Insert(0, DOFade(*overlay, alpha, seconds));
    return move;
}

void AnimatedLogo::SetAndAnimate(Handle<Node> goalBackground, float duration, float delay) {
    if (!node.ActiveInTree()) return;
    PlaceHalves(false);
    Sequence open = MoveHalves(true, duration);
    if (goalBackground) {
        open.Insert(0, DOScale(*goalBackground, 1, duration));
        open.OnStart([goalBackground] {
            if (goalBackground) goalBackground->rect.SetScale(goalScale);
        });
    }
    open.Delay(delay + openingDelay).OnComplete([this] { Hide(); });
    movement = Play(open);
}

void AnimatedLogo::Inverse(std::function<void()> callback) {
    node.SetActive(true);
    PlaceHalves(true);
    Sequence close = MoveHalves(false, closingSeconds);
    close.OnComplete([callback = std::move(callback)] {
        if (auto keep = callback) keep();
    });
    movement = Play(close);
}

} // namespace Tavro::UI
