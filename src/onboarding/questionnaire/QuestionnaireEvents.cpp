#include "onboarding/questionnaire/QuestionnaireEvents.h"

#include "core/services/TavroEventAnalytics.h"
#include "core/util/Enumeration.h"
#include "model/service/User.h"
#include "session/state/ConfigState.h"
#include "session/state/LoginState.h"

namespace Tavro {

using namespace Model;
using Kind = SendEventRequestEventType;

QuestionnaireEvents::QuestionnaireEvents() = default;
QuestionnaireEvents::~QuestionnaireEvents() = default;

Uuid QuestionnaireEvents::LearnerUuid() const {
    auto& user = loginState->User().Get();
    return user ? user->uuid : configState->ConfigUuid();
}

void QuestionnaireEvents::Loaded(const Text& version) {
    Send({.eventType = Kind::GetQuestionnaire,
          .getQuestionnaire = Make(
              SendEventRequestGetQuestionnaire{.questionnaireVersion = version, .uuid = LearnerUuid()})});
}

void QuestionnaireEvents::QuestionShown(const Text& version, int questionId) {
    Send({.eventType = Kind::QuestionnaireQuestionShown,
          .questionnaireQuestionShown = Make(SendEventRequestQuestionnaireQuestionShown{
              .questionnaireVersion = version, .uuid = LearnerUuid(), .questionId = questionId})});
}

void QuestionnaireEvents::Answered(const Text& version, const QuestionnaireQuestion& question,
                                   const std::string& title, const std::string& description,
                                   const QuestionnaireOption& option) {
    Send({.eventType = Kind::QuestionnaireAnswer,
          .questionnaireAnswer = Make(SendEventRequestQuestionnaireAnswer{
              .questionnaireVersion = version,
              .uuid = LearnerUuid(),
              .question = Make(SendEventRequestQuestionnaireAnswerQuestion{
                  .id = question.id, .type = question.type, .title = title, .description = description}),
              .option = Make(SendEventRequestQuestionnaireAnswerOption{
                  .id = option.id, .type = option.type, .description = option.description})})});
}

void QuestionnaireEvents::StudyScheduleSelected(const QuestionnaireStudySchedule& plan) {
    Send({.eventType = Kind::StudyScheduleSelected,
          .studyScheduleSelected =
              Make(SendEventRequestStudyScheduleSelected{.uuid = LearnerUuid(),
                                                         .programLength = std::to_string(plan.months) + "M",
                                                         .practiseDaysPerWeek = plan.practiseDaysPerWeek,
                                                         .sessionLength = plan.minutesPerSession})});
}

void QuestionnaireEvents::Send(SendEventRequest event) {
    log.Debug("Questionnaire | SendAnalytics | {kind}", Name(event.eventType));
    auto& api = client->Create().EventApi();
    if (!loginState->IsLoggedIn()) api.RemoveHeader("Authorization");
    auto call = api.SendEventWithHttpInfoAsync(Make(std::move(event)));
    queue->AddTask(
        requests->Create("send-event", std::move(call)).Map([](const Any& answer) { return answer.Json(); }));
}

} // namespace Tavro
