#include "Client.h"

#include <map>
#include <regex>
#include <set>

namespace Tavro {

namespace {

/// Plays every lesson and keeps each item with its mode.
std::vector<std::pair<std::string, Json>> AllItems(Client& client, int fewest = 4) {
    std::vector<std::pair<std::string, Json>> items;
    const Json dashboard = client.Post("/dashboard", Json::object()).Data();
    for (const Json& goal : dashboard["goals"]) {
        for (const Json& course : goal["courses"]) {
            for (const Json& lesson : course["lessons"]) {
                const Json start = client.Post("/start-exercise", {{"lessonId", lesson["lessonId"]}}).Data();
                EXPECT_FALSE(start["sessionSplash"]["new"].empty()) << lesson["name"];
                Json answer = client.Post("/exercise", {{"sessionId", start["sessionId"]}}).Data();
                int count = 0;
                for (; answer.contains("sessionItem"); ++count) {
                    const auto item = answer["sessionItem"].begin();
                    items.emplace_back(item.key(), item.value());
                    const Json result = {{"sessionItemId", item.value()["id"]}, {"resultCode", "Correct"}};
                    answer =
                        client.Post("/exercise", {{"sessionId", start["sessionId"]}, {"results", result}})
                            .Data();
                }
                EXPECT_TRUE(count >= fewest && count <= 7) << lesson["name"];
            }
        }
    }
    return items;
}

void CollectAddresses(const Json& node, std::set<std::string>& addresses) {
    if (node.is_object() && node.contains("url")) addresses.insert(node["url"].get<std::string>());
    if (node.is_structured()) {
        for (const Json& child : node)
            CollectAddresses(child, addresses);
    }
}

std::vector<std::string> Gaps(const std::string& placeholder) {
    static const std::regex gap("\\{([^}]+)\\}");
    std::vector<std::string> gaps;
    for (std::sregex_iterator i(placeholder.begin(), placeholder.end(), gap), end; i != end; ++i)
        gaps.push_back((*i)[1]);
    return gaps;
}

/// How many of the gaps have no option that is right there.
int UnansweredGaps(std::size_t gaps, const Json& options) {
    std::set<int> answered;
    for (const Json& option : options) {
        for (int index : option.value("indices", std::vector<int>()))
            answered.insert(index);
    }
    return static_cast<int>(gaps) - static_cast<int>(answered.size());
}

int RightOptions(const Json& options) {
    return static_cast<int>(std::count_if(options.begin(), options.end(),
                                          [](const Json& option) { return option.value("correct", false); }));
}

void Check(const std::string& mode, const Json& item) {
    if (mode == "easy" || mode == "listening") {
        EXPECT_EQ(RightOptions(item["options"]), 1);
    }
    if (mode == "main") {
        std::string spelled;
        for (const Json& step : item["steps"]) {
            spelled += step["reveal"];
            EXPECT_EQ(RightOptions(step["options"]), 1);
        }
        EXPECT_EQ(spelled, item["answer"]["target"]);
        EXPECT_LE(spelled.size(), 26u) << "the app's field takes no more";
    }
    if (mode == "sentenceEasy") {
        const std::size_t gaps = Gaps(item["placeholder"]).size();
        EXPECT_EQ(item["options"].size(), gaps) << "one tile a gap, no distractors";
        EXPECT_EQ(UnansweredGaps(gaps, item["options"]), 0);
    }
    if (mode == "sentenceMedium") {
        EXPECT_EQ(Gaps(item["placeholder"]).size(), item["steps"].size());
    }
    if (mode == "easyTyping") {
        const std::vector<std::string> gaps = Gaps(item["placeholder"]);
        ASSERT_EQ(gaps.size(), item["options"].size());
        for (std::size_t i = 0; i < gaps.size(); ++i) {
            EXPECT_EQ(gaps[i].find(' '), std::string::npos) << "a gap ends at a blank";
            EXPECT_EQ(gaps[i], item["options"][i]["text"]);
        }
    }
    if (mode == "mediumTyping") {
        EXPECT_GE(item["steps"].size(), 2u);
        EXPECT_FALSE(item["steps"][0].contains("options")) << "the first line is only shown";
    }
    if (mode == "conversation") {
        for (const Json& step : item["steps"]) {
            if (step.value("isUser", false)) {
                EXPECT_EQ(UnansweredGaps(Gaps(step["placeholder"]).size(), step["options"]), 0);
            }
        }
    }
    if (mode == "interactiveTip") {
        std::size_t gaps = 0;
        for (const Json& step : item["steps"])
            gaps += Gaps(step["placeholder"]).size();
        EXPECT_EQ(UnansweredGaps(gaps, item["options"]), 0) << "gap numbers run on from line to line";
    }
    if (mode == "matching") {
        std::set<int> left, right;
        for (const Json& row : item["options"]) {
            left.insert(row["left"]["matchId"].get<int>());
            right.insert(row["right"]["matchId"].get<int>());
            EXPECT_NE(row["left"]["matchId"], row["right"]["matchId"]) << "a row isn't a pair";
            EXPECT_NE(row["left"]["type"], "Image");
            EXPECT_NE(row["right"]["type"], "Audio");
        }
        EXPECT_EQ(left, right);
    }
    if (mode == "pronunciation") {
        EXPECT_EQ(Gaps(item["answer"]["target"]).size(), item["targets"].size());
        EXPECT_GT(item["targets"][0]["endTime"], item["targets"][0]["startTime"]);
        EXPECT_TRUE(item["tip"].contains("description"));
    }
    if (mode == "reactBySpeaking" || mode == "roleplayBot") {
        EXPECT_TRUE(item["openingLine"].contains("audio"));
    }
    if (mode == "roleplayBot") {
        EXPECT_EQ(item["errorCases"].size(), 2u);
        EXPECT_EQ(item["exampleConversation"][0]["text"], item["openingLine"]["text"]);
        EXPECT_EQ(item["exampleConversation"].back()["role"], "interlocutor") << "the bot ends the talk";
    }
    if (mode == "nlpWriting") {
        EXPECT_TRUE(item["analysers"].contains("grammarAndSpelling"));
    }
}

TEST(CourseTest, LearnersOnlyGetWhatTheAppCanShow) {
    Sandbox sandbox({.playable = true});
    Client client(sandbox);
    client.SignIn("lucia");
    std::set<int> ids;
    for (const auto& [mode, item] : AllItems(client, 3)) {
        SCOPED_TRACE(mode + " " + item.dump().substr(0, 200));
        EXPECT_TRUE(mode == "easy" || mode == "listening" || mode == "main");
        EXPECT_TRUE(ids.insert(item["exerciseItemId"].get<int>()).second);
        Check(mode, item);
        EXPECT_EQ(client.Get("/content" + item["answerAudio"]["url"].get<std::string>()).status, 200);
    }
}

TEST(CourseTest, EveryItemIsCompleteAndItsContentIsServed) {
    Sandbox sandbox;
    Client client(sandbox);
    client.SignIn("lucia");
    std::map<std::string, int> modes;
    std::set<std::string> addresses;
    for (const auto& [mode, item] : AllItems(client)) {
        SCOPED_TRACE(mode + " " + item.dump().substr(0, 200));
        ++modes[mode];
        Check(mode, item);
        if (mode == "main") {
            EXPECT_FALSE(item["alternatives"].empty());
        }
        CollectAddresses(item, addresses);
    }
    EXPECT_EQ(modes.size(), 19u);
    CollectAddresses(client.Post("/dashboard", Json::object()).Data(), addresses);
    for (const std::string& address : addresses)
        EXPECT_EQ(client.Get("/content" + address).status, 200) << address << ": run sandbox/data/make-audio";
}

} // namespace

} // namespace Tavro
