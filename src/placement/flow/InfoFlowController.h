#pragma once

#include "core/localisation/LocalizationContext.h"
#include "dashboard/shared/InfoFlow.h"
#include "placement/flow/FlowWalker.h"

namespace Tavro {
class LoginState;
class PersonalizedDashboardState;
} // namespace Tavro

namespace Tavro::UI {

/// The pages that the first week's info cards open.
class InfoFlowController : public FlowWalker, public InfoFlow {
public:
    InfoFlowController();
    ~InfoFlowController() override;

    void Start(int questionID, InfoFlow::Data next) override;
    void AnimateIn() override { layer->AnimateIn(); }
    void AnimateOut() override { layer->AnimateOut(true); }
    void AnimateOutLeft() override { layer->AnimateOut(false); }
    void HideAndClear() override { layer->Clear(); }

private:
    Item Find(int itemId) const override;
    int IntroFlowId() const override;
    bool CanShow(Model::InfoFlowItemType type) const override;
    ScreenStartingLevelBase::Data DataFor(const FlowItem& item) override;
    void UpdateFlowId(int itemId) override;
    void OnBack() override;
    bool Ends(const Item& current, int optionId) override;
    void Leave(const Item&, int, int) override { data.onMoveBackToDashboard(); }
    std::string ReplaceTags(const std::string& text) const;

    static constexpr Logger log = LogFactory::Create<InfoFlowController>();
    Inject<PersonalizedDashboardState> state;
    Inject<LocalizationContext> localizationContext;
    Inject<LoginState> loginState;
    TagReplacer tagReplacer;
    InfoFlow::Data data;
};

} // namespace Tavro::UI
