/*
 * Builds a finished questionnaire from prepared JSON. FinishQuestionnaire parses it, takes a plan
 * from GetStudySchedule and fills in the user, the time of finishing, the plan and the end of the
 * programme. Each call parses a new record, so accounts don't share answers.
 */
#include "onboarding/account/FinishedQuestionnaire.h"

#include "model/record/JsonSerde.h"
#include "model/service/Questionnaire.h"
#include "model/service/User.h"
#include "onboarding/questionnaire/QuestionnaireDates.h"

namespace Tavro {

// A number other than 0 or 1 gives an empty description and a plan with just the three labels set
// here.
StudySchedulePreset GetStudySchedule(int studySchedule) {
    Model::QuestionnaireStudySchedule plan{
        .monthsText = "meses",
        .minutesPerSessionText = "min cada sesión",
        .practiseDaysPerWeekText = "sesiones a la semana",
    };
    std::string description;
    if (studySchedule == 0) {
        // The description and the placeholder in `monthsTextBottom` repeat the plan's numbers, so
        // change them together.
        description = "3daysPerWeek_9months_50min";
        plan.id = 2;
        plan.followUpQuestion = 132;
        plan.practiseDaysPerWeek = 3;
        plan.months = 9;
        plan.minutesPerSession = 50;
        plan.breakWeeks = 4;
        plan.monthsTextBottom = "Logra un inglés avanzado para #9_MONTHS_LATER#";
    } else if (studySchedule == 1) {
        description = "5daysPerWeek_6months_45min";
        plan.id = 3;
        plan.followUpQuestion = 131;
        plan.practiseDaysPerWeek = 5;
        plan.months = 6;
        plan.minutesPerSession = 45;
        plan.breakWeeks = 3;
        plan.monthsTextBottom = "Logra un inglés avanzado para #6_MONTHS_LATER#";
    }
    return {description, Make(plan)};
}

Model::Ref<Model::QuestionnaireStateRequest>
FinishQuestionnaire(std::string_view prepared, const std::string& email, const std::string& firstName,
                    int studySchedule, const Engine::Clock& clock) {
    auto request = Model::JsonSerde::FromJson<Model::QuestionnaireStateRequest>(prepared);
    auto schedule = GetStudySchedule(studySchedule).schedule;
    auto& state = *request->state;
    auto user = Make(Model::User{.email = email, .firstName = firstName});
    // The user goes in as JSON text wrapped in Any, not as a typed reference.
    state.user = Model::Any::FromText(Model::JsonSerde::ToJson(user));
    state.finishedTimestamp = Iso8601(Engine::DateTime::Of(clock.Utc()));
    state.studySchedule = schedule;
    // Counted from the clock by the months of the chosen plan: nine for 0, six for 1.
    state.programEndDate = DateOf(Engine::DateTime::Of(EndOfProgram(clock, schedule->months)));
    return request;
}

} // namespace Tavro
