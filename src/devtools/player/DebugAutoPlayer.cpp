/*
 * Plays the app with coroutines held in three slots: one for dashboards, one for exercises, one
 * for pages of the starting-level test. The signals store a handle to each controller as it
 * appears and, while autoplay is on, start the routine that fits it. Switching on later starts
 * from the stored handles instead. Each routine waits, checks again that its controller is still
 * there, and then presses something. A logged error or a chosen exercise type ends them through
 * StopAutoplay, which also tells the callback.
 */
#include "devtools/player/DebugAutoPlayer.h"

#include "core/settings/BuildSettings.h"
#include "dashboard/classic/CourseViewDashboard.h"
#include "dashboard/classic/DashboardController.h"
#include "dashboard/personalised/PersonalizedDashboardController.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "devtools/player/PersonalizedPages.h"
#include "devtools/player/PlayerPages.h"
#include "engine/device/Console.h"
#include "lesson/FlowExerciseController.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "placement/dashboard/ScrollViewStartingLevel.h"
#include "placement/dashboard/StartingLevelDashboardController.h"
#include "placement/dashboard/StartingLevelItemDashboard.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "session/ApplicationStateSignals.h"
#include "ui/controls/ButtonText.h"

#include <algorithm>
#include <set>

namespace Tavro::UI {

// Lower bound for the pause in the personalised dashboard's endless loop, so that a preference of
// 0 still leaves half a second between rounds.
static constexpr float shortestWait = 0.5f;

/// The player's own messages come on this thread and don't stop it.
static thread_local bool speaking = false;

DebugAutoPlayer::DebugAutoPlayer() {
    // Without debug mode no signal is followed, so the handles stay null and Begin finds nothing
    // to start.
    if (!buildSettings->isDebugMode) return;
    FollowSignals();
    FollowLog();
}

void DebugAutoPlayer::FollowSignals() {
    signals->initialExerciseSceneLoadedSignal.Subscribe(life, [this](auto& controller) {
        // Stored even while autoplay is off, so that Begin can take up a lesson that is already
        // open.
        flowExerciseController = controller;
        if (!isAutoplayEnabled) return;
        log.Debug("Debug autoplayer panel received on initial scene loaded");
        StartAutoPlayExercises();
    });
    signals->dashboardLoadedSignal.Subscribe(life, [this](auto& controller) {
        LeaveTest();
        dashboardController = controller;
        if (isAutoplayEnabled) AutomaticallyLoadNextLesson();
    });
    signals->personalizedDashboardLoadedSignal.Subscribe(life, [this](auto& controller) {
        LeaveTest();
        personalizedDashboardController = controller;
        if (!isAutoplayEnabled) return;
        log.Debug("Debug autoplayer On Personalized Dashboard Loaded");
        AutomaticallyLoadNextLessonFromPersonalizedDashboard();
    });
    signals->startingLevelTestDashboardLoadedSignal.Subscribe(life, [this](auto& controller) {
        startingLevelDashboardController = controller;
        if (isAutoplayEnabled) AutomaticallyLoadNextSltLesson();
    });
    signals->startingLevelTestItemInitializedSignal.Subscribe(life, [this](auto& controller) {
        flowStartingLevelController = controller;
        if (isAutoplayEnabled) StartAutoPlaySltScreens();
    });
    // The handles of the starting-level test are kept here; LeaveTest drops them when one of the
    // other dashboards loads.
    signals->returnToDashboardFromExercisesSignal.Subscribe(life, [this] {
        exerciseAutoplayCoroutine = Routine();
        sltScreenAutoplayCoroutine = Routine();
        flowExerciseController = nullptr;
        dashboardController = nullptr;
        personalizedDashboardController = nullptr;
    });
}

/// Its pages outlive it.
void DebugAutoPlayer::LeaveTest() {
    // With a stale flow handle IsOnLevelTestPage could stay true: Begin would then choose the
    // test, and PlayExercises would wait without end.
    startingLevelDashboardController = nullptr;
    flowStartingLevelController = nullptr;
}

/// Lines may come on any thread.
void DebugAutoPlayer::FollowLog() {
    // The listener itself touches no member, since it may run off the main thread. It passes a
    // handle on to the main thread, where the player may be gone by then.
    console->Listen(life, [&scheduler = *scheduler, self = Handle<DebugAutoPlayer>(this)](auto& line) {
        using Kind = ConsoleLine::Kind;
        if (speaking || (line.kind != Kind::Error && line.kind != Kind::Exception)) return;
        scheduler.OnMain([self] {
            // Of several errors queued together the first one stops the player, and the others
            // find it off.
            if (!self || !self->isAutoplayEnabled) return;
            self->StopAutoplay();
            self->RequestDebuggerBreak();
        });
    });
}

// ---- On and off

void DebugAutoPlayer::SetAutoplayState(std::function<void()> onAutoplayStopped) {
    // Stored before anything else, because StopAutoplay below already calls it when the preference
    // is off.
    onAutoplayStoppedCallback = std::move(onAutoplayStopped);
    bool wanted = userPreferences->autoPlayExercises.Get();
    // Begins on the change from off to on. Calling this again during play just takes over the new
    // times and stop type, without restarting a routine.
    if (wanted && !isAutoplayEnabled) Begin();
    if (!wanted) StopAutoplay();

    isAutoplayEnabled = wanted;
    lessonExerciseWaitTime = userPreferences->autoPlayExerciseSkipTime.Get();
    dashboardWaitTime = userPreferences->autoPlayDashboardSkipTime.Get();
    std::string mode = userPreferences->stopOnExerciseType.Get().value_or("");
    stopOnExerciseType = Model::FromName<Model::ExerciseModeType>(mode);
}

/// With what lies on top.
void DebugAutoPlayer::Begin() {
    // Several handles can be set at once, for a lesson leaves its dashboard's handle in place. So
    // the order goes from the top page down, and the first match wins.
    if (IsOnLevelTestPage())
        StartAutoPlaySltScreens();
    else if (flowExerciseController)
        StartAutoPlayExercises();
    else if (startingLevelDashboardController)
        AutomaticallyLoadNextSltLesson();
    else if (personalizedDashboardController)
        AutomaticallyLoadNextLessonFromPersonalizedDashboard();
    else if (dashboardController)
        AutomaticallyLoadNextLesson();
}

// Also calls the callback when the player was off already, so a callback that comes back here
// without a condition of its own would recurse.
void DebugAutoPlayer::StopAutoplay() {
    dashboardAutoplayCoroutine = Routine();
    exerciseAutoplayCoroutine = Routine();
    sltScreenAutoplayCoroutine = Routine();
    isAutoplayEnabled = false;
    // Called through a copy, so the callback may put another one in its place while it runs. The
    // flag is down by then.
    if (auto stopped = onAutoplayStoppedCallback) stopped();
}

// ---- On the dashboard

Routine DebugAutoPlayer::StartNextLesson() {
    // A lesson makes the dashboard ready before it leaves.
    co_await First<Scene>(activeScene->scene, [](Scene scene) { return scene == Scene::DashboardScene; });
    co_await Seconds(dashboardWaitTime);
    if (!dashboardController) co_return;
    // With a lesson's splash already prepared there is no card to choose, and the routine goes
    // straight to BeginLesson.
    if (!dashboardController->IsLessonScreenReady()) {
        auto cards = dashboardController->node.GetInChildren<CourseViewDashboard>(true);
        auto next = std::ranges::find_if(cards, [](auto* card) { return !card->CourseCompleted(); });
        // With every course completed the routine ends, but autoplay stays on, and the next signal
        // can start it again.
        if (next == cards.end()) co_return;
        (*next)->OnClickCourse();
        (*next)->StartButton().DoButtonPressed();
    }
    co_await BeginLesson(dashboardController);
}

Routine DebugAutoPlayer::StartNextPersonalizedLesson() {
    co_await First<Scene>(activeScene->scene,
                          [](Scene scene) { return scene == Scene::PersonalizedDashboardScene; });
    // Read once for the whole loop: 0 becomes 0.5, while 5 stays 5. A changed preference counts
    // from the next start of this routine.
    float wait = std::max(dashboardWaitTime, shortestWait);
    // Makes at most one move a round and then looks afresh, since a press may lay pages over the
    // dashboard. Beginning a lesson doesn't end the loop; a controller that has gone does.
    while (true) {
        co_await Seconds(wait);
        if (!personalizedDashboardController) co_return;
        const Node& page = personalizedDashboardController->node;
        if (!TakesTouches(page))
            LeafOn(page);
        else if (TapNextLesson(page))
            co_await BeginLesson(personalizedDashboardController);
        else
            PressWayOn(page);
    }
}

/// Once its splash can be read.
Routine DebugAutoPlayer::BeginLesson(Handle<DashboardControllerBase> dashboard) {
    // A dashboard that has gone counts as ready too, or the wait would not end; the check after
    // the second pause then leaves.
    std::function<bool()> isReady = [=] { return !dashboard || dashboard->IsLessonScreenReady(); };
    co_await Until(isReady);
    co_await Seconds(lessonExerciseWaitTime);
    if (!dashboard) co_return;
    if (auto splash = dashboard->LessonScreen()) splash->OnClickedGetStarted();
}

// ---- In the starting-level test

/// These pages cover its lessons and its dashboard.
bool DebugAutoPlayer::IsOnLevelTestPage() const {
    return flowStartingLevelController && flowStartingLevelController->CurrentScreen();
}

void DebugAutoPlayer::StartAutoPlaySltScreens() {
    // Dropped because it would otherwise wake from its wait as soon as the test's page has gone.
    exerciseAutoplayCoroutine = Routine();
    sltScreenAutoplayCoroutine = PlaySltScreens();
}

Routine DebugAutoPlayer::PlaySltScreens() {
    while (true) {
        co_await Seconds(lessonExerciseWaitTime);
        co_await Until([this] { return input->Enabled(); });
        // Ending here matters to StartNextSltLesson, which waits until this routine no longer runs
        // before it touches the dashboard.
        if (!IsOnLevelTestPage()) co_return;
        Handle<Screen> screen = flowStartingLevelController->CurrentScreen();
        try {
            auto* page = FindPage(FlowPages(), *screen);
            // An unknown page ends the routine but leaves autoplay on, so the next signal can
            // start it again.
            if (!page) co_return;
            page->press(*screen);
        } catch (...) {
            OnException("Stopping slt view autoplay as an exception was encountered:");
            co_return;
        }
    }
}

Routine DebugAutoPlayer::StartNextSltLesson() {
    co_await First<Scene>(activeScene->scene, [](Scene scene) {
        return scene == Scene::StartingLevelScene || scene == Scene::StartingLevelSceneV2;
    });
    // The dashboard can load while a page of the test still covers it, so the page routine has to
    // finish first.
    co_await Until([this] { return !sltScreenAutoplayCoroutine->Running(); });
    co_await Seconds(dashboardWaitTime);
    if (!startingLevelDashboardController) co_return;
    Node& dashboard = startingLevelDashboardController->node;
    // The active lesson row comes first, then the first item not completed. The continue button is
    // tried when neither exists.
    for (auto* row : dashboard.GetInChildren<SkillBasedLessonButton>())
        if (row->IsActiveItem()) {
            row->OnClickCourse();
            co_return;
        }
    for (auto* card : dashboard.GetInChildren<StartingLevelItemDashboard>())
        if (!card->IsCompleted()) {
            card->OnClickCourse();
            co_return;
        }
    for (auto* page : dashboard.GetInChildren<ScrollViewStartingLevel>())
        if (auto button = page->ContinueButton()) button->DoButtonPressed();
}

// ---- Within a lesson

Routine DebugAutoPlayer::PlayExercises() {
    // Remembers the one-time answers of this run. Each new routine starts with an empty set, so
    // the next lesson's end page is answered again.
    std::set<PlayerPage::Answer> given;
    while (true) {
        co_await Seconds(lessonExerciseWaitTime);
        // Where a learner couldn't touch the page either, it isn't ready.
        co_await Until([this] { return input->Enabled() && !IsOnLevelTestPage(); });
        if (!flowExerciseController) co_return;
        Handle<Screen> screen = flowExerciseController->CurrentScreen();
        if (!screen) co_return;
        try {
            // Items are tested before the page table, because they are skipped rather than pressed
            // and have no entry in it.
            if (auto* exercise = dynamic_cast<ScreenExerciseBase*>(screen.Get())) {
                if (!SkipExercise(*exercise)) co_return;
                continue;
            }
            auto* page = FindPage(LessonPages(), *screen);
            if (!page) co_return;
            // Pages marked Always bypass the set. For the others insert reports true the first
            // time; after that the loop waits until the screen changes.
            if (page->answer == PlayerPage::Answer::Always || given.insert(page->answer).second)
                page->press(*screen);
        } catch (...) {
            OnException("Stopping exercise autoplay as an exception was encountered:");
            co_return;
        }
    }
}

bool DebugAutoPlayer::SkipExercise(ScreenExerciseBase& screen) {
    // The flag gets the player past the item it stopped at. The first match sets it and stops;
    // after a restart the same item matches again, is skipped and clears it, so the next match
    // stops once more.
    if (stopOnExerciseType == screen.ExerciseModeType() && !shouldIgnoreModeMatchOnce) {
        shouldIgnoreModeMatchOnce = true;
        StopAutoplay();
        return false;
    }
    shouldIgnoreModeMatchOnce = false;
    screen.SkipCorrect();
    return true;
}

// ---- Failures

void DebugAutoPlayer::OnException(const char* what) {
    // Keeps FollowLog's listener from taking these two lines for an outside error, which would
    // stop autoplay as a whole and not just the routine.
    speaking = true;
    log.Error(what);
    // Has to be called from within a catch block, as there is no current exception elsewhere.
    log.Error(std::current_exception());
    speaking = false;
    RequestDebuggerBreak();
}

/// The place for a breakpoint.
void DebugAutoPlayer::RequestDebuggerBreak() {
    log.Information("The automatic player has stopped");
}

} // namespace Tavro::UI
