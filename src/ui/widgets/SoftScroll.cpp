/*
 * Lays a scrolling column beneath a layer of marks: a fade at each end and, if the style asks for
 * it, a thin bar. Everything meets in Fit, which runs when the column or the view changes size and
 * when the area moves. From the heights and the scroll position it decides whether to scroll, how
 * strong each fade is and whether the end is in sight.
 */
#include "ui/widgets/SoftScroll.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/layout/ScrollArea.h"
#include "engine/layout/ScrollBar.h"
#include "engine/layout/SizeListener.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float airOfLine = 5; // below its letters: a line that lacks no more is there to read
constexpr float barThickness = 3;
constexpr float barToSide = 6;
constexpr float barToEnds = 12;

} // namespace

void SoftScroll::Look(Build b) {
    column = b.Scroll(style.column);
    area = column->GetInParents<ScrollArea>();

    Build over = b.Named("Marks").Box();
    marks = over;
    above = Edge(over, true);
    below = Edge(over, false);
    if (style.bar) Bar(over);

    column->GetOrAdd<SizeListener>().resized.Subscribe(life, [this] { Fit(); });
    area->moved.Subscribe(life, [this](Vec2) { Fit(); });
}

Handle<Engine::Group> SoftScroll::Edge(Build b, bool upper) const {
    Gradient fade{style.groundAbove, style.groundAbove.WithAlpha(0)};
    if (!upper) fade = {style.ground.WithAlpha(0), style.ground};
    Shape& edge = b.Fill({.gradient = fade});
    edge.solid = false;
    float side = upper ? 1 : 0;
    edge.node.rect.SetAnchors({0, side}, {1, side});
    edge.node.rect.SetPivot({0.5f, side});
    edge.node.rect.SetSizeDelta({0, style.edge});
    edge.node.rect.SetPosition({0, 0});
    return edge.node.Add<Engine::Group>();
}

void SoftScroll::Bar(Build b) {
    auto& bar = b.Add<ScrollBar>();
    bar.node.rect.SetAnchors({1, 0}, {1, 1});
    bar.node.rect.SetOffsets({-barToSide - barThickness, barToEnds}, {-barToSide, -barToEnds});
    bar.thumb.Add<Shape>(Plate::Round(Colours::dot)).solid = false;
    area->SetBar(bar);
}

void SoftScroll::ShowBeginning() {
    area->Stop();
    area->SetVertical(1);
}

void SoftScroll::Fit() {
    const Edges& blank = column->Get<LayoutGroup>()->Padding();
    float range = column->rect.Height() - node.rect.Height();
    // Bottom padding and a little air may stick out without counting: a column of 700 in a window
    // of 680 with 16 below lacks 20 - 16 = 4, so it stays still.
    bool scrolls = range - blank.bottom > airOfLine;
    area->SetEnabled(scrolls || style.bounces);
    area->node.Get<Mask>()->SetEnabled(scrolls || style.bounces);
    marks->SetActive(scrolls);
    if (!area->Enabled()) ShowBeginning();

    // Vertical runs from 1 at the top to 0 at the bottom. With a range of 400, at 0.9 and with 22
    // of padding above, 40 - 22 = 18 are hidden, which gives the upper fade an alpha of 18 / 36 =
    // 0.5.
    float hiddenAbove = scrolls ? (1 - area->Vertical()) * range - blank.top : 0;
    float hiddenBelow = scrolls ? area->Vertical() * range - blank.bottom - airOfLine : 0;
    above->SetAlpha(std::clamp(hiddenAbove / style.edge, 0.f, 1.f));
    below->SetAlpha(std::clamp(hiddenBelow / style.edge, 0.f, 1.f));
    showsEnd.Set(hiddenBelow <= 0);
}

} // namespace Tavro::UI
