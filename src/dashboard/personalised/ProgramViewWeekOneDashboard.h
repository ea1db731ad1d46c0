#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/services/Learner.h"
#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

class ButtonText;
class PracticeWeekOne;

/// The first week: its days up to a lock, and the button to the pages that end it.
class ProgramViewWeekOneDashboard : public View {
public:
    struct Data {
        Model::Ref<Model::WeekOneDashboardPostInfo> info;
        bool wasDayOrWeekCompletedOnLoad = false; ///< begins in the state before that
        bool isV7Plus = false;
        std::function<void()> onRequestPostFlow;
        std::function<void()> completedAction;
    };
    void SetData(Data next);

    /// Has to be in view before an animation starts.
    Node& AnimationScrollTarget() const;
    /// From version 7 on, the panel that leads on is open in the end.
    Routine StartDayCompletionAnimation();
    /// The button can be pressed in the end.
    Routine StartWeekCompletionAnimation();

private:
    void Look(Build b) override;
    void SetButtonInteractability(bool interactable);

    Inject<AnimationParams> animationParams;
    Inject<LocalizationContext> localizationContext;
    Inject<SignedInLearner> signedIn;
    Handle<Label> title;
    Handle<Label> sltStatusText;
    Handle<PracticeWeekOne> practiceWeekOne;
    Handle<ButtonText> weekCompleteButton;
    Handle<Icon> buttonLock;
    TweenSlot buttonIconFade;
};

} // namespace Tavro::UI
