/*
 * Answers the sandbox's requests about writing and feedback, through a table that pairs method and
 * path with a handler. GradeWriting does the real work: it searches the text for the mistakes
 * listed in a data file, marks where overlong sentences could be divided and derives a score.
 * Places in the text are found as byte positions but reported in 16-bit units, so each goes
 * through Units first. The other handlers store nothing: one checks a range, the other accepts
 * whatever comes.
 */
#include "Backend.h"
#include "Text.h"

#include <algorithm>
#include <regex>

namespace Tavro::SandboxParts {

namespace {

constexpr double costOfMistake = 0.06;
constexpr int longestSentence = 40;

/// Finds a known mistake as whole words, with either apostrophe: phones type ’ for '.
std::regex PatternOf(const std::string& mistake) {
    static const std::regex apostrophe("'");
    // The apostrophes are alternatives and not a character class, because ’ is three bytes here
    // and a class would match just one of them. The lookahead is needed since a word boundary also
    // lies before an apostrophe: without it, "can" would be found in "can't".
    return std::regex("\\b" + std::regex_replace(mistake, apostrophe, "(?:'|’)") + "\\b(?!'|’)",
                      std::regex::icase);
}

/// What should stand there, with a capital letter and the apostrophes where the learner writes so.
Json Corrections(Json right, const std::string& wrong, bool hasPhoneApostrophes) {
    static const std::regex apostrophe("'");
    for (Json& correction : right) {
        std::string words = correction;
        // The capital comes from the match: for "Dont", the correction "don't" becomes "Don't",
        // and "Don’t" if the text has phone apostrophes.
        if (std::isupper(static_cast<unsigned char>(wrong[0])))
            words[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(words[0])));
        correction = hasPhoneApostrophes ? std::regex_replace(words, apostrophe, "’") : words;
    }
    return right;
}

Json FindMistakes(const std::string& text, const Json& known) {
    // Decided once for the whole text, so a mistake written without an apostrophe is also
    // corrected in the learner's style.
    const bool hasPhoneApostrophes = text.find("’") != std::string::npos;
    Json matches = Json::array();
    for (const Json& mistake : known) {
        // Needs a name of its own: the iterator keeps a pointer to the expression, which must live
        // as long as the loop.
        const std::regex pattern = PatternOf(mistake.at("wrong"));
        for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end; ++found) {
            const std::string wrong = found->str();
            matches.push_back({{"message", mistake.at("message")},
                               {"replacements", Corrections(mistake.at("right"), wrong, hasPhoneApostrophes)},
                               {"offset", Units(text.substr(0, static_cast<std::size_t>(found->position())))},
                               {"errorLength", Units(wrong)},
                               {"erroneousSegment", wrong}});
        }
    }
    // The matches come grouped by known mistake, so they have to be put in the order of the text.
    std::sort(matches.begin(), matches.end(),
              [](const Json& a, const Json& b) { return a["offset"] < b["offset"]; });
    return matches;
}

/// The middle of each sentence that is too long.
Json PlacesToDivide(const std::string& text) {
    Json places = Json::array();
    std::vector<std::size_t> blanks;
    // Runs one step past the end, so that a last sentence without a full stop is also closed and
    // measured.
    for (std::size_t i = 0; i <= text.size(); ++i) {
        if (i < text.size() && text[i] == ' ') blanks.push_back(i);
        if (i < text.size() && text[i] != '.' && text[i] != '!' && text[i] != '?') continue;
        // Length is counted in blanks: 40 still pass, and with 41 the place is the blank with
        // index 20, the middle one.
        if (blanks.size() > longestSentence)
            places.push_back(Units(text.substr(0, blanks[blanks.size() / 2])));
        blanks.clear();
    }
    return places;
}

Reply GradeWriting(Backend& backend, Call& call) {
    const std::string text = call.body.at("data").at("text");
    // The value isn't used. The access makes a request without this field fail, as at() throws.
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
    // Static, because the span that is returned doesn't own the table and would otherwise point to
    // a dead array.
    static const Operation operations[] = {
        {"POST", "/nlp-writing", true, GradeWriting}, {"POST", "/difficulty-lesson", true, TakeDifficulty},
        {"POST", "/feedback-lesson", true, Take},     {"POST", "/feedback", true, Take},
        {"POST", "/send-event", false, Take},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
