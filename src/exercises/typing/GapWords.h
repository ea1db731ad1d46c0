#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Tavro::UI {

/// A word of a sentence in which something is to be typed, such as "{wash the dishes}," or "gl{ass}". Words
/// stand together in a row; blanks within a gap don't end one.
struct GapWord {
    std::string before; ///< its gap; a word without one is all here
    bool hasGap = false;
    std::string after;
};

/// A word has one gap. Further braces in it are plain text.
std::vector<GapWord> GapWordsOf(std::string_view sentence);

} // namespace Tavro::UI
