#include "exercises/WordBoard.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/SizeListener.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float roomAbove = 15.5f;
constexpr float buttonsHeight = 62.5f; ///< with the room down to the words
constexpr float twoRows = 96;
constexpr float mostRows = 282; ///< the sixth one looks out
/// Around the words, within their window: what scrolls is cut off at its edges.
constexpr Edges forShadows{Space::cardMargin, 14, Space::cardMargin, 14};

} // namespace

void WordBoard::Look(Build b) {
    Build all =
        b.Pin({0.5f, 0}, {Space::cardWidth + forShadows.Horizontal(), 0}, {0, -forShadows.bottom}).Column();
    column = all;
    all.Target()
        .Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred)
        .SetMostHeight(buttonsHeight + mostRows + forShadows.bottom);
    all.Target().Add<LayoutElement>().SetMinHeight(buttonsHeight + twoRows + forShadows.bottom);
    float height = buttonsHeight - forShadows.top;
    buttons = all.Row({.height = height, .gap = 11.5f, .align = Align::UpperCentre});
    buttons->Get<LayoutElement>()->SetMinHeight(height);
    all.Spring();
    window = all.Add<ScrollingTexts>(Stack{.padding = forShadows});
    words = window->Column().Add<OptionButtons>(OptionButtons::Rows::Chips);

    Build chips = Build(words->node)
                      .Pin({0.5f, 1}, {Space::cardWidth, 44}, {0, 14})
                      .Row({.gap = 8, .align = Align::MiddleCentre});
    moreToCome = chips;
    moreToCome->GetOrAdd<LayoutElement>().SetIgnored(true);
    moreToCome->SetActive(false);
    for (float width : {76, 92, 76})
        chips.Sized(width, 44).Disc(Colours::air);

    KeepClear();
}

void WordBoard::KeepClear() {
    Node& place = *above->Parent();
    auto fit = [this, &place, drawn = GetBottom(*above)] {
        float top = column->rect.BoundsIn(place.rect).Top() - place.rect.Box().Min().y;
        SetBottom(*above, std::max(drawn, top + roomAbove));
    };
    for (Node* changing : {column.Get(), &place})
        changing->GetOrAdd<SizeListener>().resized.Subscribe(life, fit);
}

void WordBoard::SetWords(OptionButtons::Data data) {
    words->SetData(std::move(data));
    window->ShowBeginning();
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

} // namespace Tavro::UI
