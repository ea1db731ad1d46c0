/*
 * Puts a multiline input field and a placeholder into the same box on a padded plate. The field's
 * events are passed on to virtual methods, so that derived pads can react to text and selection.
 */
#include "ui/controls/WritingPad.h"

#include "engine/draw/Shape.h"
#include "engine/input/InputField.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void WritingPad::Look(Build b) {
    node.Add<Shape>(Plate::textPanel);
    node.Add<VerticalGroup>(LinearStyle{.padding = margins});
    Build field = b.Named("Field").Box();
    field.Target().Add<LayoutElement>().SetFlexible({1, 1});
    inputField = field.Target().Add<InputField>(lettering);
    inputField->multiline = true;
    placeholder = field.Text(lettering.In(Colours::slate));
    placeholder->SetPlace(TextPlace::Top);
}

void WritingPad::OnCreated() {
    View::OnCreated();
    // On leaving, the keyboard handler is told first, so DoOnDeselect already runs after its
    // update.
    inputField->selected.Subscribe(life, [this](bool selected) {
        if (selected) return DoOnSelect();
        keyboardHeightHandler->SetKeyboardHeightToOnInputFieldDeSelect();
        DoOnDeselect();
    });
    inputField->changed.Subscribe(life, [this](const std::string& text) { OnValueChanged(text); });
}

std::string WritingPad::Text() const {
    return inputField->Text();
}

void WritingPad::OnValueChanged(const std::string& text) {
    placeholder->node.SetActive(text.empty());
}

void WritingPad::SetPlaceholder(std::string_view text) {
    placeholder->SetText(text);
}

void WritingPad::ClearInput() {
    inputField->SetText({});
    // Called by hand so that the placeholder returns whether or not SetText announces the change.
    // The call is virtual: in a TextAreaBase it also updates `onChanged` and `isValid`.
    OnValueChanged({});
}

} // namespace Tavro::UI
