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

    auto mistake = [](int offset, const std::string& segment, std::vector<Model::Text> replacements) {
        return Make(Model::GrammarAndSpellingMatch{.replacements = std::move(replacements),
                                                   .offset = offset,
                                                   .errorLength = int(segment.size()),
                                                   .erroneousSegment = segment});
    };
    Model::GrammarAndSpellingResponse grade{
        .text = "Last weekend I was go to the market with my sister. We buyed fruit and flowers, and then we "
                "cooked a big dinner for all family. It was delicious, and everybody asked for more!"};
    grade.matches = {mistake(15, "was go", {"went"}), mistake(55, "buyed", {"bought"}),
                     mistake(124, "all family", {})};
    grade.wallOfTextCharIds = {84};
    text.SetTextWithCorrections(grade);
}

void TouchMistake(Input& input) {
    Vec2 wasGo{12, 812 / 2 - 306};
    input.Down(1, wasGo);
    input.Up(1, wasGo);
}

} // namespace Tavro::UI::Playground
