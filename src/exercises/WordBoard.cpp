/*
 * Lays out the word chips in a scrolling window with a row of round buttons above, and keeps what
 * stands over them clear. The column grows with its rows between a least and a greatest height,
 * and KeepClear lifts the lower edge of `above` when the column gets too high. The chips' states
 * follow a WordOrder that the caller passes in: TakeBack changes it, Return only reads it.
 */
#include "exercises/WordBoard.h"

#include "engine/draw/Painter.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/SizeListener.h"
#include "exercises/GlidingRow.h"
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

/// Behind each word lies another chip: its edge is in sight.
class ChipsBehind : public Component {
public:
    explicit ChipsBehind(const OptionButtons& words) : words(words) {}

private:
    void Draw(Painter& painter) const override {
        constexpr float narrower = 8;
        constexpr float inSight = 6; // less than there is between two rows
        for (size_t i = 0; i < words.Count(); ++i) {
            Rect chip = words.At(i).node.rect.BoundsIn(node.rect);
            painter.Box({chip.x + narrower / 2, chip.y + inSight, chip.width - narrower, chip.height},
                        Colours::sky, Corners::Round());
        }
    }

    const OptionButtons& words;
};

} // namespace

void WordBoard::Look(Build b) {
    Build all =
        b.Pin({0.5f, 0}, {Space::cardWidth + forShadows.Horizontal(), 0}, {0, -forShadows.bottom}).Column();
    column = all;
    // At most 62.5 + 282 + 14 = 358.5 high, and by the element below at least 62.5 + 96 + 14 =
    // 172.5.
    all.Target()
        .Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred)
        .SetMostHeight(buttonsHeight + mostRows + forShadows.bottom);
    all.Target().Add<LayoutElement>().SetMinHeight(buttonsHeight + twoRows + forShadows.bottom);
    // The window's own top padding of 14 gives the rest of the 62.5, so 48.5 remain for the row.
    float height = buttonsHeight - forShadows.top;
    buttons = all.Add<GlidingRow>(LinearStyle{.spacing = 11.5f, .align = Align::UpperCentre}).node;
    buttons->Add<LayoutElement>().SetMinHeight(height).SetFlexible({1, 0});
    all.Spring();
    window = all.Add<ScrollingTexts>(Stack{.padding = forShadows});
    words = window->Column().Add<OptionButtons>(OptionButtons::Rows::Chips);

    moreToCome = words->node.Add<ChipsBehind>(*words);
    ShowMoreToCome(false);

    KeepClear();
}

void WordBoard::KeepClear() {
    Node& place = *above->Parent();
    // `drawn` is read once, here, so that `above` can come down again when the rows get fewer.
    // With 200 drawn, a column top at 230 gives 245.5, and one at 180 gives 200 again.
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
    // Undo goes from the last gap towards the first, so after gap 0 there is nothing left to take.
    undo.node.SetActive(taken && taken->gap > 0);
    if (taken) words->At(taken->word).ToDefaultState();
    return taken.has_value();
}

void WordBoard::Return(const WordOrder& order) {
    // This goes by what is placed now: the order must have opened its wrong gaps before, or their
    // chips are passed over here.
    for (size_t i = 0; i < words->Count(); ++i)
        if (!order.IsPlaced(i)) words->At(i).ToDefaultState();
    words->Return();
}

} // namespace Tavro::UI
