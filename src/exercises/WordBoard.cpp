#include "exercises/WordBoard.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/SizeListener.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float roomAbove = 15.5f;

void WordBoard::Look(Build b) {
    Build all = b.Pin({0.5f, 0}, {Space::cardWidth, 0}).Column();
    column = all;
    all.Target().Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    all.Target().Add<LayoutElement>().SetMinHeight(158.5f);
    buttons =
        all.Row({.height = 62.5f, .padding = {0, 0, 0, 18.5f}, .gap = 11.5f, .align = Align::UpperCentre});
    all.Spring();
    words = all.Add<OptionButtons>(OptionButtons::Rows::Chips);

    Build chips = Build(words->node)
                      .Pin({0.5f, 1}, {Space::cardWidth, 44}, {0, 14})
                      .Row({.gap = 8, .align = Align::MiddleCentre});
    moreToCome = chips;
    moreToCome->GetOrAdd<LayoutElement>().SetIgnored(true);
    moreToCome->SetActive(false);
    for (float width : {76, 92, 76})
        chips.Sized(width, 44).Disc(Colours::air);
}

bool WordBoard::TakeBack(WordOrder& order, ButtonBase& undo) {
    auto taken = order.Undo();
    undo.node.SetActive(taken && taken->gap > 0);
    if (taken) words->At(taken->word).ToDefaultState();
    return taken.has_value();
}

void WordBoard::Return(const WordOrder& order) {
    for (size_t i = 0; i < words->Count(); ++i)
        if (!order.IsPlaced(i)) words->At(i).ToDefaultState();
    words->Return();
}

void WordBoard::KeepClear(Node& view) {
    Node& place = *view.Parent();
    auto fit = [this, &place, view = Handle(view)] {
        float top = column->rect.BoundsIn(place.rect).Top() - place.rect.Box().Min().y;
        SetBottom(*view, top + roomAbove);
    };
    for (Node* changing : {column.Get(), &place})
        changing->GetOrAdd<SizeListener>().resized.Subscribe(life, fit);
}

} // namespace Tavro::UI
