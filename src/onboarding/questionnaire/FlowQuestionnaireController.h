#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "engine/device/Files.h"
#include "engine/scene/Factory.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "onboarding/questionnaire/QuestionnaireEvents.h"
#include "onboarding/questionnaire/QuestionnaireHistory.h"
#include "onboarding/questionnaire/QuestionnaireTexts.h"
#include "onboarding/questionnaire/ScreenQuestionV2.h"

#include <array>

namespace Tavro {
class SkipQuestionnaireHook;
}

namespace Tavro::UI {

class FailurePopup;
class PopupGeneric;
class SceneContainer;
class SignupHandler;

/// Leads a new learner through the questionnaire, inside the signup scene: fetches it, shows one page after
/// the other and keeps what was answered.
class FlowQuestionnaireController : public Component {
public:
    /// What the scene lends.
    struct Data {
        Handle<Header> header;
        Handle<Node> overlay;
        Handle<SceneContainer> sceneContainer;
        std::function<void(Screen&)> moveToScreen;
        std::function<void(Screen&)> moveBackToScreen;
        std::function<void()> closeQuestionnaire; ///< back to the start, and logged out
        std::function<void()> skipToDashboard;    ///< the questionnaire is done
        std::function<void()> showSpinner;
        std::function<void()> hideSpinner;
        bool skipQuestionnaire = false;
        bool prefillSignup = false;
    };

    void SetData(Data next);
    /// With its history, it goes on where the learner left it.
    void StartQuestionnaire(bool loadHistory);
    /// The learner left it: what is still on its way comes to nothing.
    void StopQuestionnaire();
    /// The learner turned out to have an account: no more questions.
    void ClearSignupInfo();
    /// The switches in `next` are new.
    void UpdateFeatures(const Data& next);
    void MoveBackInQuestionnaire();
    /// Also before it has started.
    bool IsFirstInQuestionnaire() const;

private:
    static constexpr Logger log = LogFactory::Create<FlowQuestionnaireController>();

    // ---- Start
    Routine Fetch(bool loadHistory);
    Stream<Model::Ref<Model::GetQuestionnaireResponse>> Request();
    void OnFetchFailed(const std::exception_ptr& error, bool loadHistory);
    Routine UseShipped(bool loadHistory);
    void Begin(bool loadHistory);
    void LoadHistory();

    // ---- Pages
    void ShowCurrentQuestion(const std::function<void(Screen&)>& moveTo);
    ScreenQuestionV2& TakeScreen();
    ScreenQuestionV2::Data DataFor(const QuestionnaireController::Question& question);
    void SetDaySelection(const std::vector<int>& days);
    void CreateAccountExistsFlow(Node& sheets);

    // ---- Answers
    void OnOptionSelected(int optionId);
    void OnStudyScheduleSelected(int scheduleId, int followUpId);
    bool LeadsOn(const std::function<void()>& answer);
    void NextQuestion(int answered);

    // ---- Saving
    Stream<Model::Any> Save();
    void SaveQuestionnaireAfterSignup();
    void EndQuestionnaire();
    Routine SaveAndLeave();
    void MarkAccountAsDone();
    void TellThatNothingIsSaved();

    Inject<TavroAnalytics> tavroAnalytics;
    Inject<UserPreferences> userPreferences;
    Inject<ObservableRequestFactory> requests;
    Inject<TavroClient> client;
    Inject<LoginState> loginState;
    Inject<SignupState> signupState;
    Inject<SignupHandler> signupHandler;
    Inject<SkipQuestionnaireHook> skipQuestionnaireHook;
    Inject<LocalizationContext> localizationContext;
    Inject<FailurePopup> failurePopup;
    Inject<Factory<PopupGeneric>> popups;
    Inject<Assets> assets;
    Inject<Clock> clock;
    QuestionnaireEvents events;
    QuestionnaireHistory history;
    QuestionnaireTexts texts;

    Data data;
    QuestionnaireController engine;
    std::array<Handle<ScreenQuestionV2>, 2> screens; ///< they take turns; the first is the one on view
    RoutineSlot starting;
    RoutineSlot ending;
    bool toldThatDone = false; ///< the last save may need several attempts
};

} // namespace Tavro::UI
