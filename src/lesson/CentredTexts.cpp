/*
 * Places a column of fixed width in the middle of a box and lets ShrinkToFit deal with texts that
 * are too long.
 */
#include "lesson/CentredTexts.h"

#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

Build CentredTexts(Build box, const Stack& column) {
    Build texts = box.Pin({0.5f, 0.5f}, {Space::textWidth, 0}).Column(column);
    texts.Target().Add<ShrinkToFit>();
    return texts;
}

} // namespace Tavro::UI
