/*
 * Supplies ready-made data for tests of one writing exercise: the item, a learner's text with
 * three mistakes in it and a graded reply to that text. GradeOf builds such a reply by looking up
 * each wrong segment in the text, and WeekendGrade applies it to the sample.
 */
#pragma once

#include "Items.h"
#include "model/content/WritingItem.h"
#include "model/service/WritingAnalysis.h"

namespace Tavro::UI {

inline Model::SessionItemNlpWriting Weekend() {
    return {.id = "w",
            .exerciseItemId = 9,
            .image = Drawing("lesson-market"),
            .title = "Tu fin de semana",
            .description = "Cuéntale a una amiga qué hiciste el fin de semana.",
            .wordLimits = Make(Model::SessionItemNlpWritingWordLimits{.min = 25, .max = 80}),
            .requiredMinWordCount = 3,
            .analysers = Make(Model::Analysers{
                .grammarAndSpelling = Make(Model::GrammarAndSpellingAnalyser{.errorRateThreshold = 0.1})})};
}

// WeekendGrade looks up its wrong segments here letter for letter, so the two must be changed
// together.
constexpr auto weekendText =
    "Last weekend I was go to the market with my sister. We buyed fruit and flowers, "
    "and then we cooked a big dinner for all family. It was delicious, and everybody "
    "asked for more!";

/// The text with these mistakes in it and what they should be. Only for texts of plain letters.
inline Model::GrammarAndSpellingResponse
GradeOf(std::string_view text, double score,
        std::initializer_list<std::pair<std::string_view, std::string_view>> corrections) {
    // Offsets count bytes from 0 and point at the first occurrence: "was go" in the weekend text
    // gets offset 15 and length 6. A segment that isn't in the text would get -1.
    Model::GrammarAndSpellingResponse grade{.score = score, .text = text};
    for (auto& [wrong, right] : corrections)
        grade.matches.Add(
            Make(Model::GrammarAndSpellingMatch{.message = "It should be “" + std::string(right) + "”.",
                                                .replacements = {right},
                                                .offset = int(text.find(wrong)),
                                                .errorLength = int(wrong.size()),
                                                .erroneousSegment = wrong}));
    return grade;
}

// The score is a given value; it isn't worked out from the three corrections.
inline Model::GrammarAndSpellingResponse WeekendGrade() {
    return GradeOf(weekendText, 0.82,
                   {{"was go", "went"}, {"buyed", "bought"}, {"all family", "the whole family"}});
}

} // namespace Tavro::UI
