#include "ui/widgets/BulletPointList.h"

#include "engine/draw/Group.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ListLabels.h"

namespace Tavro::UI {
namespace {

constexpr float markSize = 16;
constexpr float markFallsFrom = -30;
constexpr float markDelay = 0.1f;
constexpr float markSeconds = 0.2f;

struct BulletStyle {
    Colour heading;
    Colour point;
    Edges padding;
    float headingToPoints;
    float pointGap;
};
constexpr BulletStyle onNight{Colours::skyDeep, Colours::white, {}, 7, 6};
constexpr BulletStyle onCard{Colours::slate, Colours::ink, {20, 16, 20, 18}, 10, 8};

const BulletStyle& StyleOn(BulletPointList::Ground ground) {
    return ground == BulletPointList::Ground::Night ? onNight : onCard;
}

} // namespace

void BulletPointList::Look(Build b) {
    const BulletStyle& style = StyleOn(ground);
    bool card = ground == Ground::Card;
    node.rect.SetWidth(card ? Space::cardWidth : 289);
    if (card) b.Plate(Plate::card).Target().Add<LayoutElement>().SetIgnored(true);
    node.Add<VerticalGroup>(LinearStyle{.padding = style.padding, .spacing = style.headingToPoints});
    node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    node.Add<LayoutElement>().SetFlexible({1, -1});

    Build heading = b.Row({.gap = 8});
    title = heading.Text(Type::heading.In(style.heading));
    Build mark = heading.Named("Done").Sized(markSize, markSize).Box().Named("Mark").Box();
    doneRect = mark;
    doneCanvas = doneRect->Add<Engine::Group>();
    TickDisc(mark, markSize);
    points = b.Named("Points").Column({.gap = style.pointGap});
}

template<class Point>
void BulletPointList::AddPoint(const std::string& text) {
    auto& point = Build(*points).Add<Point>(Type::body.In(StyleOn(ground).point));
    point.SetData(
        {.text = text, .reviewInPropgress = data.review && !data.done, .reviewColor = data.reviewColor});
}

void BulletPointList::SetData(Data next) {
    data = std::move(next);
    title->SetText(data.title);
    drop = Tween();
    doneRect->rect.SetY(0);
    doneRect->SetActive((data.done || data.doneAnimation) && ground == Ground::Night);
    doneCanvas->SetAlpha(data.doneAnimation ? 0 : 1);
    points->DestroyChildren();
    for (const std::string& text : data.points)
        data.done ? AddPoint<TalkingPointDone>(text) : AddPoint<TalkingPoint>(text);
    node.RebuildLayout();
}

Routine BulletPointList::ShowDone() {
    co_await Seconds(markDelay);
    doneRect->SetActive(true);
    doneRect->rect.SetY(markFallsFrom);
    Sequence in;
    in.Append(DOMoveY(*doneRect, 0, markSeconds)).Join(DOFade(*doneCanvas, 1, markSeconds));
    drop = Play(in);
}

} // namespace Tavro::UI
