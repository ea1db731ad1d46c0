/*
 * Keeps the state of a page that tells its result through coroutines and tweens. SetData supplies
 * the scores and callbacks, the three animation hooks start and end the telling, and the private
 * routines write to the widgets that Look has created. All of them share one copy of the data.
 */
#pragma once

#include "client/FeatureFlagsService.h"
#include "engine/scene/Factory.h"
#include "lesson/LessonContext.h"
#include "lesson/ScreenLessonBase.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/AudioEffectController.h"
#include "ui/controls/ButtonText.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class Burst;
class Meter;
} // namespace Engine

namespace Tavro::UI {

class ScreenRatingFeedback;
class SlidingScreenContainer;

/// Tells how much of a lesson the learner pronounced well: at the first attempt, then in the end. Two rings
/// fill one after the other, with a word for each result.
class ScreenLessonMastery : public ScreenLessonBase {
public:
    struct Data {
        float initialMasteryProgress = 0; ///< from 0 to 1, as the other
        float overallMasteryProgress = 0;
        // Serves both the Continue button and the way to the dashboard from the feedback page.
        std::function<void()> onContinue;
        std::function<void(const std::string& text)> onSendFeedback;
    };
    void SetData(Data next);

    /// What the main button does, once it is there.
    void OnClickContinue() { continueButton->DoButtonPressed(); }

    // Decides which sentences follow the first ring, and whether the second ring fills at all.
    enum class Flow {
        LowScoreAndImproved = 0,
        LowScoreNoImprovement = 1,
        HighScoreAndImproved = 2,
        HighScoreNoImprovement = 3,
        OverallScoreOnly = 4
    };
    static Flow FlowFor(float initial, float overall);

    // Reads the stored scores, so SetData has to come before it.
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    void OnAnimatingOut() override;

private:
    void Look(Build b) override;
    void SetTitle();
    void OnClickGiveFeedback();

    Routine Tell();
    Routine LowScoreAndImproved();
    Routine LowScoreNoImprovement();
    Routine HighScoreAndImproved();
    Routine HighScoreNoImprovement();
    Routine CalculateOverallScore();
    // Starts the tween at once; the caller awaits the result only to know when it ends.
    Tween Fill(Meter& ring, float from, float to);
    void Flash(Meter& ring, Colour highlight);
    void Say(const Type& type, const std::string& text);
    void ShowScore(float progress);
    void ShowIncrease();
    void ShowButtons();

    Inject<LessonContext> lesson;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<FeatureFlagsService> featureFlags;
    Inject<AnimationParams> animationParams;
    Inject<AudioEffectController> audioEffectController;
    Inject<Factory<SlidingScreenContainer>> slidingScreenContainerFactory;
    Inject<Factory<ScreenRatingFeedback>> feedbackFactory;
    FeatureGates gates;

    Handle<Meter> initialProgress;
    Handle<Meter> overallProgress;
    Handle<Burst> confetti;
    Handle<Label> titleText;
    Handle<Label> scoreValueText;
    Handle<Label> percentageIncreaseText;
    Handle<Node> percentageIncrease;
    Handle<Label> message;
    Handle<ButtonText> feedbackButton;
    Handle<ButtonText> continueButton;
    Handle<SlidingScreenContainer> slidingScreenContainer;

    // These slots hold what may still be running when the page leaves.
    RoutineSlot story;
    TweenSlot progressSequence;
    TweenSlot colourSequence;
    // The routines read this again after their waits, so a SetData call in the middle of a story
    // changes the sentences still to come.
    Data data;
};

} // namespace Tavro::UI
