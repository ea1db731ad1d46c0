/*
 * Draws a dot from a blue disc with a white one on top, which is seen in the active state alone.
 * SetData puts both discs at their resting sizes and starts or stops the pulse, which asks
 * AnimateActiveDot for its rounds.
 */
#include "dashboard/personalised/ProgressDot.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 expandedBlue{20.5f, 20.5f}, expandedWhite{12.5f, 12.5f};
constexpr Vec2 contractedBlue{17, 17}, contractedWhite{7, 7};
constexpr Vec2 still{9, 9};
constexpr float halfAPulse = 0.5f;

} // namespace

void ProgressDot::Look(Build b) {
    // Takes the room of the largest pulse from the start, so neighbours don't move while the dot
    // grows.
    node.rect.SetSize(expandedBlue);
    node.Add<LayoutElement>().SetPreferred(expandedBlue);
    blueRect = b.Pin({0.5f, 0.5f}, still).Disc(Colours::dot);
    whiteRect = b.Pin({0.5f, 0.5f}, contractedWhite).Disc(Colours::white).node;
    pulse = node.Add<RoundsInSight>();
    SetData(DotState::Undone);
}

void ProgressDot::SetData(DotState state) {
    bool active = state == DotState::Active;
    // Stops first, or a running round would go on changing the sizes set below.
    pulse->Stop();
    blueRect->SetFill(state == DotState::Undone ? Colours::dot : Colours::blue);
    blueRect->node.rect.SetSize(active ? contractedBlue : still);
    whiteRect->SetActive(active);
    whiteRect->rect.SetSize(contractedWhite);
    if (active) pulse->Begin([this] { return AnimateActiveDot(); });
}

// A round lasts one second, half of it growing and half shrinking. It ends at the contracted sizes
// that SetData starts from, so rounds join without a jump and stopping after one leaves the dot
// small.
Tween ProgressDot::AnimateActiveDot() {
    auto both = [this](Vec2 blue, Vec2 white) {
        Sequence together;
        together.Append(DOSizeWithCurrentAnchors(blueRect->node, blue, halfAPulse).Ease(Easing::InOutSine));
        together.Join(DOSizeWithCurrentAnchors(*whiteRect, white, halfAPulse).Ease(Easing::InOutSine));
        return together;
    };
    Sequence round;
    round.Append(both(expandedBlue, expandedWhite));
    round.Append(both(contractedBlue, contractedWhite));
    return round;
}

void ProgressDot::StopAnimationAfterCurrentLoop() {
    pulse->StopAfterRound();
}

} // namespace Tavro::UI
