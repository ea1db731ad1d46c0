/*
 * Declares a controller that fetches a questionnaire, shows its pages in turn and saves the
 * answers. The scene hands over its callbacks with `SetData`, then starts, and afterwards calls in
 * just to go back, to change switches or to end it all on a login. In between, the pages drive it
 * through the callbacks they get from `DataFor`. `engine` is the state that these steps share: it
 * knows the current question and the answers so far.
 */
#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "engine/device/Files.h"
#include "onboarding/questionnaire/FlowQuestionnaireController.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "onboarding/questionnaire/QuestionnaireEvents.h"
#include "onboarding/questionnaire/QuestionnaireHistory.h"
#include "onboarding/questionnaire/QuestionnaireTexts.h"
#include "onboarding/questionnaire/ScreenQuestionV2.h"

namespace Tavro::UI {

// Declared ahead, since the class refers to them just as arguments of `Inject`; the implementation
// file includes their headers.
class FailurePopup;
class SignupHandler;

/// Fetches the questionnaire, shows one page after the other and keeps what was answered.
class FlowQuestionnaireControllerNewImpl : public Component, public FlowQuestionnaireController {
public:
    FlowQuestionnaireControllerNewImpl();
    ~FlowQuestionnaireControllerNewImpl() override;

    void SetData(Data next) override;
    void StartQuestionnaire(bool loadHistory) override;
    void ClearSignupInfo() override;
    void UpdateFeatures(const Data& next) override;
    void MoveBackInQuestionnaire() override;
    bool IsFirstInQuestionnaire() const override;

private:
    static constexpr Logger log = LogFactory::Create<FlowQuestionnaireControllerNewImpl>();

    // ---- Start
    Routine Fetch(bool loadHistory);
    Stream<Model::Ref<Model::GetQuestionnaireResponse>> Request();
    void OnFetchFailed(const std::exception_ptr& error);
    void Begin(const Model::Ref<Model::Questionnaire>& questionnaire, bool loadHistory);
    void LoadHistory();

    // ---- Pages
    void ShowCurrentQuestion();
    ScreenQuestionV2::Data DataFor(const QuestionnaireController::Question& question);
    // Gives a page other than the active one, and builds one if there is none.
    ScreenQuestionV2& FreeScreen();
    void OnOptionSelected(int optionId);
    void OnStudyScheduleSelected(int scheduleId, int followUpId);
    void NextQuestion();
    // Const, as it reads the answers in `engine` to choose a text and changes nothing.
    std::string TextOf(const Model::QuestionnaireQuestion& question,
                       Model::QuestionnaireContentsType type) const;
    void CreateAccountExistsFlow(Screen& screen);

    // ---- Saving
    Model::Ref<Model::QuestionnaireStateRequest> State() const;
    void SaveQuestionnaireAfterSignup();
    void EndQuestionnaire();
    // Runs when the last save has succeeded.
    void OnSaved();

    Inject<TavroAnalytics> tavroAnalytics;
    Inject<UserPreferences> userPreferences;
    Inject<ObservableRequestFactory> requests;
    Inject<TavroClient> client;
    Inject<LoginState> loginState;
    Inject<SignupState> signupState;
    Inject<SignupHandler> signupHandler;
    Inject<LocalizationContext> localizationContext;
    Inject<FailurePopup> failurePopup;
    Inject<Clock> clock;
    QuestionnaireEvents events;
    QuestionnaireHistory history;
    QuestionnaireTexts texts;

    // Empty until `SetData`; its functions can't be called before that.
    Data data;
    QuestionnaireController engine;
    std::vector<Handle<ScreenQuestionV2>> screens; ///< two take turns
    RoutineSlot fetching;
    // The last save. While it is active, `EndQuestionnaire` returns at once.
    Subscription saving;
};

} // namespace Tavro::UI
