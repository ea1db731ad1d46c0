#pragma once

#include "model/service/Questionnaire.h"
#include "onboarding/questionnaire/QuestionnaireTexts.h"
#include "session/LearnerEvents.h"

namespace Tavro {

class ConfigState;
class LoginState;
class QuestionnaireController;

/// Tells the backend what a new learner sees and answers, also before there is an account.
class QuestionnaireEvents {
public:
    void Loaded(const QuestionnaireController& questionnaire);
    void QuestionShown(const QuestionnaireController& questionnaire);
    /// With the page's texts as the learner read them.
    void Answered(const QuestionnaireController& questionnaire, const Model::QuestionnaireQuestion& question,
                  const Model::QuestionnaireOption& option);
    void StudyScheduleSelected(const Model::QuestionnaireStudySchedule& plan);

    /// Of the account or, before there is one, of this device.
    Uuid LearnerUuid() const;

private:
    std::string TextOf(const QuestionnaireController& questionnaire,
                       const Model::QuestionnaireQuestion& question,
                       Model::QuestionnaireContentsType type) const;

    LearnerEvents events;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<ConfigState> configState;
    QuestionnaireTexts texts;
};

} // namespace Tavro
