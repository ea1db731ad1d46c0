#pragma once

#include "dashboard/shared/LessonSession.h"
#include "lesson/FlowExerciseController.h"
#include "model/content/Shared.h"

namespace Tavro {
class ObservableRequestFactory;
class StartingLevelTestStateV2;
} // namespace Tavro

namespace Tavro::UI {

class ExerciseModeFetcherSltV4;
class FlowStartingLevelController;

/// Runs the lessons of one section of the starting-level test. After each the test's pages come, and lead on
/// to the next lesson or back to the test's dashboard. While the learner reads them, the next lesson loads.
class FlowExerciseControllerSltV4 : public FlowExerciseController {
public:
    FlowExerciseControllerSltV4(ExerciseScene& scene, Scene sceneIdentifier);

    ExerciseModeFetcher& ModeFetcher() override;
    bool ShouldShowSkipButton() const override;
    void OnFirstItem(const Item& item) override;
    void NextQuestion(const Result& result) override;
    void SetSkipCallbacks(ScreenExerciseBase& screen) override;
    void ShowLessonMasteryOrRegularEndFlow(const Model::Ref<Model::SessionEndReport>&) override;

private:
    Screen* CreateIntroSplashIfNeeded(const Item&, const IntroScreenDataEntry*) override { return nullptr; }
    std::unique_ptr<LessonProgress> MakeProgress() const override;
    ExerciseModeFetcher::ExerciseScreenCreationData CreateExerciseModeInputData() override;
    void ShowSpinner() override;

    // ---- Between two lessons
    void OnFlowEnded();
    Routine StartExercise();
    void OnNextPartOfExercise(const Item& item);
    Routine ShowNextLesson();
    void LeaveFlow();

    // ---- Within an item
    void ShowSltFlowScreenInMiddleOfItem(int id, const std::function<void()>& dismissed);
    Tween SlideExercise(float from, float to);

    Inject<StartingLevelTestStateV2> levelTestStateV2;
    Inject<ExerciseModeFetcherSltV4> injectedFetcher;
    Inject<FlowStartingLevelController> flowController;
    Inject<ObservableRequestFactory> requests;
    Inject<AuthenticateUser> authenticateUser;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<AnimationParams> animationParams;
    Inject<const BuildSettings> buildSettings;
    Inject<ApplicationStateSignals> signals;
    LessonSession lessonSession;

    Model::SkillArea section{}; ///< of the last lesson
    enum class Next { None, OnItsWay, Ready } next = Next::None;
    RoutineSlot nextExercise;
    RoutineSlot showing;
    TweenSlot slide;
};

} // namespace Tavro::UI
