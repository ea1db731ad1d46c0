/*
 * Shows one week as a numbered disc or, for the active week, as a dot on a halo that can be turned
 * into a tick. The state given at construction decides in Look which of the two is built.
 * AnimateToComplete relies on the dot, so it is meant for a row that was built as CurrentlyActive.
 */
#include "dashboard/personalised/ProgramViewItemV3WeekRow.h"

#include "dashboard/personalised/ProgressDot.h"
#include "dashboard/personalised/SmallTick.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float halo = 31;
constexpr float tickAtFirst = 73, tickInTheEnd = 44;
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
    // Built at once but invisible, at the large size of 73. The later scaling to 44 / 73, about
    // 0.6, is relative to that size.
    Node& badge = TickOnLine(Build(node), tickAtFirst);
    auto& shown = badge.Add<Engine::Group>(0.f);

    Sequence turn;
    turn.Append(DOFade(shown, 1, secondsToAppear).OnStart([this] {
        node.MoveToFront(); // at first the tick is larger than the way to the next week
    }));
    turn.Call([this] { animatedCurrentWeek->Destroy(); }); // the tick covers it
    turn.Append(DOScale(badge, tickInTheEnd / badge.rect.Width(), secondsToShrink).Ease(Easing::OutQuad));
    return turn;
}

} // namespace Tavro::UI
