/*
 * Builds two parts that dashboard cards share, the column for texts and the mark for completed
 * ones.
 */
#include "dashboard/shared/CardLook.h"

namespace Tavro::UI::CardLook {

Build Texts(Build card) {
    return card.Pin({0, 0.5f}, {textWidth, size.y}, {Space::cardMargin, 0})
        .Column(
            {.width = textWidth, .height = size.y, .gap = Space::titleToText, .align = Align::MiddleLeft});
}

Node& Tick(Build card) {
    Build tick =
        card.Pin({1, 1}, {38, 38}, {-11, -11}).Named("Completed").Plate(Plate::Round(Colours::white));
    // An inset of 3 on the plate of 38 leaves a green disc of 32 with a white rim.
    tick.Inset(Edges::All(3)).Disc(Colours::green);
    tick.Icon(Icons::right, Colours::white, 20);
    return tick;
}

} // namespace Tavro::UI::CardLook
