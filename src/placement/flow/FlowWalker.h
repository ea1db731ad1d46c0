#pragma once

#include "core/log/Logger.h"
#include "placement/flow/FlowLayer.h"
#include "placement/screens/ScreenStartingLevelBase.h"
#include "ui/screens/PopupCanvas.h"

#include <optional>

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

    /// Shows the first page of a flow, which the learner can leave unless it is the introduction. False when
    /// there is no such page: then the flow is over.
    bool Begin(int itemId, bool canLeave);
    /// Closes the logo over the last page.
    void ShowLogoAnimation();

    virtual Item Find(int itemId) const = 0;
    virtual int IntroFlowId() const = 0;
    /// Whether this flow has pages of that type.
    virtual bool CanShow(Model::InfoFlowItemType type) const = 0;
    virtual ScreenStartingLevelBase::Data DataFor(const FlowItem& item) = 0;
    /// The item is on the screen now.
    virtual void UpdateFlowId(int itemId) = 0;

    virtual void OnBack() = 0;
    /// Whether this answer ends the flow, whatever it leads to.
    virtual bool Ends(const Item&, int /*optionId*/) { return false; }
    /// Where the learner is led in place of `nextId`.
    virtual int Redirect(int nextId) { return nextId; }
    /// The answer leads to no further page.
    virtual void Leave(const Item& current, int nextId, int optionId) = 0;

    /// What pages call with the learner's choice.
    void MoveToNext(int nextId, int optionId);

    Handle<FlowLayer> layer;

private:
    static constexpr Logger log = LogFactory::Create<FlowWalker>();

    bool IsShown(const FlowItem& item) const;
    void Show(const FlowItem& item, const std::function<void(Screen&)>& moveTo);
    void UpdateProgress(int itemId);
    Routine TellArrived(Handle<Screen> page);

    Inject<Scenes> scenes;
    Inject<PopupCanvas> popupCanvas;
    const int firstPageId;
    std::vector<int> questionPages;
    int currentQuestionId = -1;
    Handle<Screen> currentScreen;
};

} // namespace Tavro::UI
