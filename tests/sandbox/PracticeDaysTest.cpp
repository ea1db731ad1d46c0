/*
 * Takes the lessons of a personalised dashboard through a sandbox client and compares its state
 * before and after as short texts. SignIn finds the learner's version, and Refresh uses it to
 * choose the request that fills dashboard and firstWeek. NextLesson, Standing and FirstWeek only
 * read these two, so whatever a test posts itself needs a Refresh before it shows; Take does its
 * own. The last test looks up the dashboard's texts in the Spanish catalogue.
 */
#include "Client.h"

#include <fstream>
#include <set>

namespace Tavro {

namespace {

/// Somebody who takes the lessons of a personalised dashboard, as the app would ask for them.
class Practice : public testing::Test {
protected:
    void SignIn(const std::string& learner) {
        version = std::stoi(
            client.SignIn(learner)["features"]["personalizedDashboard"]["version"].get<std::string>());
        Refresh();
    }
    void Refresh() {
        const char* path = version < 3    ? "/personalized-dashboard"
                           : version == 3 ? "/personalized-dashboard-v3"
                                          : "/weekone-personalized-dashboard";
        const Json answer = client.Post(path, Json::object()).Data();
        // Some answers wrap the dashboard in personalisedDashboard; where that key is missing, the
        // answer itself is the dashboard.
        dashboard = answer.value("personalisedDashboard", answer);
        firstWeek = answer.value("weekOneDashboard", Json());
    }

    /// The lesson to take next, with the way in which the app starts it.
    Json NextLesson() const {
        if (firstWeek.is_null()) {
            const Json& day = dashboard["practiceDay"];
            return {{"lessonId", day["lessons"][day["activeLessonIndex"].get<int>()]["lessonId"]}};
        }
        for (const Json& group : firstWeek["dashboard"]["itemGroups"]) {
            for (const Json& item : group["items"]) {
                // The step kept in the state picks the item. A step beyond the last one matches
                // none, and the null below is what ends the loop in TheFirstWeekGoesOnStepByStep.
                if (item["step"] != firstWeek["state"]["step"]) continue;
                const Json& lesson = item["exerciseFlow"]["lesson"];
                return {{"lessonId", lesson["lessonId"]},
                        {"studyType", lesson["skillArea"] == "NotDefined" ? "reviewOnly" : "newOnly"}};
            }
        }
        return nullptr;
    }
    /// Gives the modes of its exercises.
    std::string Take(const Json& lesson) {
        const Json session = client.Post("/start-exercise", lesson).Data()["sessionId"];
        std::string modes;
        Json answer = client.Post("/exercise", {{"sessionId", session}}).Data();
        while (answer.contains("sessionItem")) {
            // The key of the entry is the mode. A space follows each mode, the last one too, as in
            // "roleplayBot ".
            modes += answer["sessionItem"].begin().key() + " ";
            const Json result = {{"sessionItemId", answer["sessionItem"].front()["id"]},
                                 {"resultCode", "Correct"}};
            answer = client.Post("/exercise", {{"sessionId", session}, {"results", result}}).Data();
        }
        Refresh();
        return modes;
    }

    /// "day 17 210, week 3 2/7, InProgress 2/6, NotStarted 0/18": the first lesson is done, the second begun.
    std::string Standing() const {
        const Json& day = dashboard["practiceDay"];
        std::string text = "day " + day["number"].dump() + " ";
        // The digits are joined without a separator, so 2, 1 and 0 read 210; this stays clear only
        // while each numerator has one digit.
        for (const Json& lesson : day["lessons"])
            text += lesson["progress"]["numerator"].dump();
        if (version < 3) return text + ", goal " + Share(dashboard["weeklyGoal"]) + Levels();
        const Json& week = dashboard["practiceWeek"];
        return text + ", week " + week["activePracticeWeek"].dump() + " " + Share(week) + Levels();
    }

    /// "step 4 in day 2, lesson 3/3, 1/3, week 1": with the week of the programme.
    std::string FirstWeek() const {
        if (firstWeek.is_null()) return "over";
        const Json& week = firstWeek["dashboard"]["postInfo"]["practiceWeek"];
        const Json& day = dashboard["practiceDay"];
        const std::string lesson = std::to_string(day["activeLessonIndex"].get<int>() + 1) + "/" +
                                   std::to_string(day["lessons"].size());
        // Step, day and share come from the first week, the lesson and the last number from the
        // programme. The two can part: at step 11 the first week shows 7/7 while the programme is
        // in week 2.
        return "step " + firstWeek["state"]["step"].dump() + " in day " + week["activePracticeDay"].dump() +
               ", lesson " + lesson + ", " + Share(week) + ", week " +
               dashboard["practiceWeek"]["activePracticeWeek"].dump();
    }

    Sandbox sandbox;
    Client client{sandbox};
    int version = 0;
    Json dashboard;
    Json firstWeek;

private:
    static std::string Share(const Json& part) {
        return part["progress"]["numerator"].dump() + "/" + part["progress"]["denominator"].dump();
    }
    std::string Levels() const {
        std::string text;
        for (const Json& level : dashboard["userProgram"]["userProgramItems"])
            text += ", " + level["status"].get<std::string>() + " " + Share(level);
        return text;
    }
};

TEST_F(Practice, ALessonCountsForDayWeekLevelAndProgramme) {
    struct Case {
        const char* learner;
        const char* before;
        const char* after;
    };
    // Each case takes the active lesson. In v3-lesson it is the second of three: 200 becomes 220
    // and nothing else moves. In v3-day the third one ends day 18, and the week goes from 3/7 to
    // 4/7. In v3-week that day is also the seventh, so week 4 begins and the level goes from 2/6
    // to 3/6. v3-programme has no day after 168, so it stays there with 222 and 7/7.
    for (const Case& expected : {
             Case{"ana", "day 17 220, goal 2/3, InProgress 16/42, NotStarted 0/126",
                  "day 18 000, goal 3/3, InProgress 17/42, NotStarted 0/126"},
             Case{"v3-lesson", "day 17 200, week 3 2/7, InProgress 2/6, NotStarted 0/18",
                  "day 17 220, week 3 2/7, InProgress 2/6, NotStarted 0/18"},
             Case{"v3-day", "day 18 220, week 3 3/7, InProgress 2/6, NotStarted 0/18",
                  "day 19 000, week 3 4/7, InProgress 2/6, NotStarted 0/18"},
             Case{"v3-week", "day 21 220, week 3 6/7, InProgress 2/6, NotStarted 0/18",
                  "day 22 000, week 4 0/7, InProgress 3/6, NotStarted 0/18"},
             Case{"v3-level", "day 42 220, week 6 6/7, InProgress 5/6, NotStarted 0/18",
                  "day 43 000, week 7 0/7, Completed 6/6, InProgress 0/18"},
             Case{"v3-programme", "day 168 220, week 24 6/7, Completed 12/12, InProgress 11/12",
                  "day 168 222, week 24 7/7, Completed 12/12, Completed 12/12"},
             Case{"lucia-day-17", "day 17 200, week 3 2/7, InProgress 2/6, NotStarted 0/18",
                  "day 17 220, week 3 2/7, InProgress 2/6, NotStarted 0/18"},
         }) {
        SCOPED_TRACE(expected.learner);
        SignIn(expected.learner);
        EXPECT_EQ(Standing(), expected.before);
        EXPECT_NE(Take(NextLesson()), "");
        EXPECT_EQ(Standing(), expected.after);
    }
}

TEST_F(Practice, ALessonComesAgainOnALaterDay) {
    SignIn("v3-week");
    const Json lesson = NextLesson();
    Take(lesson);
    for (int day = 22; day < 26; ++day) {
        for (int i = 0; i < 3; ++i)
            Take(NextLesson());
    }
    EXPECT_EQ(Standing().substr(0, 10), "day 26 000");
    // The lesson finished on day 21 is the third one of day 26, and starting it shows a 1 there.
    // Its earlier completion does not count for the new day, which began with 000.
    client.Post("/start-exercise", lesson); // and left halfway
    Refresh();
    EXPECT_EQ(Standing().substr(0, 10), "day 26 001");
}

TEST_F(Practice, TheFirstWeekGoesOnStepByStep) {
    SignIn("mateo");
    std::vector<std::string> way{FirstWeek()};
    while (!NextLesson().is_null()) {
        EXPECT_NE(Take(NextLesson()), "");
        way.push_back(FirstWeek());
    }
    // Eleven lessons give twelve entries, with the one before the first. The day moves on only
    // with its last lesson: steps 2 to 4 stay in day 2, and step 5 is in day 3.
    EXPECT_EQ(
        way, (std::vector<std::string>{
                 "step 0 in day 1, lesson 1/2, 0/7, week 1", "step 1 in day 1, lesson 2/2, 0/7, week 1",
                 "step 2 in day 2, lesson 1/3, 1/7, week 1", "step 3 in day 2, lesson 2/3, 1/7, week 1",
                 "step 4 in day 2, lesson 3/3, 1/7, week 1", "step 5 in day 3, lesson 1/1, 2/7, week 1",
                 "step 6 in day 4, lesson 1/1, 3/7, week 1", "step 7 in day 5, lesson 1/2, 4/7, week 1",
                 "step 8 in day 5, lesson 2/2, 4/7, week 1", "step 9 in day 6, lesson 1/1, 5/7, week 1",
                 "step 10 in day 7, lesson 1/1, 6/7, week 1", "step 11 in day -1, lesson 1/3, 7/7, week 2"}));
    EXPECT_EQ(firstWeek["dashboard"]["postInfo"]["practiceWeek"]["description"], "From day 1 to day 7");

    // Playing through step 10 does not close the first week; the posted completed flag does.
    Json state = firstWeek["state"];
    state["completed"] = true; // after the closing pages
    client.Post("/week-one-state", state);
    Refresh();
    EXPECT_EQ(FirstWeek(), "over");
    EXPECT_EQ(Standing().substr(0, 22), "day 8 000, week 2 0/7,");
}

TEST_F(Practice, ANewAccountBeginsWithTheFirstWeek) {
    const Json answer = client
                            .Post("/signup", {{"uuid", "6a0f0d3e-0000-4000-8000-000000000001"},
                                              {"email", "nuevo@correo.com"},
                                              {"password", "12345678"},
                                              {"version", "v1.0.0"},
                                              {"uiLanguage", 0}})
                            .Data();
    // The account is made by a plain Post rather than SignIn, so token and version have to be set
    // by hand before Refresh.
    client.token = answer["token"];
    EXPECT_EQ(answer["features"]["personalizedDashboard"]["version"], "7");
    version = 7;
    Refresh();
    EXPECT_EQ(FirstWeek(), "step 0 in day 1, lesson 1/2, 0/7, week 1");
}

TEST_F(Practice, TheAppTakesAStepByItself) {
    SignIn("v7-revision");
    EXPECT_EQ(FirstWeek(), "step 7 in day 5, lesson 1/2, 4/7, week 1");
    // 204 means that this step has nothing to play, so no session result can advance it; the
    // posted state does.
    EXPECT_EQ(client.Post("/start-exercise", NextLesson()).status, 204);
    Json state = firstWeek["state"];
    state["step"] = 8;
    client.Post("/week-one-state", state);
    Refresh();
    EXPECT_EQ(FirstWeek(), "step 8 in day 5, lesson 2/2, 4/7, week 1");
}

TEST_F(Practice, ARoleplayBeyondTheQuotaIsSkipped) {
    SignIn("v7-quota");
    Json lesson = NextLesson();
    lesson["studyType"] = "newOnly";
    EXPECT_EQ(client.Post("/start-exercise", lesson).Data()["metaData"]["quotaLimiter"], "User");
    EXPECT_EQ(Take(lesson), "roleplayBot ");
    EXPECT_EQ(Standing().substr(0, 10), "day 18 200");
}

/// What the app translates of the data. Info flows come as learners read them.
void CollectTexts(const Json& node, std::vector<std::string>& texts) {
    // A listed name leaves out everything below it, not just a string directly under it. Entries
    // of an array have their index as name and are never left out this way.
    static const std::set<std::string> others = {"infoFlow", "infoFlowItems", "status", "url"};
    if (node.is_string()) texts.push_back(node);
    if (!node.is_structured()) return;
    for (const auto& [name, child] : node.items()) {
        if (!others.contains(name)) CollectTexts(child, texts);
    }
}

TEST_F(Practice, HasSpanishForEachText) {
    std::ifstream file(TAVRO_SOURCE_DIR "/sandbox/data/personalised.json");
    std::vector<std::string> texts;
    // The last argument allows comments in the JSON. A file that cannot be opened leaves nothing
    // to parse, which throws instead of giving an empty list.
    CollectTexts(Json::parse(file, nullptr, true, true), texts);
    EXPECT_GT(texts.size(), 30u);
    const std::string catalogue = client.Get("/content/localizations/v1/es.mo").text;
    for (const std::string& text : texts) {
        // A compiled catalogue ends each string with a zero byte, so zeros on both sides match
        // whole entries only, not a part of a longer one. The count and character are given
        // because a string built from the literal "\0" would be empty.
        const std::string entry = std::string(1, '\0') + text + std::string(1, '\0'); // as compiled
        EXPECT_TRUE(catalogue.find(entry) != std::string::npos) << "assets/strings/es.po lacks: " << text;
    }
}

} // namespace

} // namespace Tavro
