/*
 * Binds the walker to the InfoFlow interface: callers start and animate the flow through the
 * public methods, while the private overrides answer the walker's questions from the dashboard
 * state.
 */
#pragma once

#include "dashboard/shared/InfoFlow.h"
#include "placement/flow/FlowTags.h"
#include "placement/flow/FlowWalker.h"

namespace Tavro {
class PersonalizedDashboardState;
}

namespace Tavro::UI {

/// The pages that the first week's info cards open.
class InfoFlowController : public FlowWalker, public InfoFlow {
public:
    InfoFlowController();

    void Start(int questionID, Data data) override;
    void AnimateIn() override { layer->AnimateIn(); }
    // Both ways out share one layer animation and differ only in its flag, where false means to
    // the left.
    void AnimateOut() override { layer->AnimateOut(true); }
    void AnimateOutLeft() override { layer->AnimateOut(false); }
    void HideAndClear() override { layer->Clear(); }

private:
    Item Find(int itemId) const override;
    // Find asks this for the item it has found, to give the closing page its special style.
    bool EndsWeek(const FlowItem& item) const;
    bool CanShow(Model::InfoFlowItemType type) const override;
    int IntroFlowId() const override;
    std::string ReplaceTags(const std::string& text) const override;
    void UpdateFlowId(int itemId) override;
    int Redirect(const Item& current, int nextId, int optionId) override;
    void Leave(const Item& current, int nextId, int optionId) override;

    static constexpr Logger log = LogFactory::Create<InfoFlowController>();
    Inject<PersonalizedDashboardState> state;
    Inject<LocalizationContext> localizationContext;
    FlowTags tags;
};

} // namespace Tavro::UI
