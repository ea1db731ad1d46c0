#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/scene/Node.h"
#include "engine/text/Label.h"

namespace Tavro {

/// Keeps a text that code sets in the learner's language, numbers included.
class LocalizeTextBehaviour : public Engine::Component {
public:
    using Text = std::function<std::string(const LocalizationContext&)>;
    /// Takes the place of the text before.
    void Show(Text text);

private:
    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Subscription language;
};

/// Shows an English text, marked with `Tr`, that changes with the language. Its holes are filled with the
/// arguments; escape what a person typed.
///
///     ShowTranslated(*count, Tr("{0} Lessons"), lessons.size());
template<class... Arguments>
void ShowTranslated(Engine::Label& label, const char* source, Arguments... arguments) {
    label.node.GetOrAdd<LocalizeTextBehaviour>().Show(
        [=](const LocalizationContext& texts) { return texts.GetString(source, arguments...); });
}

} // namespace Tavro
