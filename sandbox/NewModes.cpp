#include "NewModes.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace Tavro::SandboxParts {

namespace {

const std::set<std::string> modesOfApp = {"easy", "listening", "main"};

constexpr std::size_t sentencesOfItem = 2;
constexpr std::size_t mostPieces = 4;
constexpr std::size_t longestTyped = 26; // what the app's field takes

/// A translated sentence with its sound, as a part of an item.
using Sentence = const Json*;

/// Without those that somebody else says.
std::vector<Sentence> SentencesOf(const Json& node) {
    std::vector<Sentence> found;
    if (!node.is_structured()) return found;
    if (node.is_object() && node.contains("answerAudio") && node.value("isUser", true))
        found.push_back(&node);
    for (const Json& child : node) {
        const std::vector<Sentence> below = SentencesOf(child);
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

/// For learners who choose the answer piece by piece: the wrong options are its other pieces.
Json Steps(const std::string& sentence) {
    std::istringstream text(sentence);
    std::vector<std::string> words, pieces;
    for (std::string word; text >> word;)
        words.push_back(word);
    const std::size_t length = (words.size() + mostPieces - 1) / mostPieces;
    for (std::size_t i = 0; i < words.size(); ++i) {
        if (i % length == 0) pieces.emplace_back();
        pieces.back() += words[i] + (i + 1 < words.size() ? " " : "");
    }
    Json steps = Json::array();
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        Json options = Json::array();
        for (std::size_t j = 0; j < pieces.size() && j < 3; ++j) {
            // Three of them, the right one among them.
            const std::size_t piece = i < 3 || j < 2 ? j : i;
            options.push_back({{"text", pieces[piece]}, {"correct", piece == i}});
        }
        steps.push_back({{"reveal", pieces[i]}, {"options", options}});
    }
    return steps;
}

std::string WithoutGaps(std::string text) {
    std::erase_if(text, [](char c) { return c == '{' || c == '}'; });
    return text;
}

Json Typed(const Json& answer) {
    return {{"main", {{"steps", Steps(answer["target"])}}}};
}

/// The learner picks what it means, among meanings of the course's other sentences.
Json Heard(const Json& answer, const std::vector<std::string>& meanings) {
    const std::string right = answer["translation"];
    std::size_t next = std::size_t(std::find(meanings.begin(), meanings.end(), right) - meanings.begin());
    Json options = {{{"text", right}, {"correct", true}}};
    while (options.size() < 3) {
        const std::string& other = meanings[++next % meanings.size()];
        if (other != right) options.push_back({{"text", other}});
    }
    std::rotate(options.begin(), options.begin() + std::ptrdiff_t(next % 3), options.end());
    return {{"listening", {{"question", "¿Qué significa?"}, {"options", options}}}};
}

Item Instead(const Item& item, const Json& sentence, int id, const std::vector<std::string>& meanings) {
    Json answer = sentence["answer"];
    answer["target"] = WithoutGaps(answer["target"]);
    const bool isShort = answer["target"].get<std::string>().size() <= longestTyped;
    const Json made = isShort ? Typed(answer) : Heard(answer, meanings);

    Item other{made.begin().key(), made.front(), item.voice, item.review, Json::array(), Json::object()};
    other.content["exerciseItemId"] = id;
    other.content["answer"] = answer;
    other.content["answerAudio"] = sentence["answerAudio"];
    other.content["image"] = item.content.value("image", Json{{"url", "/images/lesson-book.png"}});
    return other;
}

void ReplaceNewModes(Lesson& lesson, const std::vector<std::string>& meanings) {
    int nextId = lesson.id * 100 + 50; // beyond those of the data file
    std::vector<Item> items;
    for (Item& item : lesson.items) {
        if (modesOfApp.contains(item.mode)) {
            items.push_back(std::move(item));
            continue;
        }
        std::vector<Sentence> sentences = SentencesOf(item.content);
        if (sentences.size() > sentencesOfItem) sentences.resize(sentencesOfItem);
        for (Sentence sentence : sentences)
            items.push_back(Instead(item, *sentence, nextId++, meanings));
    }
    lesson.items = std::move(items);
}

} // namespace

void ReplaceNewModes(Course& course) {
    std::vector<std::string> meanings;
    for (const Lesson& lesson : course.lessons) {
        for (const Item& item : lesson.items) {
            for (Sentence sentence : SentencesOf(item.content)) {
                const std::string meaning = (*sentence)["answer"]["translation"];
                if (std::find(meanings.begin(), meanings.end(), meaning) == meanings.end())
                    meanings.push_back(meaning);
            }
        }
    }
    for (Lesson& lesson : course.lessons)
        ReplaceNewModes(lesson, meanings);
}

} // namespace Tavro::SandboxParts
