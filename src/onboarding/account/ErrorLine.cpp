/*
 * Shows or hides the error text of a watched field. Changes, the end of editing and Accepts all
 * lead to Check, which sets the line and the field's error look together.
 */
#include "onboarding/account/ErrorLine.h"

#include "engine/draw/Picture.h"

namespace Tavro::UI {

void ErrorLine::Look(Build b) {
    LabelBulletpoint::Look(b);
    node.SetActive(false);
}

void ErrorLine::LookOfBullet(Build place) {
    place.Pin({0, 0.5f}, {16, 16}).Icon(Icons::error, Colours::red, 16);
}

void ErrorLine::Watch(InputFieldBase& watched, const char* newText, const char* newTextWhenEmpty) {
    field = watched;
    text = newText;
    textWhenEmpty = newTextWhenEmpty;
    watched.onChanged.Changes(life, [this](auto&) { Check(false); });
    watched.onEndEditing.Subscribe(life, [this] { Check(true); });
}

bool ErrorLine::IsWrong() const {
    return !field->IsValid() && (textWhenEmpty || !field->Text().empty());
}

void ErrorLine::Check(bool ended) {
    // Typing can only keep or clear a line that already shows; it takes the end of editing or
    // Accepts to bring one up.
    bool show = IsWrong() && (ended || node.ActiveSelf());
    // IsWrong lets an empty field through only if `textWhenEmpty` is set, so the text chosen here
    // is never null.
    if (show) SetData({.text = localizationContext->GetString(field->Text().empty() ? textWhenEmpty : text)});
    node.SetActive(show);
    field->SetError(show);
}

bool ErrorLine::Accepts() {
    Check(true);
    return field->IsValid();
}

} // namespace Tavro::UI
