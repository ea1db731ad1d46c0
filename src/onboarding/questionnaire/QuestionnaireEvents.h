#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "model/service/BackendEvents.h"
#include "model/service/Questionnaire.h"
#include "onboarding/questionnaire/QuestionnaireTexts.h"

namespace Tavro {

class ConfigState;
class LoginState;
class QuestionnaireController;
class TavroEventAnalytics;

/// Tells the backend what a new learner sees and answers, also before there is an account.
class QuestionnaireEvents {
public:
    QuestionnaireEvents();
    ~QuestionnaireEvents();

    void Loaded(const QuestionnaireController& questionnaire);
    void QuestionShown(const QuestionnaireController& questionnaire);
    /// With the page's texts as the learner read them.
    void Answered(const QuestionnaireController& questionnaire, const Model::QuestionnaireQuestion& question,
                  const Model::QuestionnaireOption& option);
    void StudyScheduleSelected(const Model::QuestionnaireStudySchedule& plan);

    /// Of the account or, before there is one, of this device.
    Uuid LearnerUuid() const;

private:
    static constexpr Logger log = LogFactory::Create<QuestionnaireEvents>();
    std::string TextOf(const QuestionnaireController& questionnaire,
                       const Model::QuestionnaireQuestion& question,
                       Model::QuestionnaireContentsType type) const;
    void Send(Model::SendEventRequest event);

    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<TavroEventAnalytics> queue;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<ConfigState> configState;
    QuestionnaireTexts texts;
};

} // namespace Tavro
