#include "Client.h"

namespace Tavro {

namespace {

TEST(DashboardTest, AFinishedDayLeadsToTheNextOne) {
    Sandbox sandbox;
    Client client(sandbox);
    client.SignIn("lucia-day-17");
    auto day = [&] { return client.Post("/personalized-dashboard-v3", {{"language", "en-US"}}).Data(); };
    Json dashboard = day();
    EXPECT_EQ(dashboard["practiceDay"]["number"], 17);
    EXPECT_EQ(dashboard["practiceDay"]["activeLessonIndex"], 1);
    EXPECT_EQ(dashboard["practiceWeek"]["progress"]["numerator"], 2);
    EXPECT_TRUE(dashboard["userProgram"]["bottomDescription"].contains("details"));

    for (int left = 2; left > 0; --left) {
        const Json lesson =
            dashboard["practiceDay"]["lessons"][dashboard["practiceDay"]["activeLessonIndex"].get<int>()];
        const Json session =
            client.Post("/start-exercise", {{"lessonId", lesson["lessonId"]}}).Data()["sessionId"];
        Json answer = client.Post("/exercise", {{"sessionId", session}}).Data();
        while (answer.contains("sessionItem")) {
            const Json result = {{"sessionItemId", answer["sessionItem"].front()["id"]},
                                 {"resultCode", "Correct"}};
            answer = client.Post("/exercise", {{"sessionId", session}, {"results", result}}).Data();
        }
        dashboard = day();
    }
    EXPECT_EQ(dashboard["practiceDay"]["number"], 18);
    EXPECT_EQ(dashboard["practiceWeek"]["progress"]["numerator"], 3);
}

TEST(DashboardTest, TheFirstWeekEndsWithItsState) {
    Sandbox sandbox;
    Client client(sandbox);
    client.SignIn("mateo");
    const Json body = {{"version", "6"}};
    const Json week = client.Post("/weekone-personalized-dashboard", body).Data()["weekOneDashboard"];
    int step = 0;
    for (const Json& group : week["dashboard"]["itemGroups"]) {
        for (const Json& item : group["items"]) {
            EXPECT_EQ(item["step"], ++step);
            if (item["itemType"] == "InfoFlow") continue;
            const Json& lesson = item["exerciseFlow"]["lesson"];
            const char* kind = lesson["skillArea"] == "NotDefined" ? "reviewOnly" : "newOnly";
            EXPECT_EQ(client.Post("/start-exercise", {{"lessonId", lesson["lessonId"]}, {"studyType", kind}})
                          .status,
                      200);
        }
    }
    Json state = week["state"];
    state["completed"] = true;
    client.Post("/week-one-state", state);
    const Json later = client.Post("/weekone-personalized-dashboard", body).Data();
    EXPECT_FALSE(later.contains("weekOneDashboard"));
    EXPECT_TRUE(later["personalisedDashboard"].contains("practiceDay"));
}

TEST(DashboardTest, AFinishedQuestionnaireIsRemembered) {
    Sandbox sandbox;
    Client client(sandbox);
    EXPECT_EQ(client.Get("/get-questionnaire?uuid=1").Data()["state"]["finished"], false);
    EXPECT_FALSE(client.SignIn("elena")["features"].contains("questionnaire"));
    const Json schedule = {{"minutesPerSession", 20}, {"practiseDaysPerWeek", 5}};
    const Json state = {{"finished", true}, {"visitedQuestionIds", {1, 2}}, {"studySchedule", schedule}};
    client.Post("/questionnaire-state", {{"userLevel", "basic"}, {"state", state}});
    EXPECT_EQ(client.Get("/get-questionnaire?uuid=1").Data()["state"], state);
    const Json login = client.SignIn("elena");
    EXPECT_EQ(login["features"]["questionnaire"]["completed"], true);
    EXPECT_EQ(login["user"]["exerciseSchedule"]["practiceDaysPerWeek"], 5);
}

} // namespace

} // namespace Tavro
