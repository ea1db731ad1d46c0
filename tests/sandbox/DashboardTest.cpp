/*
 * Checks that a finished questionnaire posted to the sandbox comes back unchanged from a later
 * read, and that its answers show in the features, schedule and reminders of the next sign-in.
 */
#include "Client.h"

namespace Tavro {

namespace {

TEST(DashboardTest, AFinishedQuestionnaireIsRemembered) {
    Sandbox sandbox;
    Client client(sandbox);
    EXPECT_EQ(client.Get("/get-questionnaire?uuid=1").Data()["state"]["finished"], false);
    EXPECT_FALSE(client.SignIn("elena")["features"].contains("questionnaire"));
    const Json schedule = {{"minutesPerSession", 20}, {"practiseDaysPerWeek", 5}};
    const Json state = {{"finished", true}, {"days", {0, 4}}, {"studySchedule", schedule}};
    client.Post("/questionnaire-state", {{"userLevel", "basic"}, {"state", state}});
    EXPECT_EQ(client.Get("/get-questionnaire?uuid=1").Data()["state"], state);
    const Json login = client.SignIn("elena");
    EXPECT_EQ(login["features"]["questionnaire"]["completed"], true);
    // Posted as practiseDaysPerWeek, the number comes back from the login under the key
    // practiceDaysPerWeek.
    EXPECT_EQ(login["user"]["exerciseSchedule"]["practiceDaysPerWeek"], 5);
    EXPECT_EQ(login["user"]["reminders"]["days"], state["days"]);
}

} // namespace

} // namespace Tavro
