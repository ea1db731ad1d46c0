#include "onboarding/account/FinishedQuestionnaire.h"

#include "model/record/JsonSerde.h"
#include "model/service/Questionnaire.h"
#include "model/service/User.h"

namespace Tavro {

StudySchedulePreset GetStudySchedule(int studySchedule) {
    Model::QuestionnaireStudySchedule plan{
        .monthsText = "meses",
        .minutesPerSessionText = "min cada sesión",
        .practiseDaysPerWeekText = "sesiones a la semana",
    };
    std::string description;
    if (studySchedule == 0) {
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

/// The last day of a month stands in for those that it doesn't have.
static Engine::DateTime MonthsLater(Engine::DateTime from, int months) {
    using namespace std::chrono;
    auto month = year{from.year} / from.month + std::chrono::months(months);
    auto last = month / std::chrono::last;
    from.year = int(month.year());
    from.month = int(unsigned(month.month()));
    from.day = std::min(from.day, int(unsigned(last.day())));
    return from;
}

static Model::Date DateOf(const Engine::DateTime& time) {
    return {time.year, time.month, time.day};
}

static std::string Iso8601(const Engine::DateTime& utc) {
    constexpr int64_t ticksPerSecond = 10'000'000;
    int64_t seconds = (utc.hour * 60 + utc.minute) * 60 + utc.second;
    return Model::DateTime{DateOf(utc), seconds * ticksPerSecond, 0}.ToString();
}

Model::Ref<Model::QuestionnaireStateRequest>
FinishQuestionnaire(std::string_view prepared, const std::string& email, const std::string& firstName,
                    int studySchedule, const Engine::Clock& clock) {
    auto request = Model::JsonSerde::FromJson<Model::QuestionnaireStateRequest>(prepared);
    auto schedule = GetStudySchedule(studySchedule).schedule;
    auto& state = *request->state;
    auto user = Make(Model::User{.email = email, .firstName = firstName});
    state.user = Model::Any::FromText(Model::JsonSerde::ToJson(user));
    state.finishedTimestamp = Iso8601(Engine::DateTime::Of(clock.Utc()));
    state.studySchedule = schedule;
    auto end = clock.FromLocal(MonthsLater(clock.Local(), schedule->months)) - std::chrono::days(1);
    state.programEndDate = DateOf(Engine::DateTime::Of(end));
    return request;
}

} // namespace Tavro
