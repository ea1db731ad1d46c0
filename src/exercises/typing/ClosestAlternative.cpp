/*
 * Scores the target and each alternative by the characters they share with the typed answer, and
 * returns the best one's index. Order and position of the characters don't matter.
 */
#include "exercises/typing/ClosestAlternative.h"

#include "engine/text/Unicode.h"
#include "ui/Engine.h"

#include <algorithm>
#include <limits>

namespace Tavro::UI {
namespace {

// No count of shared characters exceeds this, so the first text that gets it stays the closest.
constexpr int sameWord = std::numeric_limits<int>::max();

/// The first of equal ones.
std::u32string LongestWord(const std::u32string& text) {
    std::u32string longest;
    for (size_t begin = 0; begin < text.size();) {
        // The last word has no blank behind it, so the end of the text ends it. Two blanks in a
        // row give an empty word, which is never longer.
        size_t end = std::min(text.find(U' ', begin), text.size());
        if (end - begin > longest.size()) longest = text.substr(begin, end - begin);
        begin = end + 1;
    }
    return longest;
}

/// How many characters of the answer the candidate has, too, each of its own counted once.
int Closeness(const std::u32string& answer, const std::string& candidate) {
    std::u32string left = Unicode::Decode(candidate);
    if (LongestWord(answer) == left) return sameWord;
    int shared = 0;
    for (char32_t character : answer) {
        // For the answer "letter" and the candidate "tree", e, t, e and r are found and used up,
        // which makes 4; l and the second t find nothing.
        size_t at = left.find(character);
        if (at == left.npos) continue;
        left.erase(at, 1);
        ++shared;
    }
    return shared;
}

} // namespace

int ClosestAlternative(const std::string& answer, const std::string& target,
                       const std::vector<std::string>& alternatives) {
    std::u32string typed = Unicode::Decode(answer);
    int closest = -1;
    int best = Closeness(typed, target);
    for (size_t i = 0; i < alternatives.size(); ++i) {
        int closeness = Closeness(typed, alternatives[i]);
        // In a tie the earlier text stays, and the target comes before them all.
        if (closeness <= best) continue;
        best = closeness;
        closest = int(i);
    }
    return closest;
}

} // namespace Tavro::UI
