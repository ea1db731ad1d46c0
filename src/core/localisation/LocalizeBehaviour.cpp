#include "core/localisation/LocalizeBehaviour.h"

#include "core/log/Logger.h"
#include "engine/scene/Node.h"

namespace Tavro {

namespace {

const Logger log = LogFactory::Create<LocalizeBehaviour>();

} // namespace

void LocalizeBehaviour::OnCreated() {
    label = node.Get<Engine::Label>();
    if (!label) return log.Error("Nothing to localize {node}", node.name);

    if (localizationKey.empty())
        UseKey(label->Text());
    else
        FollowLanguage();
    if (localizationKey.empty()) log.Error("No localization key defined {node}", node.name);
}

void LocalizeBehaviour::UseKey(std::string_view key) {
    if (key.empty() || !localizationKey.empty()) return;
    localizationKey = key;
    if (label) FollowLanguage();
}

void LocalizeBehaviour::FollowLanguage() {
    localizationContext->uiLanguage.Subscribe(life, [this](const std::string&) {
        if (label) label->SetText(Translated());
    });
}

} // namespace Tavro
