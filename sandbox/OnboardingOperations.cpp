#include "Describe.h"

#include <algorithm>
#include <array>
#include <ctime>

namespace Tavro::SandboxParts {

namespace {

const std::array levels = {"beginner",     "elementary",        "basic",
                           "intermediate", "upperintermediate", "advanced"};
constexpr int weeksPerLevel = 12;

std::string DateInWeeks(int weeks) {
    const std::time_t day = std::time(nullptr) + std::time_t(weeks) * 7 * 24 * 3600;
    char date[16];
    std::strftime(date, sizeof date, "%Y-%m-%d", std::gmtime(&day));
    return date;
}

/// The test asks for a course by its place: one a skill for the short part, then the same again for the long
/// one.
Json TestGoal(const Backend& backend, const Account& account) {
    const Course& told = backend.library.LevelTest();
    Json courses = Json::array();
    for (int part = 0; part < 2; ++part) {
        for (const Lesson& lesson : told.lessons) {
            Course course{told.id, lesson.name, told.description, told.picture, {lesson}};
            courses.push_back(DescribeCourse(account, course));
        }
    }
    return {{"id", told.id},
            {"name", told.name},
            {"description", told.description},
            {"background", Picture(told.picture)},
            {"level", "basic"},
            {"courses", courses},
            {"progress", Ratio(0, 1)}};
}

Reply LevelTest(Backend& backend, Call& call) {
    const std::string version = call.account->features["startingLevelTest"].value("version", "1");
    const Json data = ReadJson(backend.dataFolder / "level-test.json");
    Json answer = data.at(std::atoi(version.c_str()) < 4 ? "levelQuestions" : "skills");
    Json state = data.at("state");
    state["version"] = version;
    state["guaranteeDate"] = DateInWeeks(2 * weeksPerLevel);
    answer["startingLevelState"] = call.account->kept.value("levelTest", state);
    answer["startingLevelGoal"] = TestGoal(backend, *call.account);
    return answer;
}

Reply SaveLevelTest(Backend& backend, Call& call) {
    call.account->kept["levelTest"] = call.body;
    if (call.body.value("completed", false)) call.account->features["startingLevelTest"]["completed"] = true;
    backend.accounts.Save();

    const std::string reached = call.body.value("userLevel", call.body.at("initialLevel").get<std::string>());
    const auto level = std::find(levels.begin(), levels.end(), reached);
    if (level == levels.end()) throw Refusal(400, "no such level");
    Json resultLevels = Json::array(), resultGoals = Json::array();
    for (auto next = level == levels.end() - 1 ? level : level + 1; next != levels.end(); ++next)
        resultLevels.push_back({{"order", resultLevels.size() + 1}, {"level", *next}});
    for (const Goal& goal : backend.library.Goals())
        resultGoals.push_back(
            {{"order", resultGoals.size() + 1}, {"level", goal.level}, {"name", goal.name}});
    return Json{{"resultLevels", resultLevels},
                {"resultGoals", resultGoals},
                {"totalPracticeWeekCount", weeksPerLevel * resultLevels.size()}};
}

/// Nobody is signed in yet when the questionnaire starts, so there may be no state to give back.
Reply Questionnaire(Backend&, Call& call) {
    const Json state = {{"finished", false}};
    return Json{{"questionnaire", ReadJson(TAVRO_SANDBOX_QUESTIONNAIRE)},
                {"state", call.account ? call.account->kept.value("questionnaire", state) : state}};
}

Reply SaveQuestionnaire(Backend& backend, Call& call) {
    const Json& state = call.body.at("state");
    call.body.at("userLevel");
    call.account->kept["questionnaire"] = state;
    if (state.value("finished", false)) call.account->features["questionnaire"]["completed"] = true;
    if (const Json schedule = state.value("studySchedule", Json()); schedule.is_object()) {
        call.account->exerciseSchedule = {{"minutesPerPracticeDay", schedule.value("minutesPerSession", 0)},
                                          {"practiceDaysPerWeek", schedule.value("practiseDaysPerWeek", 0)}};
    }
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

const Operation operations[] = {
    {"POST", "/slt-dashboard", true, LevelTest},
    {"POST", "/slt-state", true, SaveLevelTest},
    {"GET", "/get-questionnaire", false, Questionnaire},
    {"POST", "/questionnaire-state", true, SaveQuestionnaire},
    {"GET", "/questionnaire", false, EarlierQuestionnaire},
    {"POST", "/questionnaire", false, TakeEarlierQuestionnaire},
};

} // namespace

std::span<const Operation> OnboardingOperations() {
    return operations;
}

} // namespace Tavro::SandboxParts
