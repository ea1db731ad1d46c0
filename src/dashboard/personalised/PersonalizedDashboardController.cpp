/*
 * Runs the personalised dashboard: builds its page, starts lessons, shows pages to read and goes
 * on where a lesson can't take place. UpdateUI is the centre, as it replaces the layout by the one
 * that the state asks for. Refresh and EndFirstWeek only send a request; the new page then comes
 * through the state's changed signal. A layout tells its change after OnReady, whether the page is
 * made before or after that moment. The member cover remembers what lies over the page, so that
 * LeavePages can take it away in the right manner.
 */
#include "dashboard/personalised/PersonalizedDashboardController.h"

#include "client/items/ObservableSessionItemProvider.h"
#include "core/analytics/TavroAnalytics.h"
#include "dashboard/personalised/FirstLayout.h"
#include "dashboard/personalised/ThirdLayout.h"
#include "dashboard/personalised/WeekOneLayout.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "dashboard/shared/InfoFlow.h"
#include "engine/device/Clock.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/SkipVokonMode.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreenLessonSkillBased.h"
#include "session/ApplicationStateSignals.h"
#include "session/SceneChanger.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/widgets/AnimatedLogo.h"

namespace Tavro::UI {

using namespace Model;

static constexpr float logoSeconds = 1;
static constexpr float backendCounts = 5; // skipped lessons, a little later than others
static constexpr float pageSettles = 1;

void PersonalizedDashboardController::LookOfPage(Build b) {
    page = b.Inset({}).Add<ScrollViewPdV3>();
    splash = b.Target().Add<LessonSplashPresenter>(page->node);
    AddMenuButton(Build(page->Page()));
}

// ---- The page

void PersonalizedDashboardController::OnFirstFrame() {
    DashboardControllerBase::OnFirstFrame();
    if (CameFromLesson()) animatedLogo->Hide();
    dashboardMenu->SetData({});
    UpdateUI();
    state->changed.Subscribe(life, [this] {
        // The page is made anew before LeavePages, so that what slides in or appears behind the
        // logo is already the new one.
        HideLessonSplash();
        UpdateUI();
        LeavePages();
    });
    // A layout takes its texts while it is made, so another language needs a new layout.
    localizationContext->uiLanguage.Changes(life, [this](auto&) { UpdateUI(); });
    Start();
    signals->personalizedDashboardLoadedSignal.Fire(Handle<PersonalizedDashboardController>(this));
}

void PersonalizedDashboardController::UpdateUI() {
    if (!state->IsInPD()) return; // the learner has signed out
    state->VerifyStep();
    tutorialController->RemoveOldTips();
    DashboardLayout::Data data{.page = page,
                               .onStartExercise = [this](auto& lesson) { OnStartExercise(lesson); },
                               .onNextDay = [this] { ShowNextDay(); },
                               .onStartInfoFlow = [this](int flowId) { OnStartInfoFlow(flowId); }};

    // Worked out before the old response is cleared below, since for the first and third layout
    // there is no change without one.
    auto change = ChangeOf(*state);
    Build block = page->Clear();
    switch (state->GetLayout()) {
    case PersonalizedDashboardState::Layout::First: layout = block.Add<FirstLayout>(data, change); break;
    case PersonalizedDashboardState::Layout::Third: layout = block.Add<ThirdLayout>(data, change); break;
    case PersonalizedDashboardState::Layout::WeekOne: layout = block.Add<WeekOneLayout>(data, change); break;
    }
    // Has to wait until the layout is made, as FirstLayout still reads the old response for its
    // page. The next UpdateUI then finds none and shows the present state.
    state->ClearOldResponse(); // a change is told once
    // Only a page made after OnReady is told here; an earlier one is told by OnReady itself.
    if (ready) layout->OnReady();
}

void PersonalizedDashboardController::OnReady() {
    DashboardControllerBase::OnReady();
    ready = true;
    animatedLogo->SetAndAnimate(nullptr, logoSeconds, 0);
    // There is no layout yet if UpdateUI has returned early.
    if (layout) layout->OnReady();
}

// Needs no request. The old response was cleared when the page was made, so UpdateUI builds the
// next page from the present one, and does so behind the closed logo.
void PersonalizedDashboardController::ShowNextDay() {
    tavroAnalytics->TrackPersonalisedDashboardNextDayButton(
        std::to_string(gates.PersonalizedDashboardVersion()));
    animatedLogo->Inverse([this] {
        UpdateUI();
        animatedLogo->SetAndAnimate(nullptr, logoSeconds, logoSeconds);
    });
}

// ---- Lessons

void PersonalizedDashboardController::OnStartExercise(const PersonalizedLesson& lesson) {
    SkillArea skillArea = state->GetSkillAreaForCurrentStep();
    // Goal and course carry nothing but their ids. The lesson's number counts from 1, its index
    // from 0: index 2 gives number 3. The old response is updated before the scene changes,
    // because ChangeOf needs it later to tell what the lesson has completed.
    LessonStart::Way way{.lesson = {.goal = Make(Goal{.id = lesson->goalId}),
                                    .course = Make(Course{.id = lesson->courseId}),
                                    .lesson = Make(Lesson{.lessonId = lesson->lessonId,
                                                          .lessonNumber = state->GetLessonIndex(lesson) + 1,
                                                          .status = lesson->status,
                                                          .progress = lesson->progress}),
                                    .studyType = StudyTypeOf(*lesson),
                                    .userLevel = state->GetUserLevel().Or(UserLevel::Beginner),
                                    .goalLevel = state->GetGoalLevel().Or(GoalLevel::Elementary),
                                    .skillArea = skillArea},
                         .beforeScene = [this] { state->UpdateOldResponse(); },
                         .detour = [this](auto& answer) { return Detour(answer); }};

    // The gate has to be open in either case; then the first week or a role-play is enough. All
    // other lessons get the screen that counts the lessons of the day.
    bool skillBased =
        gates.IsPDv6plus() && (state->WeekOneDashboardResponse() || skillArea == SkillArea::RoleplayBot);
    if (skillBased) {
        auto& screen = screenLessonSkillBasedFactory->Create(*content);
        // The lesson is captured by value, since the callbacks may run when the reference passed
        // in is no longer valid.
        way.fill = [this, &screen, lesson](const LessonStart::Splash& says) {
            screen.SetData({.title = lesson->title.OrEmpty(),
                            .skillArea = lesson->skillArea.Or(SkillArea::Vocabulary),
                            .onClickedNext = says.onClickedNext,
                            .onClickedBack = says.onClickedBack,
                            .onCantListenOrSpeakNow =
                                [this, lesson] {
                                    tavroAnalytics->LessonIntroCantSpeakListenNow(
                                        lesson->goalId, lesson->courseId, lesson->lessonId);
                                },
                            .sessionSplash = says.texts});
        };
        return lessonStart.Start(*splash, screen, way);
    }
    auto& screen = screenLessonPDFactory->Create(*content);
    way.fill = [this, &screen](const LessonStart::Splash& says) {
        // These numbers are read when the screen is filled, not when the card is tapped. The
        // active lesson's index is raised by one for display, so index 0 of 4 lessons shows as 1
        // of 4.
        screen.SetData({.practiceDay = state->GetPracticeDayNumber(),
                        .lessonNumber = state->GetPracticeDayActiveLessonIndex() + 1,
                        .lessonNumberMax = int(state->GetPracticeDayLessons().size()),
                        .sessionSplash = says.texts,
                        .onClickedNext = says.onClickedNext,
                        .onClickedBack = says.onClickedBack,
                        .reviewComplete = says.texts->reviewDone});
    };
    lessonStart.Start(*splash, screen, way);
}

// Ends the spinner as well, which stays on while a skipped lesson waits for the new state.
void PersonalizedDashboardController::HideLessonSplash() {
    HideSpinner();
    DashboardControllerBase::HideLessonSplash();
}

StudyType PersonalizedDashboardController::StudyTypeOf(const PersonalizedDashboardLesson& lesson) const {
    // Tested first, so that a role-play is NewOnly both in the first week and outside it.
    if (lesson.skillArea == SkillArea::RoleplayBot) return StudyType::NewOnly;
    if (!state->WeekOneDashboardResponse() || !gates.IsPDv6plus()) return StudyType::Regular;
    // In the first week, a lesson without a skill area is a review. It is this kind that may turn
    // out to have nothing to review.
    return lesson.skillArea == SkillArea::NotDefined ? StudyType::ReviewOnly : StudyType::NewOnly;
}

// ---- Where there is no lesson after all

std::function<void()> PersonalizedDashboardController::Detour(const Ref<StartExerciseResponse>& answer) {
    // Three outcomes: no answer leads on without a lesson, metaData leads to the skipping of
    // role-plays, and an empty function means no detour.
    if (!answer) return [this] { GoOnWithoutLesson(); };
    if (answer->metaData) return [this] { splash->start.Keep(SkipRoleplays()); };
    return {};
}

/// There was nothing to review. Only in the first week that takes the learner on.
void PersonalizedDashboardController::GoOnWithoutLesson() {
    if (!state->WeekOneState()) return HideLessonSplash();
    // Updated before the step goes up, so that the old response still stands for the time before.
    state->UpdateOldResponse();
    state->IncreaseStep();
    // Stays until the state changes, which hides it by way of HideLessonSplash, or until Refresh
    // reports an error.
    ShowSpinner();
    Refresh();
}

static Ref<SessionItemResult> Skipped(const SessionItemRoleplayBot& item) {
    return Make(SessionItemResult{.sessionItemId = item.id,
                                  .exerciseItemId = item.exerciseItemId,
                                  .userAnswer = "Skipped",
                                  .resultCode = SessionItemResultCode::Incorrect,
                                  .durationMs = 1,
                                  .exercisingDurationMs = 1});
}

/// The quota of role-plays is used up. The lesson counts all the same, once its items are answered.
Routine PersonalizedDashboardController::SkipRoleplays() {
    ShowSpinner();
    splash->Splash()->ShowSkeleton(ScreenSkeleton::Style::Lesson); // the spinner doesn't stand on its texts
    state->UpdateOldResponse();
    // This handler covers the requests of the loop below. It is ended by hand before a real lesson
    // goes on.
    auto failed = sessionItemProvider->On500Error(splash->start.life, [this](std::exception_ptr error) {
        splash->GiveUp(); // one complaint is enough, and no item may come behind it
        HideSpinner();
        OnError(error, "exercise");
    });
    // Null for the first call, which only fetches an item. Each later call answers the item before
    // and brings the next: with two role-plays A and B the calls send nothing, A, then B, and the
    // third one finds no more items.
    Ref<SessionItemResult> result;
    while (true) {
        // Made anew for each item, as it depends on the time.
        auto skips = SkipVokonMode(*userPreferences, clock->Utc());
        auto item = co_await sessionItemProvider->Exercise(result, skips);
        // An empty outer value means that the request has failed; a null item inside it means that
        // the lesson has no more items, which ends the loop.
        if (!item) co_return; // the learner has been told why
        if (!*item) break;
        auto& roleplay = (*item)->roleplayBot;
        // An item of another kind can't be skipped, so the lesson takes place after all, starting
        // from here.
        if (!roleplay) {
            failed.End(); // the lesson tells by itself
            co_await lessonStart.GoOn();
            HideSpinner();
            co_return;
        }
        result = Skipped(*roleplay);
    }
    // Reached only when the role-plays were all that was left. The old response has been updated
    // above, before the step goes up.
    if (state->WeekOneState()) state->IncreaseStep();
    co_await Seconds(backendCounts);
    Refresh();
}

/// The answer makes the page anew. Without one it is made from what is there, once the learner sees it.
void PersonalizedDashboardController::Refresh() {
    // Only failure needs a handler here, since success arrives through the changed signal.
    state->Refresh({}, {*this, [this](std::exception_ptr error) {
                            HideSpinner();
                            OnError(error, "personalizedDashboard", [this] { UpdateUI(); });
                        }});
}

// ---- Pages to read

/// Without such a page, the learner is back before it has begun.
void PersonalizedDashboardController::OnStartInfoFlow(int flowId) {
    cover = Cover::Pages;
    // The content moves out to the left by its own width, for example from 0 to -375.
    SlideContent(0, -content->rect.Width());
    infoFlowController->Start(flowId,
                              {.onMoveBackToDashboard = {*this, [this] { OnMoveBackToDashboard(); }}});
    infoFlowController->AnimateIn();
}

void PersonalizedDashboardController::OnMoveBackToDashboard() {
    auto week = state->WeekOneState();
    // The pages aren't left yet: that waits for the changed signal, when the new programme is
    // there.
    if (week && week->completed) return EndFirstWeek();
    UpdateUI();
    LeavePages();
}

void PersonalizedDashboardController::LeavePages() {
    // Read and reset in one go, so that a further change of the state finds None and moves
    // nothing.
    auto before = std::exchange(cover, Cover::None);
    if (before == Cover::ClosedLogo) endOfWeek = OpenLogo();
    if (before != Cover::Pages) return;
    infoFlowController->AnimateOut();
    // Comes back from the right, though it went out to the left: with a width of 375, from 375 to
    // 0.
    SlideContent(content->rect.Width(), 0);
}

/// Behind the closed logo, the whole programme takes the first week's place.
void PersonalizedDashboardController::EndFirstWeek() {
    // Makes the next LeavePages open the logo in place of sliding the pages out.
    cover = Cover::ClosedLogo;
    ShowSpinnerLater();
    // After an error the same request is made again, as the present state knows only the completed
    // week.
    state->Refresh({}, {*this, [this](std::exception_ptr error) {
                            HideSpinner();
                            OnError(error, "personalizedDashboard", [this] { EndFirstWeek(); });
                        }});
}

// Lets the new page settle for a second, then does at a stroke what LeavePages would animate: the
// content, still shifted left since OnStartInfoFlow, returns to 0 and the pages are cleared. Only
// then does the logo open.
Routine PersonalizedDashboardController::OpenLogo() {
    co_await Seconds(pageSettles);
    content->rect.SetX(0);
    infoFlowController->HideAndClear();
    animatedLogo->node.SetActive(true);
    animatedLogo->SetAndAnimate(nullptr, logoSeconds, 0);
}

// ---- Out

void PersonalizedDashboardController::ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName) {
    // The pages to read are cleared before the base class takes over.
    infoFlowController->HideAndClear();
    DashboardControllerBase::ShowLoginPopupAndGoBackToSignupScene(requestName);
}

} // namespace Tavro::UI
