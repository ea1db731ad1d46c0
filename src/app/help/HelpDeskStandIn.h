#pragma once

#include "engine/motion/Owner.h"
#include "engine/scene/Factory.h"
#include "session/help/HelpDesk.h"
#include "ui/overlays/PopupGeneric.h"

#include <vector>

namespace Tavro {

/// For builds without the help service: says so to the learner, and notes what it was asked.
class HelpDeskStandIn : public HelpDesk, public Engine::Owner {
public:
    struct Visit {
        std::string identity; ///< "anonymous" or "token", never the token itself
        View view;
        bool operator==(const Visit&) const = default;
    };
    const std::vector<Visit>& Visits() const { return visits; }

    const Engine::Property<bool>& Initialized() const override { return initialized; }
    void SetAnonymousIdentity(const std::string&, const std::string&) override { identity = "anonymous"; }
    void SetTokenIdentity(const Model::Secret&) override { identity = "token"; }
    void Open(View view) override;

private:
    Engine::Inject<Engine::Factory<UI::PopupGeneric>> popups;
    Engine::Inject<UI::PopupCanvas> popupCanvas;
    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Property<bool> initialized{true};
    std::string identity;
    std::vector<Visit> visits;
};

} // namespace Tavro
