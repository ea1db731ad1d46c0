#pragma once

#include "exercises/GapLine.h"
#include "ui/UIExtensions.h"

#include "Items.h"

namespace Tavro::UI {

/// A sentence as a learner sees it: "Yes, +please. We * a _." Right words have a plus, wrong ones a minus and
/// those of a line that is heard a tilde. Gaps: `*` blinks, `!` is marked, `_` is open.
inline std::string Seen(const GapLine& line) {
    std::string text = line.FullAnswerText().Text();
    auto replace = [&](const std::string& markup, const char* sign) {
        for (size_t at = text.find(markup); at != text.npos; at = text.find(markup, at))
            text.replace(at, markup.size(), sign);
    };
    auto gap = [](Colour colour) { return "<sprite index=0 color=#" + HexOf(colour) + ">"; };
    auto word = [](Colour colour) { return "<color=#" + HexOf(colour) + ">"; };
    replace("<sprite index=0 tint=1>", "*");
    replace(gap(Colours::blue), "!");
    replace(gap(Colours::dot), "_");
    replace(word(Colours::leaf), "+");
    replace(word(Colours::brick), "-");
    replace(word(Colours::blue), "~");
    replace(word(Colours::ink), "");
    replace("</color>", "");
    return text;
}

inline std::string SeenSentence(TestStage& stage) {
    return Seen(*stage.Root().GetInChildren<GapLine>().front());
}

} // namespace Tavro::UI
