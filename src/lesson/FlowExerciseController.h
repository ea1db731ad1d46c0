#pragma once

#include "core/util/Scene.h"
#include "lesson/DashboardReturn.h"
#include "lesson/ExerciseModeFetcher.h"
#include "lesson/LessonContext.h"
#include "lesson/LessonEndFlow.h"
#include "lesson/LessonProgress.h"
#include "ui/overlays/PopupError.h"
#include "ui/overlays/Spinner.h"

namespace Tavro {
struct ApplicationStateSignals;
class AuthenticateUser;
class ErrorHandler;
class ObservableSessionItemProvider;
class PersonalizedDashboardState;
} // namespace Tavro

namespace Tavro::UI {

class ExerciseScene;
class ImageFetcher;
class ImageUrlResolver;
class IntroScreenFetcher;
class LevelTestFlow;
class ScreenLesson;
class ScreenLessonPD;
class ScreenLoading;
class SlidingScreenContainer;

/// Runs one lesson. The dashboard has started the session and shows the splash; meanwhile the first item is
/// fetched and gets ready, and it begins when this scene becomes the active one. Each result is answered by
/// the next item, until there is none.
///
/// The starting-level test runs its lessons by a class of its own, which overrides the hooks.
class FlowExerciseController : public View {
public:
    using Item = Model::Ref<Model::SessionItemAlternatives>;
    using Result = Model::Ref<Model::SessionItemResult>;

    FlowExerciseController(ExerciseScene& scene, Scene sceneIdentifier);

    Handle<Screen> CurrentScreen() const { return currentScreen; }
    /// What the back button does.
    void OnClickExit();
    /// Slides a screen of the lesson in.
    void Show(Screen& screen);
    /// A parent for new screens.
    Node& ScreenParent() const;
    void HideTopBar();
    /// The dashboard without its contents, nor a top bar.
    void ShowLoadingScreen();
    /// After a second the learner sees that something is under way, and can touch the top bar again.
    void WaitForBackend();
    void StopWaiting();
    void ReturnToDashboard();

    // ---- Hooks of the starting-level test
    virtual ExerciseModeFetcher& ModeFetcher() { return *injectedFetcher; }
    virtual bool ShouldShowSkipButton() const;
    virtual void OnFirstItem(const Item& item);
    virtual void NextQuestion(const Result& result);
    virtual void SetSkipCallbacks(ScreenExerciseBase& screen);
    virtual void ShowLessonMasteryOrRegularEndFlow(const Model::Ref<Model::SessionEndReport>& endReport);
    virtual void ShowStartingLevelFlow();

protected:
    void OnCreated() override;
    /// The backend takes its time: a spinner, below the way back.
    virtual void ShowSpinner();

    /// A lesson begins here: the one that the exercise state tells of. `then` gets its first item.
    void BeginLesson(std::function<void(const Item&)> then);
    /// Makes an item's screen ready, without showing it.
    void Prepare(const Item& item);
    virtual ExerciseModeFetcher::ExerciseScreenCreationData CreateExerciseModeInputData();
    void OnError(std::exception_ptr error);

    /// The screen for an item: its own, or first the intro of its mode.
    struct NextScreen {
        Handle<Screen> screen;
        bool reviewComplete = false;
    };
    virtual NextScreen GetNextScreen(const Item& item);
    virtual Screen* CreateIntroSplashIfNeeded(const Item& item, const IntroScreenDataEntry* intro);
    virtual std::unique_ptr<LessonProgress> MakeProgress() const;

    Handle<ExerciseScene> scene;
    Handle<TopBarProgress> topBar;
    Handle<SlidingScreenContainer> slidingScreenContainer;
    Handle<Screen> currentScreen; ///< the one shown last

private:
    static constexpr Logger log = LogFactory::Create<FlowExerciseController>();

    Routine Start();
    void SetUp();
    void SetUpTopBar();
    bool HidesCannotButtons() const;
    bool IsLevelTest() const;
    void FollowAnswers();
    void PreloadImages(const Item& item);
    void UseScalingTopBar();

    void RequestItem(const Result& result, std::function<void(const Item&, const Result&)> then);
    Routine ShowSpinnerLater();
    void OrError(const std::function<void()>& step);
    void SetSkipCallbacksFor(Screen& screen);
    void FirstItemReady();
    void OnNextItem(const Item& item, const Result& result);
    void ToNext();
    void ShowReviewSplash();
    ScreenLesson& MakeReviewSplash();
    Routine DelayedCall(float seconds, std::function<void()> action);

    void OnProviderError(const std::exception_ptr& error);
    void OnOutOfReach(const std::exception_ptr& error);
    std::exception_ptr CouldNotStart();
    void Leave();
    void AskBeforeLeaving();

    const Scene sceneIdentifier;
    std::unique_ptr<LessonProgress> progress;
    std::unique_ptr<LessonEndFlow> end;
    std::unique_ptr<DashboardReturn> wayBack;

    Item currentItem;
    Handle<Screen> targetScreen; ///< the present item's
    Model::List<Model::Ref<Model::FollowingItem>> endReportItems;
    bool reviewSplashShown = false;
    Handle<ScreenLoading> loadingScreen;
    OwnSpinner spinner;
    RoutineSlot waiting;
    Handle<PopupError> errorPopup;
    Handle<PopupError> outOfReachPopup;

    Inject<Factory<SlidingScreenContainer>> slidingScreenContainerFactory;
    Inject<Factory<ScreenLesson>> screenLessonFactory;
    Inject<Factory<ScreenLessonPD>> screenLessonPDFactory;
    Inject<Factory<PopupGeneric>> popupGenericFactory;
    Inject<Factory<PopupError>> popupErrorFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<ObservableSessionItemProvider> observableSessionItemProvider;
    Inject<ExerciseModeFetcher> injectedFetcher;
    Inject<IntroScreenFetcher> introScreenFetcher;
    Inject<FlowTutorialController> tutorialController;
    Inject<ImageFetcher> imageFetcher;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<ExerciseState> exerciseState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<UserPreferences> userPreferences;
    Inject<const BuildSettings> buildSettings;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<ActiveScene> activeScene;
    Inject<ErrorHandler> errorHandler;
    Inject<ApplicationStateSignals> signals;
    Inject<Clock> clock;
    Inject<LessonContext> lesson;
    Inject<LevelTestFlow> levelTestFlow;
};

} // namespace Tavro::UI
