/*
 * Shows a learner's text with its mistakes marked and a tooltip to explain them, and plays a tap
 * on the first mistake. GradedText writes the text once and derives every position from it, so the
 * wording can change without any counting. The tooltip is set up with the page before the text
 * receives it.
 */
#include "devtools/playground/Pages.h"
#include "engine/input/Input.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/writing/NlpWritingHighlightedUserInput.h"

namespace Tavro::UI::Playground {

void GradedText(Build page) {
    Build panel = page.At(20, 266, 335, 240).Plate(Plate::textPanel);
    auto& text = panel.At(20, 24, 295, 0).Add<NlpWritingHighlightedUserInput>();
    auto& tooltip = page.Add<NlpWritingCorrectionTooltip>();
    tooltip.SetData(page);
    text.SetData({.tooltip = tooltip});

    const std::string written = "Last weekend I was go to the market with my sister. We buyed fruit and "
                                "flowers, and then we cooked a "
                                "big dinner for all family. It was delicious, and everybody asked for more!";
    // A segment must stand in the text exactly as given, and its first occurrence is the one
    // marked. "was go" begins at character 15 and is 6 long.
    auto mistake = [&](const std::string& segment, std::vector<Model::Text> replacements) {
        return Make(Model::GrammarAndSpellingMatch{.message = "",
                                                   .replacements = std::move(replacements),
                                                   .offset = int(written.find(segment)),
                                                   .errorLength = int(segment.size()),
                                                   .erroneousSegment = segment});
    };
    Model::GrammarAndSpellingResponse grade{.text = written};
    // The last mistake has no replacement, so the tooltip is also seen without a suggestion.
    grade.matches = {mistake("was go", {"went"}), mistake("buyed", {"bought"}), mistake("all family", {})};
    // Searching with the leading space gives the position of that space and not of the t after it.
    grade.wallOfTextCharIds = {int(written.find(" then"))};
    text.SetTextWithCorrections(grade);
}

void TouchMistake(Input& input) {
    // 12 to the right of the middle and 306 below the top edge, which is 40 below the top of the
    // panel. A longer text before "was go" would move the words away from here.
    Vec2 wasGo{12, 812 / 2 - 306};
    input.Down(1, wasGo);
    input.Up(1, wasGo);
}

} // namespace Tavro::UI::Playground
