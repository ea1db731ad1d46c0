#include "dashboard/personalised/ProgramViewItemV3WeekRow.h"

#include "dashboard/personalised/ProgressDot.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconBadges.h"

namespace Tavro::UI {
namespace {

constexpr float halo = 31;
constexpr float tickAtFirst = 0.831111f, tickInTheEnd = 0.5f;
constexpr float secondsToAppear = 0.2f, secondsToShrink = 0.2f;

} // namespace

void ProgramViewItemV3WeekRow::Look(Build b) {
    if (state == WeekState::CurrentlyActive) return LookOfDot(b);
    bool complete = state == WeekState::Complete;
    b.Disc(complete ? Colours::blue : Colours::stone);
    b.Text(Type::smallBold.In(complete ? Colours::white : Colours::stoneNumber).Centred(),
           std::to_string(week));
}

void ProgramViewItemV3WeekRow::LookOfDot(Build b) {
    Build dot = b.Pin({0.5f, 0.5f}, {halo, halo}).Named("CurrentWeek").Plate(Plate::Round(Colours::skyDeep));
    animatedCurrentWeek = dot;
    dot.Add<ProgressDot>().SetData(ProgressDot::DotState::Active);
}

Tween ProgramViewItemV3WeekRow::AnimateToComplete() {
    Node& badge = Build(node).Add<IconBadgeCompleteTick>().node;
    auto& shown = badge.Add<Engine::Group>(0.f);
    badge.rect.SetScale(tickAtFirst);

    Sequence turn;
    turn.Append(DOFade(shown, 1, secondsToAppear).OnStart([this] {
        node.MoveToFront(); // at first the tick is larger than the way to the next week
        animatedCurrentWeek->Destroy();
    }));
    turn.Append(DOScale(badge, tickInTheEnd, secondsToShrink).Ease(Easing::OutQuad));
    return turn;
}

} // namespace Tavro::UI
