/*
 * Drives a lesson as a loop of requests and screens: an exercise hands in its result, the session
 * item provider answers with the next item, and that item's screen is made and slid in, until an
 * empty item leads to the end flow. SetUp has to run first, since it creates the helpers and the
 * screen container that the later steps use. The present item, its screen and the screen shown
 * last carry the state from step to step. Once the way back to the dashboard has begun, answers
 * and errors that still arrive are dropped.
 */
#include "lesson/FlowExerciseController.h"

#include "client/items/ObservableSessionItemProvider.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "engine/scene/Stage.h"
#include "lesson/ExerciseScene.h"
#include "lesson/LevelTestFlow.h"
#include "lesson/ScreenIntro.h"
#include "lesson/SkipVokonMode.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreenLoading.h"
#include "media/pictures/ImageFetcher.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/ExerciseExtensions.h"
#include "model/service/Dashboard.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/state/ErrorHandler.h"
#include "session/state/ExerciseState.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI {

using Model::Ref;

// Delays in seconds. In the level test the page in front begins to fade after 0.3, and the
// exercise hears after 0.6 that it is in; in other lessons it hears so after 0.3.
static constexpr float slideOfScene = 0.3f;
static constexpr float slideOfTest = 0.6f;

FlowExerciseController::FlowExerciseController(ExerciseScene& scene, Scene sceneIdentifier)
    : scene(scene), topBar(scene.topBar), sceneIdentifier(sceneIdentifier) {}

// ---- Start

void FlowExerciseController::OnCreated() {
    View::OnCreated();
    Start();
}

Routine FlowExerciseController::Start() {
    co_await EndOfFrame();
    // OnCreated doesn't await this routine, so it can't catch what SetUp throws; the error handler
    // gets it from here.
    try {
        SetUp();
    } catch (...) {
        errorHandler->DoErrorAction("Start of a lesson", std::current_exception());
    }
}

void FlowExerciseController::SetUp() {
    // Lives until the end of SetUp, so the helpers below are made within the scope of the stage's
    // container.
    Container::Scope making(node.stage.container);
    end = std::make_unique<LessonEndFlow>(*this);
    wayBack = std::make_unique<DashboardReturn>(*this);
    progress = MakeProgress();
    progress->topBar = topBar;
    // Subscribed before BeginLesson makes the first request, so that the pictures and end reports
    // of the first answer aren't missed.
    FollowAnswers();

    slidingScreenContainer = slidingScreenContainerFactory->Create(*scene->content);
    slidingScreenContainer->SetSceneContainer(*scene->sceneContainer);
    SetUpTopBar();
    ModeFetcher().Initialize(CreateExerciseModeInputData());

    observableSessionItemProvider->On500Error(life,
                                              [this](std::exception_ptr error) { OnProviderError(error); });
    BeginLesson([this](const Item& item) { OnFirstItem(item); });
}

// Drops what an earlier lesson left behind. The end reports are emptied before the request and not
// in its callback, because FollowAnswers may already have collected some from the first answer by
// then. A null result asks for the first item.
void FlowExerciseController::BeginLesson(std::function<void(const Item&)> then) {
    *lesson = LessonContext::Of(*exerciseState);
    endReportItems = {};
    reviewSplashShown = false;
    RequestItem(nullptr, [then](const Item& item, const Result&) { then(item); });
}

std::unique_ptr<LessonProgress> FlowExerciseController::MakeProgress() const {
    return std::make_unique<LessonProgress>();
}

void FlowExerciseController::SetUpTopBar() {
    topBar->SetData(
        {.onBack = [this] { OnClickExit(); },
         .showSkip = ShouldShowSkipButton(),
         .showOtherSkip = authenticateUser->IsSLTv4Plus() && userPreferences->showAdditionSkipButton.Get()});
    topBar->SlideInPrimaryButtons(false);
}

bool FlowExerciseController::IsLevelTest() const {
    return exerciseState->studyType == Model::StudyType::StartingLevelTest;
}

// In the level test skipping is open to the learner; elsewhere it takes a debug build and the
// preference as well.
bool FlowExerciseController::ShouldShowSkipButton() const {
    return IsLevelTest() || (buildSettings->isDebugMode && userPreferences->shouldShowDebugSkip);
}

// The top bar is copied as it is at this moment, so the fetcher has to be initialised again
// whenever the bar is exchanged, as UseScalingTopBar does.
ExerciseModeFetcher::ExerciseScreenCreationData FlowExerciseController::CreateExerciseModeInputData() {
    ExerciseModeFetcher::ExerciseScreenCreationData creation;
    creation.common.nextQuestion = [this](const Result& result) { NextQuestion(result); };
    creation.common.onProgress = [this](auto code, float done) { progress->OnProgress(code, done); };
    // Holds a handle instead of a plain `this`, so that a call after the controller has gone is
    // only logged.
    creation.common.returnToDashboard = [self = Handle<FlowExerciseController>(this)] {
        if (self)
            self->ReturnToDashboard();
        else
            log.Error("Tried to return to the dashboard from a lesson that has gone");
    };
    creation.common.popupParent = scene->sheets;
    creation.common.hideCannotButtons = HidesCannotButtons();
    creation.topBar = topBar;
    creation.sceneContainer = scene->sceneContainer;
    // Looked up at each call, since the active screen changes; the cast gives null while something
    // other than an exercise is active.
    creation.getCurrentlyActiveScreen = [this] {
        return Handle<ScreenExerciseBase>(
            dynamic_cast<ScreenExerciseBase*>(slidingScreenContainer->ActiveScreen().Get()));
    };
    return creation;
}

/// Whoever practises listening or speaking today has said that it suits.
bool FlowExerciseController::HidesCannotButtons() const {
    // Outside the personalized dashboard the buttons stay. With a response for week one they are
    // hidden whatever the skill area is; otherwise the current step has to be listening or
    // speaking.
    if (!authenticateUser->IsPDv6plus() || !exerciseState->IsFromPersonalizedDashboard()) return false;
    auto& dashboard = *personalizedDashboardState;
    if (dashboard.WeekOneDashboardResponse()) return true;
    auto area = dashboard.GetSkillAreaForCurrentStep();
    return dashboard.IsInPD() && (area == Model::SkillArea::Listening || area == Model::SkillArea::Speaking);
}

// ---- What answers bring along

void FlowExerciseController::FollowAnswers() {
    // Runs for the provider's answers beside the callback of the request itself. End reports come
    // along with earlier items and are gathered here in advance, because the end is an empty item
    // that brings none; OnNextItem then picks one by the last result.
    observableSessionItemProvider->Subscribe(life, [this](const Ref<Model::ExerciseResponse>& answer) {
        if (!answer) return;
        if (!userPreferences->disabledExerciseImages.Get()) PreloadImages(answer->sessionItem);
        auto item = Model::GetCurrentSessionItem(answer->sessionItem);
        if (!item) return;
        for (auto& following : item.FollowingItems())
            if (following && following->endReport) endReportItems.Add(following);
    });
}

void FlowExerciseController::PreloadImages(const Item& item) {
    for (auto& image : Model::ExerciseExtensions::RecursiveImages(item)) {
        if (!image || !image->url) continue;
        // Nobody waits for these pictures: the lesson goes on whether they arrive or not.
        imageFetcher->Preload(imageUrlResolver->UrlForImage(image))
            .Subscribe(
                life, [](auto&) {}, nullptr);
    }
}

// ---- Items

void FlowExerciseController::RequestItem(const Result& result,
                                         std::function<void(const Item&, const Result&)> then) {
    // The result travels along because the end report is chosen by it. The step runs inside
    // OrError, so that a screen that fails to be made leads to the error popup and doesn't throw
    // into the provider.
    auto onItem = [this, result, then](const Item& item) {
        if (wayBack->HasBegun()) return; // the learner has left meanwhile
        StopWaiting();
        OrError([&] { then(item, result); });
    };
    // Has to come before the request: if the answer arrived at once, StopWaiting would run first
    // and the spinner would come up later with nothing to take it away.
    if (result) WaitForBackend(); // the first item is waited for on the splash
    // Worked out for each request, since the preferences and the time may both have changed during
    // the lesson.
    auto skips = SkipVokonMode(*userPreferences, clock->Utc());
    observableSessionItemProvider->Exercise(result, skips).Subscribe(life, onItem, nullptr);
}

// The slot keeps the routine so that StopWaiting can end it; an answer within the spinner's
// patience means that no spinner is seen.
void FlowExerciseController::WaitForBackend() {
    waiting = ShowSpinnerLater();
}

Routine FlowExerciseController::ShowSpinnerLater() {
    co_await Seconds(Spinner::patience);
    ShowSpinner();
}

void FlowExerciseController::ShowSpinner() {
    spinner.Show(*scene->content);
    if (!wayBack->HasBegun()) tavroEventSystem->EnableInput(); // else the dashboard does it
}

// Fits both stages of waiting: the empty routine takes the place of one that still counts down,
// and Hide removes a spinner that is already there. The network popup goes too, since it has
// nothing left to tell once an answer has come or the lesson is being left.
void FlowExerciseController::StopWaiting() {
    waiting = Routine();
    spinner.Hide();
    if (outOfReachPopup) outOfReachPopup->Hide();
}

/// An item that can't be shown counts as one that couldn't be had.
void FlowExerciseController::OrError(const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception&) {
        // The current exception keeps its original type, which OnError needs to find a status in
        // it.
        OnError(std::current_exception());
    }
}

void FlowExerciseController::OnFirstItem(const Item& item) {
    // A missing item is a failure here, whereas in OnNextItem it is the regular end. OnError puts
    // a message of its own in place of the null, as there is no current item yet.
    if (!item) {
        OnError(nullptr);
        return;
    }
    // Has to happen before Prepare, because the screen is made from the data that the fetcher was
    // initialised with, top bar included.
    if (item->roleplayBot) UseScalingTopBar();
    Prepare(item);
    slidingScreenContainer->SetInitialScreen(*targetScreen);
    // Subscribed only after Prepare, so that FirstItemReady finds the target screen.
    activeScene->scene.Subscribe(life, [this](Scene active) {
        if (active == sceneIdentifier) FirstItemReady();
    });
}

void FlowExerciseController::Prepare(const Item& item) {
    targetScreen = currentScreen = GetNextScreen(item).screen;
    // Set only once the screen exists: if making it throws, the item stays null and OnError
    // reports that the lesson couldn't start.
    currentItem = item;
    topBar->ShowBackButton(true);
    topBar->ShowProgress(true);
    topBar->node.MoveToFront();
    SetSkipCallbacksFor(*targetScreen);
}

void FlowExerciseController::UseScalingTopBar() {
    // Nothing to do if the scaling bar is in use already.
    if (topBar == scene->topBarScaling) return;
    topBar->node.SetActive(false);
    topBar = scene->topBarScaling;
    topBar->node.SetActive(true);
    // The progress and the fetcher's data each hold the bar on their own. Both have to be told, or
    // they would go on with the one that was just hidden. SetUpTopBar fills whichever bar is the
    // member now, so it must follow the exchange.
    progress->topBar = topBar;
    SetUpTopBar();
    scene->bars->MoveToFront();
    ModeFetcher().Initialize(CreateExerciseModeInputData());
}

void FlowExerciseController::FirstItemReady() {
    tutorialController->Init();
    if (!targetScreen) return;
    targetScreen->OnAnimatingIn();
    // The screen is captured as it is now, since the member may belong to the next item when the
    // delay is over.
    auto animatedIn = [this, screen = targetScreen] {
        if (screen && screen == currentScreen) screen->OnAnimatedIn(); // else it was left in a hurry
    };
    if (IsLevelTest()) DelayedCall(slideOfScene, [this] { levelTestFlow->FadeOutScreen(); });
    DelayedCall(IsLevelTest() ? slideOfTest : slideOfScene, animatedIn);
    // Fires at once, so listeners hear of the scene before the screen's OnAnimatedIn, which still
    // waits for its delay.
    signals->initialExerciseSceneLoadedSignal.Fire(Handle<FlowExerciseController>(this));
}

// An intro takes the place of the item's own screen. The exercise isn't made then and the session
// progress isn't touched; both follow when the intro's callback brings the same item here again.
FlowExerciseController::NextScreen FlowExerciseController::GetNextScreen(const Item& item) {
    auto next = ModeFetcher().GetNextExerciseData(item);
    if (Screen* intro = CreateIntroSplashIfNeeded(item, next.intro)) return {*intro, false};
    Screen& screen = next.getNextExerciseScreen();
    return {screen, progress->SetSessionProgress(Model::GetCurrentSessionItem(item).SessionProgress())};
}

Screen* FlowExerciseController::CreateIntroSplashIfNeeded(const Item& item,
                                                          const IntroScreenDataEntry* intro) {
    // Null means that no intro is due. The callback passes no result, as nothing was answered in
    // between, and needs its own OrError because it runs long after the one in RequestItem has
    // returned.
    return introScreenFetcher->CreateIntroScreenIfNeeded(
        intro, ScreenParent(), [this, item] { OrError([&] { OnNextItem(item, nullptr); }); });
}

void FlowExerciseController::NextQuestion(const Result& result) {
    RequestItem(result, [this](const Item& item, const Result& last) { OnNextItem(item, last); });
}

void FlowExerciseController::OnNextItem(const Item& item, const Result& result) {
    // Comes before GetNextScreen or SetProgressToMax set the progress anew.
    progress->ApplyDelayed();
    if (!item) {
        progress->SetProgressToMax();
        // The last result's code decides which of the gathered reports fits. Without a matching
        // entry the end begins with a null report.
        auto entry = Model::FindFollowingItem(endReportItems, result ? result->resultCode : std::nullopt);
        ShowLessonMasteryOrRegularEndFlow(entry ? entry->endReport : nullptr);
        return;
    }
    auto next = GetNextScreen(item);
    currentItem = item;
    // While a splash is shown, currentScreen becomes the splash and targetScreen remains the
    // item's, which is how ToNext finds the exercise afterwards.
    targetScreen = currentScreen = next.screen;
    SetSkipCallbacksFor(*targetScreen);
    // The flag is only exchanged when the review is complete, so the first such item uses it up:
    // false, true, true gives the exercise, the splash and then the exercise again.
    if (next.reviewComplete && !std::exchange(reviewSplashShown, true))
        ShowReviewSplash();
    else
        ToNext();
}

void FlowExerciseController::ToNext() {
    // Brings back the bar that ShowReviewSplash has hidden.
    topBar->ShowAll();
    topBar->ShowProgress(true); // after a splash, once the exercise is below it
    Show(*targetScreen);
}

/// The review is ticked off before the first new item, which is ready behind this.
void FlowExerciseController::ShowReviewSplash() {
    HideTopBar(); // the splash has a way back of its own, in white
    ScreenLesson& splash = MakeReviewSplash();
    splash.HideSkeleton();
    Show(splash);
}

ScreenLesson& FlowExerciseController::MakeReviewSplash() {
    auto onContinue = [this] { ToNext(); };
    auto onBack = [this] { OnClickExit(); };
    if (exerciseState->IsFromPersonalizedDashboard()) {
        auto& dashboard = *personalizedDashboardState;
        ScreenLessonPD& splash = screenLessonPDFactory->Create(ScreenParent());
        // The index counts from zero and the number shown from one: index 2 among 5 lessons reads
        // as 3 of 5.
        splash.SetData({.practiceDay = dashboard.GetPracticeDayNumber(),
                        .lessonNumber = dashboard.GetPracticeDayActiveLessonIndex() + 1,
                        .lessonNumberMax = int(dashboard.GetPracticeDayLessons().size()),
                        .sessionSplash = lesson->splash,
                        .onClickedNext = onContinue,
                        .onClickedBack = onBack,
                        .reviewComplete = true,
                        .reviewCompleteAnimation = true});
        return splash;
    }
    // There may be no active lesson; the number is 1 then.
    auto& played = exerciseState->activeLesson.Get();
    ScreenLesson& splash = screenLessonFactory->Create(ScreenParent());
    splash.SetData({.lessonNumber = played ? played->lessonNumber : 1,
                    .sessionSplash = lesson->splash,
                    .onClickedNext = onContinue,
                    .onClickedBack = onBack,
                    .reviewComplete = true,
                    .reviewCompleteAnimation = true});
    return splash;
}

void FlowExerciseController::Show(Screen& screen) {
    // Set before the move, so that whoever asks for the current screen during the slide gets the
    // new one.
    currentScreen = screen;
    slidingScreenContainer->MoveToScreen(screen);
}

Node& FlowExerciseController::ScreenParent() const {
    return scene->sceneContainer->node;
}

void FlowExerciseController::SetSkipCallbacksFor(Screen& screen) {
    // An intro can't be skipped, so the callbacks of the exercise before it are taken off;
    // otherwise the button would still act on that one.
    if (auto* exercise = dynamic_cast<ScreenExerciseBase*>(&screen))
        SetSkipCallbacks(*exercise);
    else
        topBar->RemoveSkipCallback(); // an intro
}

void FlowExerciseController::SetSkipCallbacks(ScreenExerciseBase& screen) {
    auto skipCorrect = [&screen] { screen.SkipCorrect(); };
    auto skipIncorrect = [&screen] { screen.SkipIncorrect(); };
    // Skipping in the level test counts as a wrong answer, elsewhere as a right one. The other
    // skip button counts as right in both.
    topBar->SetSkipCallback(IsLevelTest() ? BoundAction<>(screen, skipIncorrect)
                                          : BoundAction<>(screen, skipCorrect));
    topBar->SetOtherSkipCallback({screen, skipCorrect});
}

// The action is taken by value because it has to live in the routine across the wait, when the
// caller has long returned.
Routine FlowExerciseController::DelayedCall(float seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
}

// ---- The end

void FlowExerciseController::ShowLessonMasteryOrRegularEndFlow(
    const Ref<Model::SessionEndReport>& endReport) {
    if (IsLevelTest())
        ShowStartingLevelFlow();
    else
        end->Begin(endReport);
}

/// The test's next page covers this scene before it goes.
void FlowExerciseController::ShowStartingLevelFlow() {
    levelTestFlow->ShowAfterLesson();
    DelayedCall(slideOfScene, [this] { ReturnToDashboard(); });
}

// ---- Leaving

void FlowExerciseController::OnClickExit() {
    if (currentItem && currentItem->roleplayBot)
        AskBeforeLeaving();
    else
        Leave();
}

void FlowExerciseController::AskBeforeLeaving() {
    tavroAnalytics->TrackRoleplayBotExit();
    auto& popup = popupGenericFactory->Create(popupCanvas->Parent());
    // The popup hangs on the popup canvas and may outlive this controller. So it is hidden first,
    // and the handle then tells whether there is still a lesson to leave.
    auto leave = [this, self = Handle<FlowExerciseController>(this), &popup] {
        popup.Hide();
        if (!self) return;
        tavroAnalytics->TrackRoleplayBotExitEnd();
        Leave();
    };
    // Shares the analytics and needs nothing else of the controller. It serves the second button
    // and onClose alike, so closing the popup counts as cancelling.
    auto cancel = [analytics = tavroAnalytics.Shared(), &popup] {
        analytics->TrackRoleplayBotExitCancel();
        popup.Hide();
    };
    auto& texts = *localizationContext;
    popup.SetData({.titleText = texts.GetString("Are you sure?"),
                   .contentText = texts.GetString(
                       "You will lose your progress in this lesson if you close the conversation."),
                   .buttonText = texts.GetString("Close conversation"),
                   .secondButtonText = texts.GetString("Cancel"),
                   .secondButtonAction = cancel,
                   .continueButtonStyle = ButtonType::BasicDeleteUser,
                   .secondaryButtonStyle = ButtonType::LinkDark,
                   .onOk = leave,
                   .onClose = cancel});
    popup.Show();
}

void FlowExerciseController::Leave() {
    // The lesson hasn't begun yet: the dashboard only takes its splash away.
    if (activeScene->scene.Get() != sceneIdentifier && errorHandler->errorAction) {
        errorHandler->errorAction();
        return;
    }
    levelTestFlow->FadeOutScreen(); // the next lesson may have failed behind its page
    ReturnToDashboard();
    topBar->RemoveSkipCallback();
}

void FlowExerciseController::ReturnToDashboard() {
    // Ends the wait for an item first, so that its spinner can't come up on the way back.
    StopWaiting();
    wayBack->ReturnToDashboard();
}

void FlowExerciseController::HideTopBar() {
    topBar->HideAll();
}

void FlowExerciseController::ShowLoadingScreen() {
    HideTopBar();
    // Made at the first call and used again while it exists.
    if (!loadingScreen) loadingScreen = Build(ScreenParent()).Add<ScreenLoading>();
    if (slidingScreenContainer->ActiveScreen() == Handle<Screen>(loadingScreen)) return;
    // Doesn't go through Show, so currentScreen still names the lesson's screen.
    slidingScreenContainer->MoveToScreen(loadingScreen);
}

// ---- Failures

void FlowExerciseController::OnProviderError(const std::exception_ptr& error) {
    // An error that came as an answer ends the lesson; if there was no answer at all, a popup
    // tells of it and the lesson stays open.
    if (WasAnswered(error))
        OnError(error);
    else
        OnOutOfReach(error);
}

/// The request is made again by itself, and the learner may wait or leave.
void FlowExerciseController::OnOutOfReach(const std::exception_ptr& error) {
    // Further failures while a popup is up add no second one.
    if (errorPopup || outOfReachPopup || wayBack->HasBegun()) return;
    auto& popup = popupErrorFactory->Create(popupCanvas->Parent());
    // Kept so that StopWaiting can hide the popup as soon as an answer gets through.
    outOfReachPopup = popup;
    PopupError::Data data;
    data.errorType = PopupError::ErrorType::NetworkIssue;
    data.buttonText = localizationContext->GetString("Retry");
    data.errorSource = "NextItem";
    data.exception = error;
    popup.SetData(std::move(data));
    // Input may still be off from the wait, and the popup has to be touched.
    tavroEventSystem->EnableInput();
    popup.Show();
}

void FlowExerciseController::OnError(std::exception_ptr error) {
    if (errorPopup || wayBack->HasBegun()) return;
    // Also hides the network popup, so that the two don't pile up.
    StopWaiting();
    log.Error("No next item: {message}", MessageOf(error));
    // Looked up before the error may be replaced below, since the replacement carries no status.
    // Whoever has to sign in again gets no popup.
    if (StatusOf(FindStatusError(error)) == 401) return wayBack->LeadToSignup();
    // Without a current item not even the first one was shown. The original error is in the log by
    // now.
    if (!currentItem) error = CouldNotStart();

    auto& popup = popupErrorFactory->Create(popupCanvas->Parent());
    errorPopup = popup;
    PopupError::Data data;
    data.titleText = localizationContext->GetString("Something went wrong");
    data.contentText = localizationContext->GetString("Something went wrong let's try to again from the "
                                                      "dashboard. Return to dashboard by clicking continue.");
    data.buttonText = localizationContext->GetString("Continue");
    data.errorSource = "NextItem";
    data.exception = error;
    // Both ways of closing lead out. Leave is called and not ReturnToDashboard, because after a
    // failed first item this scene may not be the active one yet.
    data.onOk = data.onClose = [&popup, self = Handle<FlowExerciseController>(this)] {
        popup.Hide();
        if (self) self->Leave();
    };
    popup.SetData(std::move(data));
    tavroEventSystem->EnableInput();
    popup.Show();
}

/// What the learner put off may be all there was, so that ends.
std::exception_ptr FlowExerciseController::CouldNotStart() {
    std::string message = "Couldn't start exercise.";
    auto now = clock->Utc();
    // Asked before the pause of speaking is reset below, so that the reset can't change the
    // answer.
    bool skipsListening = userPreferences->ShouldSkipSpeakingAndListening(now);
    if (userPreferences->ShouldSkipSpeaking(now)) {
        message += "\nSpeaking is disabled";
        userPreferences->SkipSpeakingForMinutes(-1);
    }
    // Ends both pauses, whichever of them was found above. If both checks hold, the message has
    // three lines: the failure, speaking, listening.
    if (skipsListening) {
        message += "\nListening is disabled";
        userPreferences->SkipSpeakingForMinutes(-1);
        userPreferences->SkipSpeakingAndListeningForMinutes(-1);
    }
    return std::make_exception_ptr(std::runtime_error(message));
}

} // namespace Tavro::UI
