/*
 * Rebuilds a lesson so that it holds no exercise mode the app lacks. Items in a known mode move
 * over unchanged. From another item's content, a recursive search picks the learner's own
 * sentences, and the first two at most become typing exercises in the item's place, so the order
 * of the lesson stays. An item in which no sentence is found drops out.
 */
#include "TypedInstead.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace Tavro::SandboxParts {

namespace {

const std::set<std::string> modesOfApp = {"easy", "listening", "main"};

constexpr std::size_t sentencesOfItem = 2;
constexpr std::size_t longestSentence = 48; // one that fits on the screen
constexpr std::size_t mostPieces = 4;

/// All parts of an item in which the learner says something that is translated.
void CollectSentences(const Json& node, std::vector<const Json*>& found) {
    if (!node.is_structured()) return;
    // A part without "isUser" counts as the learner's. Someone else's part isn't taken itself, but
    // the search still goes on below it.
    const bool someoneElse = node.is_object() && !node.value("isUser", true);
    if (node.is_object() && node.contains("answerAudio") && !someoneElse) {
        const std::string target = node["answer"]["target"];
        if (target.size() <= longestSentence) found.push_back(&node);
    }
    for (const Json& child : node)
        CollectSentences(child, found);
}

/// For learners who choose the answer piece by piece: the wrong options are its other pieces.
Json Steps(const std::string& sentence) {
    std::istringstream text(sentence);
    std::vector<std::string> words, pieces;
    for (std::string word; text >> word;)
        words.push_back(word);
    // Rounded up, so that there are never more than four pieces: 5 words give a length of 2 and
    // pieces of 2, 2 and 1 words. Without words the length is 0, but then the loop that divides by
    // it doesn't run.
    const std::size_t length = (words.size() + mostPieces - 1) / mostPieces;
    for (std::size_t i = 0; i < words.size(); ++i) {
        if (i % length == 0) pieces.emplace_back();
        // The blank stays at the end of a piece, so the pieces joined together give the whole
        // sentence.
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

Item Typed(const Item& item, const Json& sentence, int id) {
    // A copy, so that taking out the braces leaves the lesson's own content as it was.
    Json answer = sentence["answer"];
    answer["target"] = WithoutGaps(answer["target"]);
    Item typed{"main", {}, item.voice, item.review, Json::array(), Json::object()};
    typed.content = {{"exerciseItemId", id},
                     {"answer", answer},
                     {"answerAudio", sentence["answerAudio"]},
                     {"image", item.content.value("image", Json{{"url", "/images/lesson-book.png"}})},
                     {"steps", Steps(answer["target"])}};
    return typed;
}

} // namespace

void TypeInsteadOfNewModes(Lesson& lesson) {
    // Lesson 3 counts from 350, and the number goes on across its items, so no two typed exercises
    // of a lesson share an id.
    int nextId = lesson.id * 100 + 50; // beyond those of the data file
    std::vector<Item> items;
    for (Item& item : lesson.items) {
        if (modesOfApp.contains(item.mode)) {
            items.push_back(std::move(item));
            continue;
        }
        // These point into item.content, so the item must stay where it is until Typed has copied
        // from them.
        std::vector<const Json*> sentences;
        CollectSentences(item.content, sentences);
        if (sentences.size() > sentencesOfItem) sentences.resize(sentencesOfItem);
        for (const Json* sentence : sentences)
            items.push_back(Typed(item, *sentence, nextId++));
    }
    lesson.items = std::move(items);
}

} // namespace Tavro::SandboxParts
