/*
 * Finds the label and its key when the component is created, then writes the translation into the
 * label at each change of language.
 */
#include "core/localisation/LocalizeBehaviour.h"

#include "engine/scene/Node.h"
#include "engine/text/Unicode.h"

namespace Tavro {

void LocalizeBehaviour::OnCreated() {
    label = node.Get<Engine::Label>();
    if (!label) return log.Error("Nothing to localize {node}", node.name);

    if (!localizationKey) {
        // Has to be read before the first Translate, which overwrites the English text.
        localizationKey = label->Text();
        if (localizationKey->empty()) log.Error("No localization key defined {node}", node.name);
    }
    localizationContext->uiLanguage.Subscribe(life, [this](const std::string&) { Translate(); });
}

void LocalizeBehaviour::UseKey(std::string_view key) {
    if (Engine::Unicode::IsBlank(key)) return;
    localizationKey = key;
    Translate();
}

void LocalizeBehaviour::Translate() {
    // UseKey may run before OnCreated: there is no label yet, so the key is only stored, and
    // OnCreated then keeps it.
    if (label && !Engine::Unicode::IsBlank(*localizationKey)) label->SetText(Translated());
}

} // namespace Tavro
