#include "NewModes.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace Tavro::SandboxParts {

namespace {

const std::set<std::string> modesToCome = {"nlpWriting", "reactBySpeaking", "roleplayBot"};

constexpr std::size_t sentencesOfItem = 2;
constexpr std::size_t mostPieces = 4;
constexpr std::size_t longestTyped = 26; // what the app's field takes

/// A translated sentence with its sound, as a part of an item.
using Sentence = const Json*;

void Collect(const Json& node, bool isTalk, std::vector<Sentence>& found) {
    if (!node.is_structured()) return;
    if (node.is_object() && node.contains("answerAudio") && node.value("isUser", !isTalk))
        found.push_back(&node);
    for (const Json& child : node)
        Collect(child, isTalk, found);
}

/// In a talk, only what the learner says.
std::vector<Sentence> SentencesOf(const Item& item) {
    static const std::set<std::string> talks = {"conversation", "reaction", "recitedConversation"};
    std::vector<Sentence> found;
    Collect(item.content, talks.contains(item.mode), found);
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

/// The same sentence with its short forms written out, or the other way round.
Json OtherSpellings(const std::string& sentence) {
    static const std::pair<std::string, std::string> forms[] = {{"I'm ", "I am "},
                                                                {"I am ", "I'm "},
                                                                {"You are ", "You're "},
                                                                {"It's ", "It is "},
                                                                {"I've ", "I have "}};
    Json spellings = Json::array();
    for (const auto& [form, other] : forms) {
        const std::size_t at = sentence.find(form);
        if (at == std::string::npos) continue;
        spellings.push_back({{"text", std::string(sentence).replace(at, form.size(), other)}});
    }
    return spellings;
}

Json Typed(const Json& answer) {
    const std::string sentence = answer["target"];
    return {{"main", {{"steps", Steps(sentence)}, {"alternatives", OtherSpellings(sentence)}}}};
}

/// The learner picks what it means, among meanings of the course's other sentences. They are those closest in
/// length, which would tell the right one otherwise.
Json Heard(const Json& answer, std::vector<std::string> meanings) {
    const std::string right = answer["translation"];
    std::erase_if(meanings, [&](const std::string& other) {
        return other.find(right) != std::string::npos || right.find(other) != std::string::npos;
    });
    auto distance = [&](const std::string& other) {
        return std::abs(std::ptrdiff_t(other.size()) - std::ptrdiff_t(right.size()));
    };
    std::stable_sort(meanings.begin(), meanings.end(),
                     [&](const std::string& a, const std::string& b) { return distance(a) < distance(b); });
    if (meanings.size() > 2) meanings.resize(2);
    Json options = Json::array();
    for (const std::string& other : meanings)
        options.push_back({{"text", other}});
    options.insert(options.begin() + std::ptrdiff_t(right.size() % (options.size() + 1)),
                   Json{{"text", right}, {"correct", true}});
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
        if (!modesToCome.contains(item.mode)) {
            items.push_back(std::move(item));
            continue;
        }
        std::vector<Sentence> sentences = SentencesOf(item);
        if (sentences.size() > sentencesOfItem) sentences.resize(sentencesOfItem);
        for (Sentence sentence : sentences)
            items.push_back(Instead(item, *sentence, nextId++, meanings));
    }
    lesson.items = std::move(items);
}

} // namespace

void ReplaceNewModes(Course& course) {
    std::vector<std::string> meanings; // of whole sentences
    for (const Lesson& lesson : course.lessons) {
        for (const Item& item : lesson.items) {
            for (Sentence sentence : SentencesOf(item)) {
                const std::string meaning = (*sentence)["answer"]["translation"];
                const bool whole = std::string(".!?").find(meaning.back()) != std::string::npos;
                if (whole && std::find(meanings.begin(), meanings.end(), meaning) == meanings.end())
                    meanings.push_back(meaning);
            }
        }
    }
    for (Lesson& lesson : course.lessons)
        ReplaceNewModes(lesson, meanings);
}

} // namespace Tavro::SandboxParts
