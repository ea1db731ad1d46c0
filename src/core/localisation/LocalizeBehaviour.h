#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "engine/text/Label.h"

#include <optional>

namespace Tavro {

/// Keeps the label of its node in the learner's language. Without a key of its own it takes the English text
/// that the label shows at first:
///
///     node.Add<Label>(Tr("Continue"), theme.button);
///     node.Add<LocalizeBehaviour>();
///
/// With a blank key it leaves the label as it is until `UseKey` brings another.
class LocalizeBehaviour : public Engine::Component {
public:
    explicit LocalizeBehaviour(std::optional<std::string> key = {}) : localizationKey(std::move(key)) {}

    /// Another text from now on. A blank key changes nothing.
    void UseKey(std::string_view key);

protected:
    void OnCreated() override;
    /// What the label shows; asked for again when the language changes.
    virtual std::string Translated() const { return localizationContext->GetString(*localizationKey); }

    Engine::Inject<LocalizationContext> localizationContext;
    std::optional<std::string> localizationKey;

private:
    static constexpr Logger log = LogFactory::Create<LocalizeBehaviour>();

    void Translate();

    Engine::Handle<Engine::Label> label;
};

/// Puts something before and after the translation.
class LocalizeAdvancedBehaviour : public LocalizeBehaviour {
public:
    LocalizeAdvancedBehaviour(std::string prefix, std::string suffix, std::optional<std::string> key = {})
        : LocalizeBehaviour(std::move(key)), prefix(std::move(prefix)), suffix(std::move(suffix)) {}

protected:
    std::string Translated() const override { return prefix + LocalizeBehaviour::Translated() + suffix; }

private:
    std::string prefix;
    std::string suffix;
};

} // namespace Tavro
