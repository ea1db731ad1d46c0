#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/roleplay/RoleplayBotResultPanel.h"

#include <optional>

namespace Tavro::UI {

/// Tells how a role-play ended.
class RoleplayBotResultCompletePanel : public RoleplayBotResultPanel {
public:
    /// For one that ended too early.
    struct Data {
        std::string title;
        std::string description;
    };
    /// Without any, it praises the learner for a completed conversation.
    void SetData(const std::optional<Data>& data);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Icon> icon;
    Handle<Label> description;
};

} // namespace Tavro::UI
