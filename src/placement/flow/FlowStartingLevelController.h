#pragma once

#include "lesson/LevelTestFlow.h"
#include "placement/flow/FlowWalker.h"
#include "placement/flow/TestTags.h"
#include "placement/state/TestInUse.h"

namespace Tavro {
struct ApplicationStateSignals;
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

    /// For the pages from here on, also of a flow that is under way.
    void SetData(Data data);
    /// The page with this number, at once. Without such a page the flow is over at once, too.
    void Init(int questionID);
    /// Slides in what `Init` has shown.
    void AnimateIn() { layer->AnimateIn(); }
    /// Out, and gone then.
    void AnimateOut() { layer->AnimateOut(true); }
    /// The same to the right: what it had come over returns from the left.
    void AnimateOutLeft() { layer->AnimateOut(false); }
    using FlowWalker::ShowLogoAnimation;

    // ---- For the lesson loop and other dashboards
    void FadeOutScreen() override { layer->FadeOut(); }
    void ShowAfterLesson() override;
    void HideAndClear() override { layer->Clear(); }

private:
    Item Find(int itemId) const override;
    int IntroFlowId() const override;
    std::string ReplaceTags(const std::string& text) const override { return tags.Replace(text); }
    void Complete(ScreenStartingLevelBase::Data& data) override;
    void UpdateFlowId(int itemId) override;
    int Redirect(const Item& current, int nextId, int optionId) override;
    void Leave(const Item& current, int nextId, int optionId) override;
    /// True when a lesson comes instead.
    bool LeaveSkills(const Item& current, int nextId, int optionId);

    void UpdateLevel(int buttonIndex);
    void TrackLevelFound();

    Inject<StartingLevelTestStateV2> sltV2;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<LoginState> loginState;
    Inject<ApplicationStateSignals> signals;
    TestInUse test;
    TestTags tags;
    BoundAction<> onNextExercise;
    BoundAction<> onNextExerciseAndAnimate;
};

} // namespace Tavro::UI
