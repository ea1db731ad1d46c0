#pragma once

#include "core/text/HoleText.h"
#include "exercises/GapLine.h"
#include "exercises/WordOrder.h"

namespace Tavro::UI {

/// A sentence whose gaps fill with the words that the learner chooses. One of the first two operations begins
/// each sentence: "Yes, {please}. We {have} a table."
class AnswerRevealerSentence : public GapLine {
public:
    explicit AnswerRevealerSentence(const Type& lettering = Type::h1.At(24, 34)) : GapLine(lettering) {}

    /// The first gap blinks.
    void SetInitial(std::string_view placeholder);
    /// For one of several lines: the first gap of the active one is marked, and nothing blinks.
    void SetInitialInteractiveTip(std::string_view placeholder, bool isActive);

    /// The first open gap blinks.
    void SetAnswer(const SentenceWords& answers);
    /// This gap blinks if it is open; none does below 0.
    void SetAnswerInteractiveTip(const SentenceWords& answers, int blinking = -1);
    /// Writes a word for good, and marks the next gap.
    void SetAnswerMedium(size_t gap, const std::string& word, bool almostCorrect);
    /// A whole text in place of the sentence.
    void SetAnswer(const std::string& text, bool correct);

    /// Shows which words are right. `firstGap` is the number of the line's first gap where several lines are
    /// counted together.
    void CheckAnswers(const SentenceWords& answers, size_t firstGap = 0);
    /// Whether the last check found the right word in each gap.
    bool Correct() const { return correct >= Target(); }
    /// Once more when all is done; `current` while the line is heard.
    void ReplayAnswersInteractiveTip(const SentenceWords& answers, bool current);

    /// How many gaps there are.
    size_t Target() const { return line.Count(); }

private:
    void Begin(std::string_view placeholder, const std::string& firstGap);
    /// What stands in each gap that has no word for good.
    void Show(const std::function<std::string(size_t gap)>& markupFor);

    HoleText line;
    std::vector<std::string> written; ///< for each gap the markup that stays there
    size_t correct = 0;
};

} // namespace Tavro::UI
