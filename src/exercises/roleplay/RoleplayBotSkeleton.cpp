/*
 * Draws rows of grey bars from the given lengths and gives each row a shimmer of its own, offset
 * so that the separate lights look like one.
 */
#include "exercises/roleplay/RoleplayBotSkeleton.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/widgets/Waiting.h"

namespace Tavro::UI {
namespace {

constexpr float bar = 12;
constexpr float betweenBars = 25;
constexpr float restSeconds = 1.2f;

} // namespace

void RoleplayBotSkeleton::Look(Build b) {
    Build column = b.Column({.gap = style.gap});
    // Each row starts one step of bar and gap behind the row above. With three rows and a gap of
    // 12 the values are 24, 0 and -24; a single row gets 0.
    float ahead = style.rows.size() > 1 ? bar + style.gap : 0;
    for (auto& lengths : style.rows) {
        Build row = column.Row({.height = bar, .gap = betweenBars, .align = style.align});
        row.Target().Add<Mask>();
        for (float length : lengths)
            row.Sized(length, bar).Disc(Colours::track);
        row.Add<SkeletonShimmer>(SkeletonShimmer::Style{.ahead = ahead, .rest = restSeconds});
        ahead -= bar + style.gap;
    }
}

} // namespace Tavro::UI
