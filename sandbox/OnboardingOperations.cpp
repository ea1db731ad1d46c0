/*
 * Serves the questionnaire in its present and an earlier form. A saved state is kept whole, for
 * `Questionnaire` and `PlanOf` to read, and parts of it are copied to the account's features,
 * exercise schedule and reminders. The earlier form is a fixed answer, and what is posted to it is
 * checked but not kept.
 */
#include "Backend.h"

namespace Tavro::SandboxParts {

namespace {

/// Nobody is signed in yet when the questionnaire starts, so there may be no state to give back.
Reply Questionnaire(Backend&, Call& call) {
    const Json state = {{"finished", false}};
    return Json{{"questionnaire", ReadJson(TAVRO_SANDBOX_QUESTIONNAIRE)},
                {"state", call.account ? call.account->kept.value("questionnaire", state) : state}};
}

Reply SaveQuestionnaire(Backend& backend, Call& call) {
    const Json& state = call.body.at("state");
    // Only a check: a missing level throws here, before the account has changed.
    call.body.at("userLevel");
    call.account->kept["questionnaire"] = state;
    // Saving an unfinished state later doesn't take the completion back.
    if (state.value("finished", false)) call.account->features["questionnaire"]["completed"] = true;
    // Without a schedule the earlier one stays. The names change on the way: "practiseDaysPerWeek"
    // becomes the "practiceDaysPerWeek" that the dashboards read.
    if (const Json schedule = state.value("studySchedule", Json()); schedule.is_object()) {
        call.account->exerciseSchedule = {{"minutesPerPracticeDay", schedule.value("minutesPerSession", 0)},
                                          {"practiceDaysPerWeek", schedule.value("practiseDaysPerWeek", 0)}};
    }
    // A missing or empty list leaves the earlier reminder days as they are.
    if (const Json days = state.value("days", Json()); !days.empty()) call.account->reminders["days"] = days;
    backend.accounts.Save();
    return Json::object();
}

Reply EarlierQuestionnaire(Backend&, Call&) {
    return Json{
        {"questionnaire",
         {{"id", "earlier"},
          {"finished", false},
          {"initialQuestion", 1},
          {"defaultMinutes", 15},
          {"defaultProgress", 0},
          {"defaultReasonsWhyViewId", 1},
          {"questions",
           {{{"id", 1}, {"type", "QuestionView"}, {"title", "¿Para qué quieres aprender inglés?"}}}}}}};
}

Reply TakeEarlierQuestionnaire(Backend&, Call& call) {
    call.body.at("questionnaire");
    return Json::object();
}

} // namespace

std::span<const Operation> OnboardingOperations() {
    static const Operation operations[] = {
        {"GET", "/get-questionnaire", false, Questionnaire},
        {"POST", "/questionnaire-state", true, SaveQuestionnaire},
        {"GET", "/questionnaire", false, EarlierQuestionnaire},
        {"POST", "/questionnaire", false, TakeEarlierQuestionnaire},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
