/*
 * Checks the starting-level test against a sandbox: where its page flows end, which lessons each
 * version offers, how a lesson is resumed and what the result sets for the dashboards. SignIn
 * loads the login, the test's dashboard and its version, which Dashboard, Page and EndsOf then
 * read, so it has to come first. EndsOf walks the pages and adds them to seen as it goes, while
 * Start and Next play a lesson session.
 */
#include "Client.h"

#include <map>
#include <set>

namespace Tavro {

namespace {

// The key is the version which that learner's login reports. The tests expect a different set of
// flows and lessons below version 4 than from there on.
const std::map<std::string, std::string> learnersByVersion = {{"1", "carmen"}, {"2", "bruno"}, {"4", "julia"},
                                                              {"5", "pablo"},  {"7", "nora"},  {"8", "hugo"}};

/// One learner's starting-level test.
class LevelTest : public testing::Test {
protected:
    // Replaces answer, so references got from Dashboard or Page before this call must not be used
    // after it.
    void SignIn(const std::string& learner) {
        login = client.SignIn(learner);
        answer = client.Post("/slt-dashboard", {{"language", "en-US"}}).Data();
        version = std::stoi(login["features"]["startingLevelTest"]["version"].get<std::string>());
    }

    const Json& Dashboard() const { return answer["startingLevelDashboard"]; }

    // Null is a regular outcome: it tells EndsOf that the flow has left the pages.
    const Json* Page(int id) const {
        for (const Json& page : answer["startingLevelItems"]) {
            if (page["id"] == id) return &page;
        }
        return nullptr;
    }

    /// The ids at which a flow leaves its pages, whatever the learner chooses.
    std::set<int> EndsOf(int id, std::set<int> before = {}) {
        const Json* page = Page(id);
        // An id without a page is an end in itself. In version 4 there is no page 84, so
        // EndsOf(84) gives {84}; from version 5 on it is a page whose ways end at 999.
        if (!page) return {id};
        seen.insert(id);
        // before is a copy for each branch and holds only the pages on the way here. Ways 1-2-4
        // and 1-3-4 may therefore meet at page 4, but 1-2-1 fails.
        EXPECT_TRUE(before.insert(id).second) << "the flow goes in circles at " << id;
        Json ways = page->value("options", Json::array());
        for (const Json& way : page->value("hiddenContinuation", Json::array()))
            ways.push_back(way);
        EXPECT_FALSE(ways.empty()) << "nothing leads on from " << id;
        std::set<int> ends;
        for (const Json& way : ways) {
            if (before.size() < 20) ends.merge(EndsOf(way.at("followUpQuestion"), before));
        }
        return ends;
    }

    // Without a reset the server goes on where this learner left the lesson; each call still
    // returns a session id to play it with.
    std::string Start(int lesson, bool reset = false) {
        return client
            .Post("/start-exercise",
                  {{"lessonId", lesson}, {"studyType", "startingLevelTest"}, {"resetLesson", reset}})
            .Data()["sessionId"];
    }

    // Takes the item itself, not the whole answer, and always reports it as Incorrect. Null comes
    // back once the lesson is over.
    Json Next(const std::string& session, const Json& done = nullptr) {
        Json body = {{"sessionId", session}};
        if (!done.is_null()) body["results"] = {{"sessionItemId", done["id"]}, {"resultCode", "Incorrect"}};
        const Json next = client.Post("/exercise", body).Data();
        return next.contains("sessionItem") ? next["sessionItem"].front() : Json();
    }

    Sandbox sandbox;
    Client client{sandbox};
    Json login, answer;
    int version = 0;
    std::set<int> seen; ///< pages that some flow shows
};

TEST_F(LevelTest, EveryFlowEndsWhereItsVersionGoesOn) {
    using Ends = std::set<int>;
    for (const auto& [asked, learner] : learnersByVersion) {
        SCOPED_TRACE("version " + asked);
        SignIn(learner);
        ASSERT_EQ(std::to_string(version), asked);
        // seen must cover one version only, or a page reached in an earlier version would hide
        // that it is unreachable in this one.
        seen.clear();
        const Json& items = Dashboard()["dashboardItems"];
        for (std::size_t i = 0; i < items.size(); ++i)
            EXPECT_EQ(items[i]["id"], i);

        // A missing id leads back. Which ones also complete the item depends on the version.
        if (version < 4) {
            EXPECT_EQ(EndsOf(Dashboard()["introFlowId"]), Ends{100});
            EXPECT_EQ(EndsOf(Dashboard()["levelFoundEarlyFlowId"]), Ends{100});
            for (const Json& item : items)
                EXPECT_EQ(EndsOf(item["flowId"]), Ends{100});
            EXPECT_EQ(EndsOf(Dashboard()["postFlowId"]), Ends{99});
        } else {
            EXPECT_EQ(EndsOf(Dashboard()["introFlowId"]), Ends{0});
            EXPECT_EQ(EndsOf(items[0]["flowId"]), Ends{0});
            for (std::size_t i = 1; i < items.size(); ++i) {
                SCOPED_TRACE(items[i]["name"]);
                for (const char* another : {"preFlowId", "testCorrectId", "testIncorrectId",
                                            "testUpperBoundaryId", "testLowerBoundaryId"}) {
                    if (!items[i].contains(another)) continue; // speaking has pages of its own
                    EXPECT_EQ(EndsOf(items[i][another]), Ends{999}) << another;
                }
                for (const char* last : {"testLongCorrectId", "testLongIncorrectId", "postFlowId"})
                    EXPECT_EQ(EndsOf(items[i][last]), Ends{0}) << last;
            }
            for (int page : Dashboard()["speakingLessonViewIds"])
                EXPECT_EQ(EndsOf(page), Ends{999});
            // Later versions ask it in the middle of the writing exercise.
            EXPECT_EQ(EndsOf(84), Ends{version < 5 ? 84 : 999});
            EXPECT_EQ(EndsOf(Dashboard()["postFlowId"]), Ends{0});
        }
        // Skipping has to end where the regular closing flow does. The walk also marks the pages
        // of the skip flow for the check below.
        EXPECT_EQ(EndsOf(Dashboard()["upperIntermediateProgramSkipId"]), EndsOf(Dashboard()["postFlowId"]));

        // Has to follow all the EndsOf calls, since it relies on seen being complete for this
        // version.
        for (const Json& page : answer["startingLevelItems"]) {
            EXPECT_TRUE(seen.contains(page["id"])) << "no flow leads to " << page["id"];
            if (page.contains("image")) {
                const std::string address = page["image"]["url"];
                EXPECT_EQ(client.Get("/content" + address).status, 200) << address;
            }
        }
    }
}

TEST_F(LevelTest, HasALessonForEveryChoice) {
    const char* skills[] = {"Vocabulary", "Grammar", "Reading", "Writing", "Listening", "Speaking"};
    for (const auto& [asked, learner] : learnersByVersion) {
        SCOPED_TRACE("version " + asked);
        SignIn(learner);
        const Json& courses = answer["startingLevelGoal"]["courses"];
        ASSERT_EQ(courses.size(), version < 4 ? 4u : 12u);
        std::set<int> lessons;
        for (std::size_t i = 0; i < courses.size(); ++i) {
            EXPECT_EQ(courses[i]["lessons"].size(), version < 4 ? 2u : 4u) << courses[i]["name"];
            for (const Json& lesson : courses[i]["lessons"]) {
                EXPECT_TRUE(lessons.insert(lesson["lessonId"].get<int>()).second) << "comes twice";
                // The six skills run through the courses twice: counted from 0, course 7 has 7 % 6
                // = 1, Grammar, like course 1.
                EXPECT_TRUE(version < 4 || lesson["skillArea"] == skills[i % 6]) << courses[i]["name"];
            }
        }
        if (version < 4) continue;
        std::set<std::pair<std::string, int>> thresholds;
        for (const Json& entry : answer["startingLevelResultHandling"]["StartingLevelResultTresholds"])
            thresholds.emplace(entry["skill"].get<std::string>(), entry["testIndex"].get<int>());
        for (const char* skill : skills)
            EXPECT_TRUE(thresholds.contains({skill, 0}) && thresholds.contains({skill, 1})) << skill;
        EXPECT_TRUE(thresholds.contains({"Writing", 2})) << "its page has counted the part by then";
    }
}

TEST_F(LevelTest, ALessonLeftHalfwayGoesOnUnlessItIsReset) {
    SignIn("carmen");
    const int lesson = answer["startingLevelGoal"]["courses"][2]["lessons"][0]["lessonId"];
    const Json first = Next(Start(lesson));
    // This is a new session, yet the id of the item from the earlier one is accepted: a resumed
    // lesson keeps its items.
    const Json second = Next(Start(lesson), first);
    EXPECT_NE(second["exerciseItemId"], first["exerciseItemId"]);
    EXPECT_EQ(Next(Start(lesson)), second);

    Client other(sandbox);
    other.SignIn("bruno");
    // Start and Next go through client, so with the tokens swapped they act for the other learner.
    // The second swap gives the first learner back.
    std::swap(client.token, other.token);
    EXPECT_EQ(Next(Start(lesson))["exerciseItemId"], first["exerciseItemId"]) << "somebody else's lesson";
    std::swap(client.token, other.token);

    EXPECT_EQ(Next(Start(lesson, true))["exerciseItemId"], first["exerciseItemId"]);
    const std::string session = Start(lesson);
    Json item = Next(session);
    EXPECT_EQ(item["exerciseItemId"], first["exerciseItemId"]) << "the new beginning counts";
    while (!item.is_null())
        item = Next(session, item);
    EXPECT_EQ(Next(Start(lesson))["exerciseItemId"], first["exerciseItemId"]) << "a finished lesson is over";
}

TEST_F(LevelTest, TheResultDecidesWhereTheLearnerGoesOn) {
    struct Case {
        const char* level;
        int levels, goals, selectedGoal;
    };
    for (const Case& expected : {Case{"beginner", 6, 2, 1}, Case{"basic", 4, 2, 1},
                                 Case{"intermediate", 3, 1, 2}, Case{"upperintermediate", 2, 1, 2}}) {
        SCOPED_TRACE(expected.level);
        // A fresh sandbox for each case hides the one of the fixture, so a completed test does not
        // carry over to the next level.
        Sandbox sandbox;
        Client client(sandbox);
        client.SignIn("julia");
        Json state = client.Post("/slt-dashboard", Json::object()).Data()["startingLevelState"];
        EXPECT_EQ(state["step"], -1);
        state["userLevel"] = expected.level;
        client.Post("/slt-state", state);
        EXPECT_EQ(client.SignIn("julia")["features"]["startingLevelTest"]["completed"], false);

        state["completed"] = true;
        const Json result = client.Post("/slt-state", state).Data();
        EXPECT_EQ(result["resultLevels"].size(), expected.levels);
        EXPECT_EQ(result["resultLevels"][0]["level"], expected.level);
        EXPECT_EQ(result["resultGoals"].size(), expected.goals);
        // 24 weeks hold as long as no study schedule was posted; the next test posts one of 16 and
        // gets 16.
        EXPECT_EQ(result["totalPracticeWeekCount"], 24);
        EXPECT_EQ(client.Post("/dashboard", Json::object()).Data()["selectedGoalId"], expected.selectedGoal);
        EXPECT_EQ(client.SignIn("julia")["features"]["startingLevelTest"]["completed"], true);
        const Json programme = client.Post("/personalized-dashboard-v3", Json::object())
                                   .Data()["userProgram"]["userProgramItems"];
        EXPECT_EQ(programme.size(), expected.levels);
        EXPECT_EQ(programme[0]["level"], expected.level);
        EXPECT_EQ(programme[0]["status"], "InProgress");
        EXPECT_EQ(programme.back()["lastPracticeWeek"], result["totalPracticeWeekCount"]);
        // The server keeps the posted state together with its result: update adds the result's
        // keys and overwrites those that state already has.
        state.update(result);
        EXPECT_EQ(client.Post("/slt-dashboard", Json::object()).Data()["startingLevelState"], state);
    }
}

TEST_F(LevelTest, TheProgrammeTakesAsLongAsTheChosenPlan) {
    Sandbox sandbox;
    Client client(sandbox);
    client.SignIn("julia");
    client.Post("/questionnaire-state",
                {{"userLevel", "beginner"}, {"state", {{"studySchedule", {{"weeks", 16}}}}}});
    Json state = client.Post("/slt-dashboard", Json::object()).Data()["startingLevelState"];
    for (auto* level : {"beginner", "intermediate", "advanced"}) {
        state["userLevel"] = level;
        state["completed"] = true;
        EXPECT_EQ(client.Post("/slt-state", state).Data()["totalPracticeWeekCount"], 16);
        const Json programme =
            client.Post("/personalized-dashboard-v3", Json::object()).Data()["userProgram"];
        EXPECT_EQ(programme["practiceWeekCount"], 16);
        int next = 1;
        // The levels must follow each other without gap or overlap: if one takes weeks 1 to 3, the
        // next begins in week 4. The last of 16 weeks leaves next at 17.
        for (const Json& item : programme["userProgramItems"]) {
            EXPECT_EQ(item["firstPracticeWeek"], next);
            EXPECT_GE(item["lastPracticeWeek"], next);
            next = item["lastPracticeWeek"].get<int>() + 1;
        }
        EXPECT_EQ(next, 17);
    }
}

TEST_F(LevelTest, TheProgrammeEndsByTheDayWhereTheMachineStands) {
    SignIn("julia");
    client.Post("/questionnaire-state",
                {{"userLevel", "beginner"}, {"state", {{"studySchedule", {{"months", 48}}}}}});
    const char* before = std::getenv("TZ");
    // Copied because setenv may invalidate the pointer that getenv returned.
    const std::string restore = before ? before : "";
    auto endIn = [&](const char* zone) {
        ::setenv("TZ", zone, 1);
        ::tzset();
        const Json test = client.Post("/slt-dashboard", Json::object()).Data();
        return test["startingLevelState"]["guaranteeDate"].get<std::string>();
    };
    // In POSIX notation the sign is reversed: West+12 is 12 hours behind UTC and East-14 is 14
    // ahead. The 26 hours between them exceed a day, so the local dates always differ. The
    // comparison is one of text.
    EXPECT_LT(endIn("West+12"), endIn("East-14")) << "it is never the same day there";
    // A TZ that was not set has to be removed again, because an empty value is commonly read as
    // UTC rather than the local default.
    before ? ::setenv("TZ", restore.c_str(), 1) : ::unsetenv("TZ");
    ::tzset();
}

} // namespace

} // namespace Tavro
