#pragma once

#include "core/util/BoundAction.h"
#include "lesson/LevelTestFlow.h"
#include "placement/flow/FlowTags.h"
#include "placement/flow/FlowWalker.h"

namespace Tavro {
struct ApplicationStateSignals;
class AuthenticateUser;
class LoginState;
class StartingLevelTestStateV2;
class TavroAnalytics;
} // namespace Tavro

namespace Tavro::UI {

/// The pages of the starting-level test: before, between and after its lessons.
class FlowStartingLevelController : public FlowWalker, public LevelTestFlow {
public:
    struct Data {
        BoundAction<> onMoveBackToDashboard;    ///< it leads to no further page
        BoundAction<> onBackButton;             ///< without it, the learner can't leave
        BoundAction<> onNextExercise;           ///< the section goes on: its next lesson can be fetched
        BoundAction<> onNextExerciseAndAnimate; ///< and shown
    };

    FlowStartingLevelController();
    ~FlowStartingLevelController() override;

    /// For the pages from here on, also of a flow that is under way.
    void SetData(Data next) { data = std::move(next); }
    /// The page with this number, at once. Without such a page the flow is over at once, too.
    void Init(int questionID);
    void AnimateIn() { layer->AnimateIn(); }
    // Out, and gone then.
    void AnimateOut() { layer->AnimateOut(true); }
    void AnimateOutLeft() { layer->AnimateOut(false); }
    using FlowWalker::ShowLogoAnimation;

    // ---- For the lesson loop and other dashboards
    void FadeOutScreen() override { layer->FadeOut(); }
    void ShowAfterLesson() override;
    void HideAndClear() override { layer->Clear(); }

private:
    Item Find(int itemId) const override;
    int IntroFlowId() const override;
    bool CanShow(Model::InfoFlowItemType) const override { return true; }
    ScreenStartingLevelBase::Data DataFor(const FlowItem& item) override;
    void UpdateFlowId(int itemId) override;
    void OnBack() override;
    int Redirect(int nextId) override;
    void Leave(const Item& current, int nextId, int optionId) override;
    /// True when a lesson comes instead.
    bool LeaveSkills(const Item& current, int nextId, int optionId);

    void UpdateLevel(int buttonIndex);
    void TrackLevelFound();
    StartingLevelTestState& State() const;

    static constexpr Logger log = LogFactory::Create<FlowStartingLevelController>();
    Inject<StartingLevelTestState> sltV1;
    Inject<StartingLevelTestStateV2> sltV2;
    Inject<AuthenticateUser> authenticateUser;
    Inject<LoginState> loginState;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<ActiveScene> activeScene;
    Inject<ApplicationStateSignals> signals;
    FlowTags tags;
    Data data;
};

} // namespace Tavro::UI
