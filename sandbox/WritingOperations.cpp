#include "Backend.h"
#include "Text.h"

#include <algorithm>

namespace Tavro::SandboxParts {

namespace {

constexpr double costOfMistake = 0.06;
constexpr int longestSentence = 40;

bool IsWordPart(const std::string& text, std::size_t at) {
    return at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '\'');
}

/// Where a known mistake stands as whole words, at or after a place.
std::size_t Find(const std::string& text, const std::string& mistake, std::size_t from) {
    for (std::size_t at = text.find(mistake, from); at != std::string::npos;
         at = text.find(mistake, at + 1)) {
        if ((at == 0 || !IsWordPart(text, at - 1)) && !IsWordPart(text, at + mistake.size())) return at;
    }
    return std::string::npos;
}

Json FindMistakes(const std::string& text, const Json& known) {
    const std::string lower = Lower(text);
    Json matches = Json::array();
    for (const Json& mistake : known) {
        const std::string wrong = mistake.at("wrong");
        for (std::size_t at = Find(lower, wrong, 0); at != std::string::npos;
             at = Find(lower, wrong, at + 1)) {
            matches.push_back({{"message", mistake.at("message")},
                               {"replacements", mistake.at("right")},
                               {"offset", Units(text.substr(0, at))},
                               {"errorLength", Units(wrong)},
                               {"erroneousSegment", text.substr(at, wrong.size())}});
        }
    }
    std::sort(matches.begin(), matches.end(),
              [](const Json& a, const Json& b) { return a["offset"] < b["offset"]; });
    return matches;
}

/// The middle of each sentence that is too long.
Json PlacesToDivide(const std::string& text) {
    Json places = Json::array();
    std::vector<std::size_t> blanks;
    for (std::size_t i = 0; i <= text.size(); ++i) {
        if (i < text.size() && text[i] == ' ') blanks.push_back(i);
        if (i < text.size() && text[i] != '.' && text[i] != '!' && text[i] != '?') continue;
        if (blanks.size() > longestSentence)
            places.push_back(Units(text.substr(0, blanks[blanks.size() / 2])));
        blanks.clear();
    }
    return places;
}

Reply GradeWriting(Backend& backend, Call& call) {
    const std::string text = call.body.at("data").at("text");
    call.body.at("data").at("analysers");
    const Json matches = FindMistakes(text, ReadJson(backend.dataFolder / "mistakes.json"));
    return Json{{"grammarAndSpelling",
                 {{"matches", matches},
                  {"wallOfTextCharIds", PlacesToDivide(text)},
                  {"score", std::max(0.0, 1 - costOfMistake * static_cast<double>(matches.size()))},
                  {"text", text}}}};
}

Reply TakeDifficulty(Backend&, Call& call) {
    const int difficulty = call.body.at("difficulty");
    if (difficulty < 1 || difficulty > 5) throw Refusal(400, "a difficulty is from 1 to 5");
    return Json::object();
}

Reply Take(Backend&, Call&) {
    return Json::object();
}

} // namespace

std::span<const Operation> WritingOperations() {
    static const Operation operations[] = {
        {"POST", "/nlp-writing", true, GradeWriting}, {"POST", "/difficulty-lesson", true, TakeDifficulty},
        {"POST", "/feedback-lesson", true, Take},     {"POST", "/feedback", true, Take},
        {"POST", "/send-event", false, Take},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
