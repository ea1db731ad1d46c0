#include "Client.h"

#include <iterator>
#include <map>
#include <regex>
#include <set>
#include <sstream>

namespace Tavro {

namespace {

using Items = std::vector<std::pair<std::string, Json>>;

/// Plays a lesson and keeps each item with its mode.
Items Play(Client& client, const Json& lesson) {
    Items items;
    const Json start = client.Post("/start-exercise", {{"lessonId", lesson["lessonId"]}}).Data();
    EXPECT_FALSE(start["sessionSplash"]["new"].empty()) << lesson["name"];
    Json answer = client.Post("/exercise", {{"sessionId", start["sessionId"]}}).Data();
    while (answer.contains("sessionItem")) {
        const auto item = answer["sessionItem"].begin();
        items.emplace_back(item.key(), item.value());
        const Json result = {{"sessionItemId", item.value()["id"]}, {"resultCode", "Correct"}};
        answer = client.Post("/exercise", {{"sessionId", start["sessionId"]}, {"results", result}}).Data();
    }
    return items;
}

Items AllItems(Client& client) {
    Items items;
    const Json dashboard = client.Post("/dashboard", Json::object()).Data();
    for (const Json& goal : dashboard["goals"]) {
        for (const Json& course : goal["courses"]) {
            for (const Json& lesson : course["lessons"]) {
                const Items played = Play(client, lesson);
                EXPECT_TRUE(played.size() >= 4 && played.size() <= 7) << lesson["name"];
                items.insert(items.end(), played.begin(), played.end());
            }
        }
    }
    return items;
}

/// The lessons of both forms of the level test.
Items LevelTestItems(Client& client) {
    Items items;
    for (const char* learner : {"carmen", "pablo"}) {
        client.SignIn(learner);
        const Json goal = client.Post("/slt-dashboard", Json::object()).Data()["startingLevelGoal"];
        for (const Json& course : goal["courses"]) {
            for (const Json& lesson : course["lessons"]) {
                const Items played = Play(client, lesson);
                EXPECT_TRUE(played.size() >= 1 && played.size() <= 3) << lesson["name"];
                items.insert(items.end(), played.begin(), played.end());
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

std::string Plain(std::string text) {
    static const std::regex marks(R"(\[[^\]]*\]|[{}])");
    return std::regex_replace(text, marks, "");
}

/// Without what may stand around a word.
std::string Bare(const std::string& text) {
    const std::size_t from = text.find_first_not_of(' ');
    return text.substr(from, text.find_last_not_of(" .,!?") - from + 1);
}

/// What a text ends with: a sign or just a letter.
char SignAtEnd(const std::string& text) {
    const char last = text.empty() ? ' ' : text.back();
    return std::string(".!?").find(last) == std::string::npos ? ' ' : last;
}

int CountWords(const Json& blocks) {
    static const std::regex tag(R"(\[[^\]]*\])");
    std::string text;
    for (const Json& block : blocks)
        text += std::regex_replace(block.value("script", ""), tag, " ") + " ";
    std::istringstream in(text);
    return static_cast<int>(std::distance(std::istream_iterator<std::string>(in), {}));
}

/// What holds for every part of every item.
void CheckEverywhere(const Json& node) {
    if (!node.is_structured()) return;
    if (node.is_object() && node.contains("placeholder") && node.contains("answer")) {
        EXPECT_EQ(Plain(node["placeholder"]), node["answer"]["target"].get<std::string>());
    }
    if (node.is_object() && node.contains("target") && node.contains("translation")) {
        EXPECT_EQ(SignAtEnd(node["target"]), SignAtEnd(node["translation"])) << node;
    }
    if (node.is_object() && node.contains("options")) {
        std::set<std::string> texts;
        std::size_t withText = 0;
        for (const Json& option : node["options"]) {
            if (!option.contains("text")) continue;
            ++withText;
            const Json& text = option["text"];
            texts.insert(Bare(text.is_string() ? text : text["target"]));
        }
        EXPECT_EQ(texts.size(), withText) << "two options look the same: " << node["options"];
    }
    for (const Json& child : node)
        CheckEverywhere(child);
}

/// Each tile says what stands in its gap. A wrong one has an empty list of gaps: without a list it can't be
/// taken back.
void CheckTiles(const std::vector<std::string>& gaps, const Json& options) {
    for (const Json& option : options) {
        ASSERT_TRUE(option.contains("indices")) << option;
        for (std::size_t index : option["indices"]) {
            ASSERT_LT(index, gaps.size());
            EXPECT_EQ(Bare(gaps[index]), option["text"].get<std::string>());
        }
    }
}

const Json& RightOption(const Json& options) {
    return *std::find_if(options.begin(), options.end(),
                         [](const Json& option) { return option.value("correct", false); });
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

/// The letters of each sound are marked within its word. The app adds what ends the sentences of a tip.
void CheckSounds(const Json& item) {
    const std::string sentence = item["answer"]["target"];
    const std::vector<std::string> letters = Gaps(sentence);
    ASSERT_EQ(letters.size(), item["targets"].size());
    EXPECT_GT(item["targets"][0]["endTime"], item["targets"][0]["startTime"]);
    std::vector<std::string> texts = {item["tip"]["description"]};
    for (std::size_t i = 0; i < letters.size(); ++i) {
        const std::string word = item["targets"][i]["word"];
        EXPECT_LT(letters[i].size(), word.size());
        EXPECT_NE(word.find(letters[i]), std::string::npos);
        for (const Json& feedback : item["targets"][i]["feedbacks"]) {
            EXPECT_NE(feedback["key"].get<std::string>().find("Error"), std::string::npos);
            texts.push_back(feedback["content"]);
        }
    }
    for (const std::string& text : texts)
        EXPECT_NE(text.back(), '.') << text;
}

/// Who writes "it is" for "it's" is right as well, and so is who ends the answer with a full stop or nothing.
void CheckOtherForms(const Json& item) {
    std::set<std::string> accepted = {item["answer"]["target"]};
    for (const Json& alternative : item["alternatives"])
        EXPECT_TRUE(accepted.insert(alternative["text"]).second) << alternative << " comes twice";
    for (const Json& alternative : item["alternatives"])
        EXPECT_TRUE(accepted.contains(Bare(alternative["text"]) + ".")) << alternative;
    static const std::pair<const char*, const char*> forms[] = {{"'m ", " am "},
                                                                {" am ", "'m "},
                                                                {"'d ", " would "},
                                                                {" would ", "'d "},
                                                                {"'ll ", " will "},
                                                                {" will ", "'ll "},
                                                                {"'s (?!been )", " is "},
                                                                {"([^s]) is ", "$1's "},
                                                                {"'s been ", " has been "},
                                                                {" has been ", "'s been "},
                                                                {"'ve ", " have "}};
    for (const std::string& answer : accepted) {
        const std::string words = Bare(answer);
        EXPECT_TRUE(accepted.contains(words)) << answer;
        for (const auto& [form, other] : forms) {
            const std::string same = std::regex_replace(words, std::regex(form), other);
            EXPECT_TRUE(accepted.contains(same)) << same << " is refused";
        }
    }
}

void Check(const std::string& mode, const Json& item) {
    CheckEverywhere(item);
    if (mode == "easy" || mode == "listening") {
        ASSERT_EQ(RightOptions(item["options"]), 1);
    }
    if (mode == "easy") {
        EXPECT_EQ(RightOption(item["options"])["text"], item["answer"]["target"]);
    }
    if (mode == "main") {
        std::string spelled;
        for (const Json& step : item["steps"]) {
            spelled += step["reveal"];
            ASSERT_EQ(RightOptions(step["options"]), 1);
            EXPECT_GE(step["options"].size(), 2u) << "nothing to choose";
            EXPECT_EQ(Bare(RightOption(step["options"])["text"]), Bare(step["reveal"]));
        }
        EXPECT_EQ(spelled, item["answer"]["target"].get<std::string>());
        EXPECT_LE(spelled.size(), 26u) << "the app's field takes no more";
        CheckOtherForms(item);
    }
    if (mode == "sentenceEasy") {
        const std::size_t gaps = Gaps(item["placeholder"]).size();
        EXPECT_EQ(item["options"].size(), gaps) << "one tile a gap, no distractors";
        EXPECT_EQ(UnansweredGaps(gaps, item["options"]), 0);
        CheckTiles(Gaps(item["placeholder"]), item["options"]);
    }
    if (mode == "sentenceMedium") {
        const std::vector<std::string> gaps = Gaps(item["placeholder"]);
        ASSERT_EQ(gaps.size(), item["steps"].size());
        for (std::size_t i = 0; i < gaps.size(); ++i) {
            const Json& step = item["steps"][i];
            ASSERT_EQ(RightOptions(step["options"]), 1);
            EXPECT_EQ(RightOption(step["options"])["text"], gaps[i]);
            EXPECT_EQ(step["reveal"], gaps[i]);
        }
    }
    if (mode == "easyTyping") {
        const std::vector<std::string> gaps = Gaps(item["placeholder"]);
        ASSERT_EQ(gaps.size(), item["options"].size());
        for (std::size_t i = 0; i < gaps.size(); ++i) {
            EXPECT_EQ(gaps[i].find(' '), std::string::npos) << "a gap ends at a blank";
            EXPECT_EQ(gaps[i], item["options"][i]["text"].get<std::string>());
        }
    }
    if (mode == "mediumTyping") {
        EXPECT_GE(item["steps"].size(), 2u);
        EXPECT_FALSE(item["steps"][0].contains("options")) << "the first line is only shown";
        for (std::size_t i = 1; i < item["steps"].size(); ++i) {
            const std::vector<std::string> gaps = Gaps(item["steps"][i]["placeholder"]);
            ASSERT_EQ(gaps.size(), item["steps"][i]["options"].size());
            for (std::size_t gap = 0; gap < gaps.size(); ++gap)
                EXPECT_EQ(item["steps"][i]["options"][gap]["text"]["target"], gaps[gap]);
        }
    }
    if (mode == "conversation") {
        for (const Json& step : item["steps"]) {
            if (step.value("isUser", false)) {
                EXPECT_EQ(UnansweredGaps(Gaps(step["placeholder"]).size(), step["options"]), 0);
                CheckTiles(Gaps(step["placeholder"]), step["options"]);
            }
        }
    }
    if (mode == "interactiveTip") {
        std::vector<std::string> gaps;
        for (const Json& step : item["steps"]) {
            for (const std::string& gap : Gaps(step["placeholder"]))
                gaps.push_back(gap);
        }
        EXPECT_EQ(UnansweredGaps(gaps.size(), item["options"]), 0) << "gap numbers run on from line to line";
        CheckTiles(gaps, item["options"]);
    }
    if (mode == "reaction") {
        for (const Json& step : item["steps"]) {
            if (!step.value("isUser", false)) continue;
            ASSERT_EQ(RightOptions(step["options"]), 1);
            EXPECT_EQ(RightOption(step["options"])["text"], step["answer"]["target"]);
        }
    }
    if (mode == "readingComprehension" || mode == "listeningComprehension") {
        for (const Json& step : item["steps"])
            EXPECT_EQ(RightOptions(step["options"]), 1);
    }
    if (mode == "readingComprehension") {
        EXPECT_EQ(item["wordCount"], std::to_string(CountWords(item["text"]["blocks"])) + " palabras");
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
        CheckSounds(item);
    }
    if (mode == "recitedConversation") {
        const int steps = static_cast<int>(item["steps"].size());
        for (int i = 0; i < steps; ++i) {
            const int jump = item["steps"][i].value("nextCorrectIndex", 0);
            EXPECT_TRUE(jump == 0 || (jump > i && jump < steps)) << "the talk only goes on";
        }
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

TEST(CourseTest, EveryItemIsCompleteAndItsContentIsServed) {
    Sandbox sandbox;
    Client client(sandbox);
    client.SignIn("lucia");
    std::map<std::string, int> modes;
    std::set<std::string> addresses;
    Items items = AllItems(client);
    const Items test = LevelTestItems(client);
    items.insert(items.end(), test.begin(), test.end());
    for (const auto& [mode, item] : items) {
        SCOPED_TRACE(mode + " " + item.dump().substr(0, 200));
        ++modes[mode];
        Check(mode, item);
        CollectAddresses(item, addresses);
    }
    EXPECT_EQ(modes.size(), 19u) << "a new mode counts here, too";
    CollectAddresses(client.Post("/dashboard", Json::object()).Data(), addresses);
    // Some lines travel inside answers instead of under an address.
    for (const std::string& clip : Sandbox::Clips())
        addresses.insert("/sounds/" + clip.substr(0, clip.find('\t')));
    for (const std::string& address : addresses)
        EXPECT_EQ(client.Get("/content" + address).status, 200) << address << ": run sandbox/data/make-audio";
}

} // namespace

} // namespace Tavro
