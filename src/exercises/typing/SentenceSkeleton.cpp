/*
 * Two grey bars hold the place of a sentence that is still to come and fade in and out as one
 * group. Show puts them back into the layout, and GiveWay takes them out of it.
 */
#include "exercises/typing/SentenceSkeleton.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/Waiting.h"

namespace Tavro::UI {

static constexpr float bar = 12;
static constexpr float secondsToFade = 0.5f;

void SentenceSkeleton::Look(Build b) {
    node.Add<LayoutElement>().SetPreferred({-1, 2 * Type::graded.line}).SetFlexible({1, -1});
    node.Add<Mask>();
    bars = node.Add<Engine::Group>(0.f);
    b.At(36, 10, 250, bar).Disc(Colours::track);
    b.At(36, 10 + Type::graded.line, 130, bar).Disc(Colours::track);
    b.Add<SkeletonShimmer>();
}

void SentenceSkeleton::Show() {
    node.SetActive(true);
    node.Get<LayoutElement>()->SetIgnored(false);
    Change(fade, DOFade(*bars, 1, secondsToFade));
}

void SentenceSkeleton::GiveWay() {
    // Ignored before the fade starts, since the node stays active, and would keep its room, until
    // the fade completes.
    node.Get<LayoutElement>()->SetIgnored(true);
    Change(fade, DOFade(*bars, 0, secondsToFade).OnComplete([this] { node.SetActive(false); }));
}

} // namespace Tavro::UI
