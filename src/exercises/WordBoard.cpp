#include "exercises/WordBoard.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"

namespace Tavro::UI {

void WordBoard::Look(Build b) {
    Build column = b.Pin({0.5f, 0}, {Space::cardWidth, 0}).Column();
    column.Target().Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    column.Target().Add<LayoutElement>().SetMinHeight(158.5f);
    buttons = column.Row({.padding = {0, 0, 0, 18.5f}, .gap = 11.5f, .align = Align::UpperCentre});
    column.Spring();
    words = column.Add<OptionButtons>(OptionButtons::Rows::Chips);

    Build chips = Build(words->node)
                      .Pin({0.5f, 1}, {Space::cardWidth, 44}, {0, 14})
                      .Row({.gap = 8, .align = Align::MiddleCentre});
    moreToCome = chips;
    moreToCome->GetOrAdd<LayoutElement>().SetIgnored(true);
    moreToCome->SetActive(false);
    for (float width : {76, 92, 76})
        chips.Sized(width, 44).Disc(Colours::air);
}

} // namespace Tavro::UI
