/*
 * Takes a learner from the fetched questionnaire to the dashboard: `Fetch` waits for a login and
 * the answer, `Begin` loads `engine` and shows the first page, and each answer moves `engine` to
 * the question shown next. Pages are filled afresh from `engine` and reused, with the sliding
 * container telling which one is on view. The state goes to `history` after each page shown and to
 * the server at marked pages, after signup and at the end. The scene has to call `SetData` before
 * a start, because its callbacks and handles are used without a check.
 */
#include "onboarding/questionnaire/FlowQuestionnaireControllerNewImpl.h"

#include "core/localisation/LocalizationContext.h"
#include "core/util/Errors.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "onboarding/account/ForgotPasswordFlow.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/questionnaire/QuestionnaireDates.h"
#include "session/state/LoginState.h"
#include "ui/overlays/FailurePopup.h"
#include "ui/screens/SceneContainer.h"
#include "ui/widgets/Header.h"

namespace Tavro::UI {

using namespace Model;

// Seconds. The loop in `Fetch` adds 0.1 for each look at the login, which makes about 300 looks.
static constexpr float longestWaitForLogin = 30;
static constexpr float beforeLastSave = 0.3f;

// Constructor and destructor stand here because the types that the header merely declares ahead
// are complete in this file, should the injected members need that.
FlowQuestionnaireControllerNewImpl::FlowQuestionnaireControllerNewImpl() = default;
FlowQuestionnaireControllerNewImpl::~FlowQuestionnaireControllerNewImpl() = default;

void FlowQuestionnaireControllerNewImpl::SetData(Data next) {
    data = std::move(next);
    // Must follow the assignment above, since the overlay is read from `data`. From here on a
    // login leads to `ClearSignupInfo` and a completed signup to a save.
    signupHandler->SetData({.overlay = data.overlay,
                            .onLoggedIn = {*this, [this] { ClearSignupInfo(); }},
                            .signupCompleted = {*this, [this] { SaveQuestionnaireAfterSignup(); }}});
}

// Takes the switches and nothing else, so the handles and callbacks given to `SetData` remain. The
// page on view keeps the `prefillSignup` it was given.
void FlowQuestionnaireControllerNewImpl::UpdateFeatures(const Data& next) {
    data.skipQuestionnaire = next.skipQuestionnaire;
    data.prefillSignup = next.prefillSignup;
}

void FlowQuestionnaireControllerNewImpl::ClearSignupInfo() {
    userPreferences->questionnaireCompleted.Set(true);
    // The pages go at once. A handle may be empty by now, hence the test.
    for (auto& screen : screens)
        if (screen) screen->node.Destroy();
    // Without this, `FreeScreen` would go on looking through handles of destroyed pages. Emptied,
    // it builds new ones.
    screens.clear();
}

// ---- Start

void FlowQuestionnaireControllerNewImpl::StartQuestionnaire(bool loadHistory) {
    fetching = Fetch(loadHistory);
}

Routine FlowQuestionnaireControllerNewImpl::Fetch(bool loadHistory) {
    // Covers the wait for the login as well as the request.
    data.showSpinner();
    // The session may still be renewed. Without an end of that, the learner counts as logged out.
    for (float waited = 0; waited < longestWaitForLogin && !userPreferences->refreshToken.Get().empty() &&
                           !loginState->IsLoggedIn();
         waited += 0.1f)
        co_await Seconds(0.1f);
    try {
        auto response = co_await Request();
        data.hideSpinner();
        // Either level can be empty: no response, or a response with nothing in it. Both end the
        // start quietly, with the spinner already hidden.
        if (!response || !*response) co_return;
        // Has to come before `Begin`, where `LoadHistory` reads what was merged.
        history.Merge((*response)->state);
        Begin((*response)->questionnaire, loadHistory);
    } catch (...) {
        // Errors from `Begin` arrive here too, not just those of the request.
        OnFetchFailed(std::current_exception());
    }
}

Stream<Ref<GetQuestionnaireResponse>> FlowQuestionnaireControllerNewImpl::Request() {
    auto& api = client->Create().QuestionnaireApi();
    // Without a login the header is taken off the same `api` that makes the call below; the uuid
    // goes along in both cases.
    if (!loginState->IsLoggedIn()) api.RemoveHeader("Authorization");
    return requests->Create("getQuestionnaire",
                            api.GetQuestionnaireWithHttpInfoAsync({.uuid = events.LearnerUuid().ToString()}));
}

void FlowQuestionnaireControllerNewImpl::OnFetchFailed(const std::exception_ptr& error) {
    data.hideSpinner();
    log.Error("get questionnaire error {exception}", error);
    // Settles just the label the popup is given. Log and request name are the same either way.
    bool refused = WasAnswered(error);
    failurePopup->ShowFailure(
        error, refused ? "Get Questionnaire - GenericError" : "Get Questionnaire - NetworkError",
        "getQuestionnaire");
}

void FlowQuestionnaireControllerNewImpl::Begin(const Ref<Questionnaire>& questionnaire, bool loadHistory) {
    tavroAnalytics->TrackQuestionnaireStarted();
    // `engine` needs the questionnaire before a history or an initial question can be set on it.
    engine.Load(questionnaire);
    signupState->questionnaireVersion = questionnaire->id;
    events.Loaded(questionnaire->id);
    if (loadHistory)
        LoadHistory();
    else
        engine.SetInitialQuestion();
    ShowCurrentQuestion();
    // Asked after `ShowCurrentQuestion`, which hands the page to the scene. There may be no active
    // screen, hence the test below.
    auto shown = data.slidingScreenContainer->ActiveScreen();
    if (loadHistory && shown) shown->OnAnimatedIn(); // it came without a slide
}

void FlowQuestionnaireControllerNewImpl::LoadHistory() {
    auto stored = history.Load();
    // With nothing stored, going on turns into a fresh start, so `Begin` has a question to show.
    if (!stored) return engine.SetInitialQuestion();
    if (stored->user) {
        auto user = stored->user.As<User>();
        // `Begin` shows the page after this, so a signup page finds email and name already set.
        signupState->SetSignupEmail(user->email);
        signupState->SetSignupName(user->firstName);
    }
    engine.SetHistory(*stored);
}

// ---- Pages

void FlowQuestionnaireControllerNewImpl::ShowCurrentQuestion() {
    auto question = engine.GetCurrentQuestion();
    data.header->ShowWholeHeader(true);
    // Without a question the page on view stays, and nothing is stored or reported.
    if (!question) {
        log.Warning("Question is null");
        return;
    }
    if (!question->type) log.Warning("Question type null");
    engine.QuestionShowed(question->id);
    // Taken before the move below: after it another page may be the active one, and the choice
    // would be wrong.
    auto& screen = FreeScreen();
    screen.SetData(DataFor(question));
    data.header->Buttons().ShowBack(true);
    data.header->Progress().Show(true);
    data.header->Progress().AnimateProgressTo(engine.Progress());
    data.moveToScreen(screen);
    // Stored with each page, also on the way back, so that a start with history finds the latest
    // state.
    history.Store(*engine.QuestionnaireState());
    events.QuestionShown(engine.GetQuestionnaire().id, question->id);
}

ScreenQuestionV2& FlowQuestionnaireControllerNewImpl::FreeScreen() {
    // The active page must not be refilled while the learner still sees it. With no pages yet, A
    // is built. While A is active, no other is found and B is built. While B is active, A is
    // returned, so two pages are enough as long as one of them is the active one.
    auto active = data.slidingScreenContainer->ActiveScreen();
    for (auto& screen : screens)
        if (screen && !(Handle<Screen>(screen) == active)) return *screen;
    auto& made = Build(data.sceneContainer->node).Add<ScreenQuestionV2>();
    data.sceneContainer->Reorganize();
    // The list holds handles and not the screens themselves, so `made` stays valid when the vector
    // grows.
    screens.emplace_back(made);
    return made;
}

// The lambdas hold `this`, so the controller must outlive its pages. Day selection and user go
// into the engine's state and reach `history` with the next page shown.
ScreenQuestionV2::Data
FlowQuestionnaireControllerNewImpl::DataFor(const QuestionnaireController::Question& question) {
    return {
        .question = question,
        .questionnaireState = engine.QuestionnaireState(),
        .replaceTags = [this](const Text& text) { return texts.ReplaceTags(text, engine); },
        .checkRequirements = [this](auto& requirement) { return engine.CheckRequirements(requirement); },
        .initialLevel = engine.GetInitialUserLevel(),
        .getCurrentMonth = [this] { return texts.GetCurrentDateText(true); },
        .getMonthLater = [this](int months) { return texts.GetMonthsLaterText(months, true); },
        .prefillSignup = data.prefillSignup,
        .header = data.header,
        .onOptionSelected = [this](int option) { OnOptionSelected(option); },
        .onOptionStudyScheduleSelected = [this](int plan, int next) { OnStudyScheduleSelected(plan, next); },
        .onSaveDaySelection = [this](std::vector<int> days) { engine.SetDaySelection(days); },
        .setUser = [this](const Ref<User>& user) { engine.QuestionnaireState()->user = user; },
        .createAccountExists = [this](Screen& screen) { CreateAccountExistsFlow(screen); },
        .endQuestionnaire = [this] { EndQuestionnaire(); }};
}

void FlowQuestionnaireControllerNewImpl::OnOptionSelected(int optionId) {
    // Held from before the answer, because `engine` moves on with it and the event is about the
    // question answered.
    auto question = engine.GetCurrentQuestion();
    try {
        // Looked up before answering: if this throws, `engine` hasn't taken the answer yet.
        auto option = engine.GetOption(question->id, optionId);
        engine.AnswerQuestion(question->id, optionId);
        events.Answered(engine.GetQuestionnaire().id, *question,
                        TextOf(*question, QuestionnaireContentsType::Title),
                        TextOf(*question, QuestionnaireContentsType::Description), *option);
    } catch (...) {
        log.Error("An answer leads nowhere: {problem}", std::current_exception());
        // Returns before the page is turned, so the learner stays on the question and can choose
        // again.
        return failurePopup->ShowFailure(std::current_exception(), "Questionnaire", "getQuestionnaire");
    }
    if (engine.ShouldCloseQuestionnaire()) return data.closeQuestionnaire();
    NextQuestion();
}

void FlowQuestionnaireControllerNewImpl::OnStudyScheduleSelected(int scheduleId, int followUpId) {
    engine.AnswerQuestion(engine.GetCurrentQuestion()->id, scheduleId, followUpId);
    // The chosen plan is read from the state, so the answer has to be in first.
    events.StudyScheduleSelected(*engine.QuestionnaireState()->studySchedule);
    NextQuestion();
}

void FlowQuestionnaireControllerNewImpl::NextQuestion() {
    // Shown first, then examined: the interceptor that counts is that of the page just entered.
    ShowCurrentQuestion();
    auto question = engine.GetCurrentQuestion();
    if (!question || !HasInterceptor(question->onEnterInterceptors, "saveQuestionnaire")) return;
    auto& state = *engine.QuestionnaireState();
    // Both marks are set before the save, so that the request carries them.
    state.finished = true;
    state.finishedTimestamp = Iso8601(Engine::DateTime::Of(clock->Utc()));
    SaveQuestionnaireAfterSignup();
}

/// For analysts: as the learner read it.
std::string FlowQuestionnaireControllerNewImpl::TextOf(const QuestionnaireQuestion& question,
                                                       QuestionnaireContentsType type) const {
    Text text;
    // There is no break, so the last match wins: of two titles whose requirements are both met,
    // the second is taken. Entries that are null or whose requirements fail are passed over.
    for (auto& content : question.contents)
        if (content && content->type == type && engine.CheckRequirements(content->requirements))
            text = content->text;
    // Just a title has this fallback, the text of the first slide. A description that isn't found
    // stays empty.
    if (type == QuestionnaireContentsType::Title && text.OrEmpty().empty()) {
        auto slides = FindContent(question, QuestionnaireContentsType::Slideshow);
        if (slides && !slides->slideshowOptions->items.empty())
            text = slides->slideshowOptions->items[0]->text;
    }
    return texts.ReplaceTags(text, engine);
}

void FlowQuestionnaireControllerNewImpl::MoveBackInQuestionnaire() {
    // Changes the current question, which the next line then shows.
    engine.Back();
    ShowCurrentQuestion();
}

bool FlowQuestionnaireControllerNewImpl::IsFirstInQuestionnaire() const {
    // Before a load the first test already answers, and `engine` isn't asked.
    return !engine.IsLoaded() || engine.IsFirstInQuestionnaire();
}

void FlowQuestionnaireControllerNewImpl::CreateAccountExistsFlow(Screen& screen) {
    Node& front = *screen.ForegroundFromBottom();
    auto& popover = Build(front).Add<PopoverAccountExists>();
    auto& flow = popover.node.Add<ForgotPasswordFlow>();
    flow.SetData(
        {.popover = popover, .flowParent = front, .overlay = front, .hideSpinner = data.hideSpinner});
    // Replaces the flow set before, so the handler uses the popover made last. As the lambda
    // refers to `flow`, the action is bound to it.
    signupHandler->accountExistsFlow = {
        flow, [&flow](const std::string& email) { flow.StartForgotPasswordFlow(email); }};
}

// ---- Saving

Ref<QuestionnaireStateRequest> FlowQuestionnaireControllerNewImpl::State() const {
    // Made anew for each save from what `engine` holds at that moment, so callers set `finished`
    // before they ask for it.
    return Make(QuestionnaireStateRequest{.state = engine.QuestionnaireState(),
                                          .userLevel = engine.GetTargetUserLevel()});
}

/// The learner isn't held up.
void FlowQuestionnaireControllerNewImpl::SaveQuestionnaireAfterSignup() {
    // A signup can complete with no questionnaire loaded, and then there are no answers to send.
    if (!engine.IsLoaded()) return;
    requests
        ->Create("saveQuestionnaire",
                 client->Create().QuestionnaireApi().QuestionnaireStateWithHttpInfoAsync(State()))
        .Subscribe(
            life, [](auto&) { log.Debug("Saved questionnaire after signup"); },
            [](auto error) { log.Error("SaveQuestionnaireAfterSignup error {exception}", error); });
}

void FlowQuestionnaireControllerNewImpl::EndQuestionnaire() {
    // Another tap while the last save is on its way neither sends nor tracks anything.
    if (saving.Active()) return;
    tavroAnalytics->TrackQuestionnaireDone();
    engine.QuestionnaireState()->finished = true;
    data.showSpinner();
    auto call = client->Create().QuestionnaireApi().QuestionnaireStateWithHttpInfoAsync(State());
    saving = requests->Create("saveQuestionnaire", std::move(call))
                 .Subscribe(
                     life, [this](auto&) { OnSaved(); },
                     [this](const std::exception_ptr& error) {
                         // The learner stays on the page, which is visible again once the spinner
                         // is gone.
                         data.hideSpinner();
                         log.Error("The questionnaire wasn't saved: {problem}", error);
                         failurePopup->ShowFailure(error, "Save Questionnaire", "saveQuestionnaire");
                     });
}

void FlowQuestionnaireControllerNewImpl::OnSaved() {
    // A new record: whoever holds the old one keeps it as it is.
    if (auto login = loginState->Response().Get(); login && login->features) {
        // The copy keeps the other features, while the questionnaire's own entry is replaced by a
        // new one. Without a login or features there is nothing to mark, and the learner still
        // goes on.
        UserFeatures features = *login->features;
        features.questionnaire = Make(UserFeaturesQuestionnaire{.completed = true});
        LoginResponse changed = *login;
        changed.features = Make(features);
        loginState->SetResponse(Make(changed));
    }
    // Comes after the login record is changed, so the dashboard opens with the questionnaire
    // marked as completed.
    data.skipToDashboard();
}

} // namespace Tavro::UI
