#include "ui/overlays/ScrollingTexts.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "engine/layout/SizeListener.h"

namespace Tavro::UI {
namespace {

constexpr float fadeHeight = 20;
constexpr float rounding = 0.5f;
constexpr float atEnd = 0.01f;

} // namespace

void ScrollingTexts::Look(Build b) {
    auto& needs = node.Add<LayoutElement>().SetFlexible({1, -1});
    Build texts = b.Scroll(stack);
    column = texts;
    area = column->GetInParents<ScrollArea>();

    Shape& fade = b.Fill({.gradient = Gradient{Colours::white.WithAlpha(0), Colours::white}});
    fade.solid = false;
    fade.node.rect.SetAnchors({0, 0}, {1, 0});
    fade.node.rect.SetOffsets({0, 0}, {0, fadeHeight});
    moreBelow = fade.node;

    column->GetOrAdd<SizeListener>().resized.Subscribe(life, [this, &needs] {
        needs.SetPreferredHeight(column->rect.Height());
        Fit();
    });
    area->moved.Subscribe(life, [this](Vec2) { Fit(); });
}

void ScrollingTexts::ShowBeginning() {
    area->Stop();
    area->SetVertical(1);
}

void ScrollingTexts::Fit() {
    bool scrolls = column->rect.Height() > node.rect.Height() + rounding;
    area->SetEnabled(scrolls);
    area->node.Get<Mask>()->SetEnabled(scrolls);
    moreBelow->SetActive(scrolls && area->Vertical() > atEnd);
    if (!scrolls) ShowBeginning();
}

} // namespace Tavro::UI
