/*
 * Runs the questionnaire part of signup: a start routine gets the questionnaire, loads it into
 * `engine` and shows a page, then each answer goes into `engine`, which settles the next question
 * to show. `engine` holds the answers, and `history` gets them on every page shown, so a later
 * start can go on from there. `SetData` has to come before a start, because the scene's callbacks
 * are called without a check. `starting` and `ending` hold the two kinds of work that wait, and
 * `StopQuestionnaire` stops both. Answers are sent in the background on the way and once more at
 * the end, where the learner waits for the result.
 */
#include "onboarding/questionnaire/FlowQuestionnaireController.h"

#include "client/core/ApiException.h"
#include "core/localisation/LocalizationContext.h"
#include "model/record/JsonSerde.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "onboarding/account/ForgotPasswordFlow.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/account/SkipQuestionnaireHook.h"
#include "onboarding/questionnaire/QuestionContents.h"
#include "onboarding/questionnaire/QuestionnaireDates.h"
#include "session/state/LoginState.h"
#include "ui/overlays/FailurePopup.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/screens/SceneContainer.h"
#include "ui/widgets/Header.h"

namespace Tavro::UI {

using namespace Model;

static constexpr auto shippedQuestionnaire = "questionnaire/questionnaire_es-419_v62.json";
// Seconds, counted in steps of 0.1, so about 300 looks at the login before the request goes out
// without one.
static constexpr float longestWaitForLogin = 30;
static constexpr float beforeLastSave = 0.3f;

// Also wires the signup handler back to this class: a login ends the questionnaire, a completed
// signup saves the answers given so far.
void FlowQuestionnaireController::SetData(Data next) {
    data = std::move(next);
    // Reads `data.overlay`, not `next.overlay`, as `next` has been moved from.
    signupHandler->SetData({.overlay = data.overlay,
                            .onLoggedIn = {*this, [this] { ClearSignupInfo(); }},
                            .signupCompleted = {*this, [this] { SaveQuestionnaireAfterSignup(); }}});
}

// Copies the two switches and leaves the scene's callbacks alone. A page gets `prefillSignup` as a
// copy in `DataFor`, so a change counts from the next page on.
void FlowQuestionnaireController::UpdateFeatures(const Data& next) {
    data.skipQuestionnaire = next.skipQuestionnaire;
    data.prefillSignup = next.prefillSignup;
}

// ---- Start

void FlowQuestionnaireController::StartQuestionnaire(bool loadHistory) {
    // `EndQuestionnaire` reads the same preference again and then saves nothing.
    if (userPreferences->ignoreQuestionnaireSignup.Get())
        starting = UseShipped(loadHistory);
    else
        starting = Fetch(loadHistory);
}

// A stopped routine no longer gets to the line where it hides the spinner, so that is done here.
void FlowQuestionnaireController::StopQuestionnaire() {
    starting->Stop();
    ending->Stop();
    data.hideSpinner();
}

Routine FlowQuestionnaireController::Fetch(bool loadHistory) {
    // Shown before the wait for the login, which can take up to `longestWaitForLogin` by itself.
    data.showSpinner();
    // The session may still be renewed. Without an end of that, the learner counts as logged out.
    for (float waited = 0; waited < longestWaitForLogin && !userPreferences->refreshToken.Get().empty() &&
                           !loginState->IsLoggedIn();
         waited += 0.1f)
        co_await Seconds(0.1f);
    try {
        auto response = co_await Request();
        data.hideSpinner();
        // One level is enough to check: `RequireFirstPage` has thrown on a null answer by now.
        if (!response) co_return;
        // The order counts: the server's state must be in `history` before `Begin` lets
        // `LoadHistory` read it, and `engine` must be loaded before `events` and `Begin` use it.
        history.Merge((*response)->state);
        engine.Load((*response)->questionnaire);
        events.Loaded(engine);
        Begin(loadHistory);
    } catch (...) {
        // Catches more than a failed request: what loading or showing the first page throws ends
        // here too, with the spinner already hidden once.
        OnFetchFailed(std::current_exception(), loadHistory);
    }
}

/// A questionnaire that can't begin is a failure like any other.
static void RequireFirstPage(const Ref<GetQuestionnaireResponse>& answer) {
    // The null test comes first because the page lookup dereferences the answer.
    if (!answer || !FindPage(*answer->questionnaire, answer->questionnaire->initialQuestion))
        throw Client::ApiException(204, "The questionnaire has no first page");
}

Stream<Ref<GetQuestionnaireResponse>> FlowQuestionnaireController::Request() {
    auto& api = client->Create().QuestionnaireApi();
    // Without a login the call goes out with no Authorization header; the learner's uuid is sent
    // either way.
    if (!loginState->IsLoggedIn()) api.RemoveHeader(TavroClient::Authorization);
    auto call = api.GetQuestionnaireWithHttpInfoAsync({.uuid = events.LearnerUuid().ToString()});
    return requests->Create("getQuestionnaire", call).OnValue(RequireFirstPage);
}

/// Who comes from the start can tap its button again. Who was to go on has nothing else to tap.
void FlowQuestionnaireController::OnFetchFailed(const std::exception_ptr& error, bool loadHistory) {
    data.hideSpinner();
    log.Error("get questionnaire error {exception}", error);
    BoundAction<> tryAgain;
    // Trying again runs the whole start anew, with the wait for a login. In the other case
    // `tryAgain` stays empty.
    if (loadHistory) tryAgain.Set(*this, [this] { StartQuestionnaire(true); });
    failurePopup->ShowFailure(error, "Get Questionnaire", "getQuestionnaire", tryAgain);
}

/// For developers who don't want an account each time.
Routine FlowQuestionnaireController::UseShipped(bool loadHistory) {
    // By the next frame `StartQuestionnaire` has returned, so the first page is not shown in the
    // middle of that call.
    co_await NextFrame();
    engine.Load(JsonSerde::FromJson<Questionnaire>(assets->Read(shippedQuestionnaire).value()));
    Begin(loadHistory);
}

// Both ways to start end here, and `engine` must be loaded by then.
void FlowQuestionnaireController::Begin(bool loadHistory) {
    // A new run may report its end once more, see `EndQuestionnaire`.
    toldThatDone = false;
    tavroAnalytics->TrackQuestionnaireStarted();
    signupState->questionnaireVersion = engine.GetQuestionnaire().id;
    if (loadHistory)
        LoadHistory();
    else
        engine.SetInitialQuestion();
    ShowCurrentQuestion(data.moveToScreen);
}

void FlowQuestionnaireController::LoadHistory() {
    auto stored = history.Load();
    // Nothing stored is no failure: it becomes a fresh start, so `engine` has a current question
    // on both ways.
    if (!stored) return engine.SetInitialQuestion();
    // If the stored user doesn't come out as a `User`, the signup fields stay as they are.
    if (auto user = stored->user.As<User>()) {
        signupState->SetSignupEmail(user->email);
        signupState->SetSignupName(user->firstName);
    }
    engine.SetHistory(*stored);
}

// ---- Pages

void FlowQuestionnaireController::ShowCurrentQuestion(const std::function<void(Screen&)>& moveTo) {
    // The question comes from `engine` alone; `moveTo` just settles which way the page slides.
    auto question = engine.GetCurrentQuestion();
    data.header->ShowWholeHeader(true);
    if (!question->type) log.Warning("Question type null");
    // `engine` hears of the page first, so that the stored state and the event are taken with this
    // page counted as shown.
    engine.QuestionShowed(question->id);
    history.Store(*engine.QuestionnaireState());
    events.QuestionShown(engine);

    // The screen is filled before `moveTo`, so it comes into view with its content.
    auto& screen = TakeScreen();
    screen.SetData(DataFor(question));
    data.header->Buttons().ShowBack(true);
    data.header->Progress().Show(true);
    data.header->Progress().AnimateProgressTo(engine.Progress());
    moveTo(screen);
}

// The page on view must keep its content while it slides out, so the other one is filled. First
// call: both empty, A is built into slot 0. Second: the swap puts A into slot 1 and B is built
// into slot 0. Third: the swap brings A back to slot 0 and it is used again.
ScreenQuestionV2& FlowQuestionnaireController::TakeScreen() {
    std::swap(screens[0], screens[1]);
    if (!screens[0]) {
        screens[0] = Build(data.sceneContainer->node).Add<ScreenQuestionV2>();
        data.sceneContainer->Reorganize();
    }
    return *screens[0];
}

// The callbacks hold `this`, so the controller must outlive its pages. `setUser` writes straight
// into the engine's state, which makes the user part of the next store and the next save.
ScreenQuestionV2::Data
FlowQuestionnaireController::DataFor(const QuestionnaireController::Question& question) {
    return {
        .question = question,
        .questionnaireState = engine.QuestionnaireState(),
        .replaceTags = [this](const Text& text) { return texts.ReplaceTags(text, engine); },
        .checkRequirements = [this](auto& requirement) { return engine.CheckRequirements(requirement); },
        .initialLevel = engine.GetInitialUserLevel(),
        .getCurrentMonth = [this] { return texts.CurrentMonth(); },
        .getMonthLater = [this](int months) { return texts.LastMonth(months); },
        .prefillSignup = data.prefillSignup,
        .header = data.header,
        .overlay = data.overlay,
        .onOptionSelected = [this](int option) { OnOptionSelected(option); },
        .onOptionStudyScheduleSelected = [this](int plan, int next) { OnStudyScheduleSelected(plan, next); },
        .onSaveDaySelection = [this](const std::vector<int>& days) { SetDaySelection(days); },
        .setUser = [this](const Ref<User>& user) { engine.QuestionnaireState()->user = user; },
        .createAccountExists = [this](Node& sheets) { CreateAccountExistsFlow(sheets); },
        .endQuestionnaire = [this] { EndQuestionnaire(); }};
}

void FlowQuestionnaireController::SetDaySelection(const std::vector<int>& days) {
    engine.SetDaySelection(days);
    // Choosing days brings no new page, so without this they would reach `history` only with the
    // next page shown.
    history.Store(*engine.QuestionnaireState());
}

void FlowQuestionnaireController::CreateAccountExistsFlow(Node& sheets) {
    auto& popover = Build(sheets).Add<PopoverAccountExists>();
    auto& flow = popover.node.Add<ForgotPasswordFlow>();
    flow.SetData(
        {.popover = popover, .flowParent = sheets, .overlay = sheets, .hideSpinner = data.hideSpinner});
    // Takes the place of any flow set earlier, so an existing account opens the popover made last.
    // The lambda holds `flow` by reference, which is why the action is bound to `flow` and not to
    // this controller.
    signupHandler->accountExistsFlow = {
        flow, [&flow](const std::string& email) { flow.StartForgotPasswordFlow(email); }};
}

void FlowQuestionnaireController::MoveBackInQuestionnaire() {
    // Must come first, as `ShowCurrentQuestion` shows whatever `engine` holds as current.
    engine.Back();
    ShowCurrentQuestion(data.moveBackToScreen);
}

bool FlowQuestionnaireController::IsFirstInQuestionnaire() const {
    // The load test stands first so that `engine` isn't asked about pages it doesn't have yet.
    return !engine.IsLoaded() || engine.IsFirstInQuestionnaire();
}

/// The page stays below the spinner until the learner's own scene comes.
void FlowQuestionnaireController::ClearSignupInfo() {
    userPreferences->questionnaireCompleted.Set(true);
    skipQuestionnaireHook->Withdraw();
}

// ---- Answers

void FlowQuestionnaireController::OnOptionSelected(int optionId) {
    // Kept from before the answer: `AnswerQuestion` moves `engine` on, while the event and the
    // direction of the slide need the question that was answered.
    auto question = engine.GetCurrentQuestion();
    if (!LeadsOn([&] { engine.AnswerQuestion(question->id, optionId); })) return;
    events.Answered(engine, *question, *engine.GetOption(question->id, optionId));
    // An option can end the questionnaire. Its answer has been reported by now, and no further
    // page is shown.
    if (engine.ShouldCloseQuestionnaire()) return data.closeQuestionnaire();
    NextQuestion(question->id);
}

void FlowQuestionnaireController::OnStudyScheduleSelected(int scheduleId, int followUpId) {
    int question = engine.GetCurrentQuestion()->id;
    if (!LeadsOn([&] { engine.AnswerQuestion(question, scheduleId, followUpId); })) return;
    events.StudyScheduleSelected(*engine.QuestionnaireState()->studySchedule);
    NextQuestion(question);
}

/// An answer that leads nowhere is the questionnaire's fault: the learner stays and can give another.
bool FlowQuestionnaireController::LeadsOn(const std::function<void()>& answer) {
    // The answer comes in as a function so that both kinds of answer share this catch. False tells
    // the caller to stop before it reports anything or turns the page.
    try {
        answer();
        return true;
    } catch (...) {
        auto problem = std::current_exception();
        log.Error("An answer leads nowhere: {problem}", problem);
        failurePopup->ShowError(problem, "Questionnaire", "getQuestionnaire");
        return false;
    }
}

/// Pages are numbered along the way, so an answer may also lead back.
void FlowQuestionnaireController::NextQuestion(int answered) {
    auto question = engine.GetCurrentQuestion();
    // After question 7, question 4 slides in backwards since 4 < 7, and question 12 slides in
    // forwards.
    ShowCurrentQuestion(question->id < answered ? data.moveBackToScreen : data.moveToScreen);
    // Looks at the page just entered, not at the one answered.
    if (!HasInterceptor(question->onEnterInterceptors, "saveQuestionnaire")) return;
    auto& state = *engine.QuestionnaireState();
    state.finished = true;
    state.finishedTimestamp = Iso8601(Engine::DateTime::Of(clock->Utc()));
    // Does nothing while there is no login; the answers then go out when the signup handler
    // reports a completed signup.
    SaveQuestionnaireAfterSignup();
}

// ---- Saving

Stream<Any> FlowQuestionnaireController::Save() {
    // Waits for nothing itself: the caller either subscribes and carries on or awaits the result.
    auto request = Make(QuestionnaireStateRequest{.state = engine.QuestionnaireState(),
                                                  .userLevel = engine.GetTargetUserLevel()});
    return requests->Create("saveQuestionnaire",
                            client->Create().QuestionnaireApi().QuestionnaireStateWithHttpInfoAsync(request));
}

/// The learner isn't held up. Only developers get this far without an account.
void FlowQuestionnaireController::SaveQuestionnaireAfterSignup() {
    if (!engine.IsLoaded() || !loginState->IsLoggedIn()) return;
    // A failure is just logged, since `SaveAndLeave` sends the whole state again at the end.
    Save().Subscribe(
        life, [](auto&) { log.Debug("Saved questionnaire after signup"); },
        [](auto error) { log.Error("SaveQuestionnaireAfterSignup error {exception}", error); });
}

void FlowQuestionnaireController::EndQuestionnaire() {
    // Further taps while the last save runs are ignored.
    if (ending->Running()) return;
    // `exchange` returns the old value: false on the first attempt, which is tracked, and true on
    // another attempt after a failed save, which is not.
    if (!std::exchange(toldThatDone, true)) tavroAnalytics->TrackQuestionnaireDone();
    if (userPreferences->ignoreQuestionnaireSignup.Get()) return TellThatNothingIsSaved();
    ending = SaveAndLeave();
}

Routine FlowQuestionnaireController::SaveAndLeave() {
    data.showSpinner();
    engine.QuestionnaireState()->finished = true;
    co_await Seconds(beforeLastSave);
    try {
        co_await Save();
        // Runs after the server has accepted the answers and before the dashboard opens, so the
        // login record is up to date by then.
        MarkAccountAsDone();
        data.skipToDashboard();
    } catch (...) {
        auto error = std::current_exception();
        // The learner is back on the last page and can end the questionnaire again, as `ending`
        // has run out.
        data.hideSpinner();
        log.Error("The questionnaire wasn't saved: {problem}", error);
        failurePopup->ShowFailure(error, "Save Questionnaire", "saveQuestionnaire");
    }
}

/// Only the next login would tell.
void FlowQuestionnaireController::MarkAccountAsDone() {
    loginState->Change([this](LoginResponse& login, User& user) {
        // Missing records start from defaults and existing ones are copied, so their other fields
        // are kept. The changes go into new records, and the old ones stay as they were.
        UserFeatures features = login.features ? *login.features : UserFeatures();
        UserFeaturesQuestionnaire entry =
            features.questionnaire ? *features.questionnaire : UserFeaturesQuestionnaire();
        entry.completed = true;
        features.questionnaire = Make(entry);
        login.features = Make(features);
        auto& answers = *engine.QuestionnaireState();
        if (auto& plan = answers.studySchedule)
            user.exerciseSchedule =
                Make(UserExerciseSchedule{.minutesPerPracticeDay = plan->minutesPerSession,
                                          .practiceDaysPerWeek = plan->practiseDaysPerWeek});
        // The schedule is already set here; having no days spares just the reminders.
        if (answers.days.empty()) return;
        UserReminders reminders = user.reminders ? *user.reminders : UserReminders();
        reminders.days = answers.days;
        user.reminders = Make(reminders);
    });
}

void FlowQuestionnaireController::TellThatNothingIsSaved() {
    auto& popup = popups->Create(*data.overlay);
    // Both ways out of the popup lead back to the start and not to the dashboard, since nothing
    // was saved.
    auto leave = [this, &popup] {
        popup.Hide();
        data.closeQuestionnaire();
    };
    popup.SetData({.titleText = localizationContext->GetString("Do not complete signup"),
                   .contentText = localizationContext->GetString("Debug feature used not completing signup"),
                   .buttonText = localizationContext->GetString("Understood"),
                   .onOk = leave,
                   .onClose = leave});
    popup.Show();
}

} // namespace Tavro::UI
