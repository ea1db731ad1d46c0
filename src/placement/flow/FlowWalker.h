#pragma once

#include "core/log/Logger.h"
#include "core/util/BoundAction.h"
#include "placement/flow/FlowLayer.h"
#include "placement/screens/ScreenStartingLevelBase.h"
#include "ui/screens/Layers.h"

#include <optional>

namespace Tavro {
class AuthenticateUser;
} // namespace Tavro

namespace Tavro::UI {

/// Leads through a flow: shows the page of each item, and follows what the learner chooses there. Who derives
/// from it knows the items, keeps the place and says what it means to leave.
///
/// Items have numbers. Those that follow each other from `firstPageId` on are a questionnaire, whose progress
/// the top bar shows.
class FlowWalker : public Owner {
public:
    ~FlowWalker() override;

    Handle<Screen> CurrentScreen() const { return currentScreen; }
    FlowLayer& Layer() const { return *layer; }

protected:
    using Item = std::optional<FlowItem>;

    explicit FlowWalker(int firstPageId);

    /// Shows the page with this number at once; 0 is the first of all. Without such a page the flow is over:
    /// false, and the learner goes back.
    bool Start(int itemId);
    /// Closes the logo over the last page.
    void ShowLogoAnimation();

    BoundAction<> onMoveBackToDashboard; ///< the flow leads to no further page
    BoundAction<> onBackButton;          ///< without it, there is no such button

    // ---- How flows differ
    virtual Item Find(int itemId) const = 0;
    virtual bool CanShow(Model::InfoFlowItemType) const { return true; }
    /// The learner can't go back from this one.
    virtual int IntroFlowId() const = 0;
    virtual std::string ReplaceTags(const std::string& text) const = 0;
    /// What its pages need besides.
    virtual void Complete(ScreenStartingLevelBase::Data&) {}
    /// The item is on the screen now.
    virtual void UpdateFlowId(int itemId) = 0;
    /// The page that this answer really leads to.
    virtual int Redirect(const Item& /*current*/, int nextId, int /*optionId*/) { return nextId; }
    /// The answer leads to no further page.
    virtual void Leave(const Item& current, int nextId, int optionId) = 0;

    bool HasTopBar() const { return showsBack || showsProgress; }

    Inject<AuthenticateUser> authenticateUser;
    Inject<ActiveScene> activeScene;
    Handle<FlowLayer> layer;

private:
    static constexpr Logger log = LogFactory::Create<FlowWalker>();

    bool IsShown(const Item& item) const { return item && item->type && CanShow(*item->type); }
    ScreenStartingLevelBase::Data DataFor(const FlowItem& item);
    /// False when the present page shows the item itself.
    bool Show(const FlowItem& item);
    void MoveToNext(int nextId, int optionId);
    void OnBack();

    void FindQuestionPages();
    void UpdateTopBar(int itemId);

    Inject<Layers> layers;
    Inject<TavroEventSystem> tavroEventSystem;
    const int firstPageId;
    std::vector<int> questionPages;
    bool showsBack = false;
    bool showsProgress = false;
    int currentQuestionId = -1;
    Handle<Screen> currentScreen;
};

} // namespace Tavro::UI
