/*
 * Plays lessons through a sandbox client and checks what comes next, how progress and status move,
 * and which requests are refused. Start opens a session and keeps its id; Next posts to that
 * session and returns the answer, from which Result builds the report for the following Next. An
 * answer without a sessionItem means the lesson is over, and the loops that play a lesson stop on
 * it.
 */
#include "Client.h"

#include <algorithm>

namespace Tavro {

namespace {

/// Plays a lesson as the app does: the result of each item asks for the next one.
class LessonTest : public testing::Test {
protected:
    LessonTest() { client.SignIn("lucia"); }

    Json Start(Json body) {
        const Json answer = client.Post("/start-exercise", body).Data();
        session = answer["sessionId"];
        return answer;
    }

    // A null result leaves results out of the body, which is how a test gets the first item before
    // it has anything to report.
    Json Next(Json result = nullptr, const std::string& skip = "dontSkip") {
        Json body = {{"sessionId", session}, {"skipVokon", skip}};
        if (!result.is_null()) body["results"] = result;
        const Client::Answer answer = client.Post("/exercise", body);
        EXPECT_EQ(answer.status, 200) << answer.text;
        return answer.Data();
    }

    // The item sits under the name of its kind, such as listening, so front() reaches it whatever
    // the kind. The reference points into answer and lasts only as long as that does.
    static const Json& Item(const Json& answer) { return answer["sessionItem"].front(); }

    static Json Result(const Json& answer, const std::string& code) {
        return {{"sessionItemId", Item(answer)["id"]}, {"resultCode", code}};
    }

    // Converting first avoids integer division, which would turn 1/4 into 0.
    static double Value(const Json& fraction) {
        return fraction["numerator"].get<double>() / fraction["denominator"].get<double>();
    }

    // Asks for the dashboard anew on each call, so the status is the current one; an unknown id
    // gives null.
    Json Lesson(int id) {
        const Json dashboard = client.Post("/dashboard", {{"language", "en-US"}}).Data();
        for (const Json& goal : dashboard["goals"]) {
            for (const Json& course : goal["courses"]) {
                for (const Json& lesson : course["lessons"]) {
                    if (lesson["lessonId"] == id) return lesson;
                }
            }
        }
        return nullptr;
    }

    Sandbox sandbox;
    Client client{sandbox};
    std::string session;
};

TEST_F(LessonTest, EveryResultLeadsToTheItemThatWasSentAhead) {
    for (const std::string code : {"Correct", "NearCorrect", "Incorrect"}) {
        Start({{"goalId", 1}, {"courseId", 11}, {"lessonId", 1101}, {"studyType", "regular"}});
        Json answer = Next();
        int items = 0;
        while (answer.contains("sessionItem")) {
            // A lesson that never ended would hang the loop; the 30th item fails the test instead.
            ASSERT_LT(++items, 30);
            const Json following = Item(answer)["followingItems"];
            const auto ahead = std::find_if(following.begin(), following.end(),
                                            [&](const Json& entry) { return entry["result"] == code; });
            ASSERT_NE(ahead, following.end());
            answer = Next(Result(answer, code));
            ASSERT_EQ(answer.contains("sessionItem"), ahead->contains("sessionItem"));
            // After the last item neither side has a sessionItem, so there is nothing to compare
            // and the loop condition ends the lesson.
            if (!ahead->contains("sessionItem")) continue;
            Json next = answer["sessionItem"];
            // Items sent ahead carry no followingItems of their own, so the real one must lose
            // them before the two can be equal.
            next.front().erase("followingItems");
            EXPECT_EQ(next, ahead->at("sessionItem"));
        }
        EXPECT_EQ(answer, Json::object());
    }
}

TEST_F(LessonTest, AMistakeComesBackOnceAndProgressCountsItemsDone) {
    Start({{"lessonId", 1101}});
    Json answer = Next();
    const Json first = Item(answer);
    EXPECT_EQ(Value(first["sessionProgress"]["current"]), 0);
    answer = Next(Result(answer, "Incorrect"));
    EXPECT_EQ(Value(Item(answer)["sessionProgress"]["current"]), 0);

    int comebacks = 0;
    double progress = 0;
    while (answer.contains("sessionItem")) {
        const Json& item = Item(answer);
        if (item["exerciseItemId"] == first["exerciseItemId"]) {
            ++comebacks;
            EXPECT_NE(item["id"], first["id"]);
        }
        EXPECT_GE(Value(item["sessionProgress"]["current"]), progress);
        progress = Value(item["sessionProgress"]["current"]);
        // From the comeback on, everything is answered wrongly, which shows that a second mistake
        // on the first item does not bring it back again. The assignment also replaces what item
        // refers to, so item must not be read after it.
        answer = Next(Result(answer, comebacks ? "Incorrect" : "Correct"));
    }
    EXPECT_EQ(comebacks, 1);
}

TEST_F(LessonTest, ARepeatedResultGetsTheSameNextItemAndCountsOnce) {
    Start({{"lessonId", 1101}});
    const Json first = Next();
    const Json second = Next(Result(first, "Correct"));
    EXPECT_EQ(Next(Result(first, "Correct")), second);
    const Json third = Next(Result(second, "Correct"));
    // An older result gets its old answer too, though the lesson has moved on to third.
    EXPECT_EQ(Next(Result(first, "Correct")), second);
    EXPECT_EQ(Next(Result(second, "Correct")), third);
}

TEST_F(LessonTest, APostponedKindIsLeftOutNowAndAhead) {
    Start({{"lessonId", 1101}});
    for (Json answer = Next(nullptr, "skipSpeakingAndListening"); answer.contains("sessionItem");
         answer = Next(Result(answer, "Correct"), "skipSpeakingAndListening")) {
        EXPECT_FALSE(answer["sessionItem"].contains("listening"));
        // The entry for the end of the lesson has no sessionItem; the null default contains
        // nothing and passes.
        for (const Json& following : Item(answer)["followingItems"])
            EXPECT_FALSE(following.value("sessionItem", Json()).contains("listening"));
    }
}

TEST_F(LessonTest, AFinishedLessonIsCountedAndItsGoalStaysSelected) {
    client.SignIn("sofia");
    EXPECT_EQ(Lesson(1101)["status"], "NotStarted");
    Start({{"goalId", 1}, {"courseId", 11}, {"lessonId", 1101}});
    EXPECT_EQ(Lesson(1101)["status"], "InProgress");
    Json answer = Next();
    while (answer.contains("sessionItem")) {
        EXPECT_EQ(Lesson(1101)["status"], "InProgress");
        answer = Next(Result(answer, "Correct"));
    }
    EXPECT_EQ(Lesson(1101)["status"], "Completed");
    EXPECT_EQ(client.Post("/dashboard", Json::object()).Data()["selectedGoalId"], 1);
}

TEST_F(LessonTest, RefusesWhatTheAppMustNotSend) {
    Start({{"lessonId", 1101}});
    const Json first = Next();
    EXPECT_EQ(client.Post("/exercise", {{"sessionId", "other"}}).status, 404);
    EXPECT_EQ(
        client.Post("/exercise", {{"sessionId", session}, {"results", {{"sessionItemId", "x"}}}}).status,
        400);
    // Here the item id is a real one, so the missing resultCode alone causes the refusal.
    EXPECT_EQ(
        client
            .Post("/exercise", {{"sessionId", session}, {"results", {{"sessionItemId", Item(first)["id"]}}}})
            .status,
        400);
    EXPECT_EQ(client.Post("/start-exercise", {{"lessonId", 9}}).status, 404);
    EXPECT_EQ(client.Post("/start-exercise", {{"lessonId", 1101}, {"studyType", "reviewOnly"}}).status, 204);
}

} // namespace

} // namespace Tavro
