#include "lesson/QuestionLabel.h"

#include "engine/layout/ContentFitter.h"
#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

Label& QuestionLabel(Build b) {
    Build question = b.At(32, 119.5f, 311, 52, Hold::Centre).Box().Pin({0.5f, 0.5f}, {311, 0}).Column();
    question.Target().Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    question.Target().Add<ShrinkToFit>();
    return question.Text(Type::h2.Centred());
}

} // namespace Tavro::UI
