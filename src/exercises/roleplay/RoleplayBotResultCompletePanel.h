#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

#include <optional>

namespace Tavro::UI {

/// The first thing below a role-play that is over.
class RoleplayBotResultCompletePanel : public View {
public:
    struct Data {
        std::string title;
        std::string description;
    };
    /// Without any, it praises the learner for a completed conversation.
    void SetData(const std::optional<Data>& data);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Label> title;
    Handle<Label> description;
};

} // namespace Tavro::UI
