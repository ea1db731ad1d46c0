/*
 * Shows a day's name in the style of its state and makes its node as large as the text.
 */
#include "dashboard/personalised/ProgressDay.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

static constexpr Colour doneColour = Colours::ink;

static Type StyleOf(ProgressDay::ProgressState state) {
    switch (state) {
    case ProgressDay::ProgressState::Active: return Type::captionBold.In(Colours::blue).Centred();
    case ProgressDay::ProgressState::Done: return Type::caption.In(doneColour).Centred();
    default: return Type::caption.In(Colours::slate).Centred();
    }
}

void ProgressDay::Look(Build b) {
    label = b.Text(Type::caption);
}

void ProgressDay::SetData(const std::string& text, ProgressState state) {
    // The style comes before the measuring, since bold text needs more room.
    label->SetStyle(StyleOf(state));
    label->SetText(text);
    node.rect.SetSize(label->PreferredSize());
}

// Changes the colour but not the weight, so the size set in SetData still fits.
void ProgressDay::MarkAsDone() {
    label->SetTint(doneColour);
}

} // namespace Tavro::UI
