#include "onboarding/account/ErrorLine.h"

#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void ErrorLine::Look(Build b) {
    Build row = b.Row({.gap = 6});
    row.Icon(Icons::error, Colours::red, 16);
    label = row.Text(Type::small.In(Colours::brick));
    node.SetActive(false);
}

void ErrorLine::Watch(InputFieldBase& watched, const char* text) {
    field = watched;
    label->SetText(localizationContext->GetString(text));
    watched.onChanged.Changes(life, [this](auto&) { Check(false); });
    watched.onEndEditing.Subscribe(life, [this] { Check(true); });
}

void ErrorLine::Check(bool ended) {
    bool wrong = !field->IsValid() && !field->Text().empty();
    bool show = wrong && (ended || node.ActiveSelf());
    node.SetActive(show);
    field->SetError(show);
}

} // namespace Tavro::UI
