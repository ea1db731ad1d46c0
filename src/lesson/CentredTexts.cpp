#include "lesson/CentredTexts.h"

#include "engine/layout/ContentFitter.h"
#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

Build CentredTexts(Build box, const Stack& column) {
    Build texts = box.Pin({0.5f, 0.5f}, {Space::textWidth, 0}).Column(column);
    texts.Target().Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    texts.Target().Add<ShrinkToFit>();
    return texts;
}

} // namespace Tavro::UI
