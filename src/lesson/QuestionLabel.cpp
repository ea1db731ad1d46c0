#include "lesson/QuestionLabel.h"

#include "lesson/CentredTexts.h"

namespace Tavro::UI {

Label& QuestionLabel(Build b, float top) {
    return CentredTexts(b.At(32, top, 311, 52, Hold::Centre).Box()).Text(Type::h2.Centred());
}

} // namespace Tavro::UI
