/*
 * Writes a label's text from a function, and calls that function again when the language changes.
 */
#include "core/localisation/LocalizeTextBehaviour.h"

namespace Tavro {

void LocalizeTextBehaviour::Show(Text text) {
    // Otherwise the earlier text could overwrite the new one.
    language.End();
    language = localizationContext->uiLanguage.Subscribe(life, [this, text](const std::string&) {
        if (auto* label = node.Get<Engine::Label>()) label->SetText(text(*localizationContext));
    });
}

} // namespace Tavro
