/*
 * Shows a sentence with gaps and fills them with words as the learner answers. Begin sets up the
 * sentence and has to come first; after that, nearly every method hands Show a function that gives
 * the markup for a gap, and Show builds the whole text anew. Words kept in `written` take
 * precedence over that function until the next sentence.
 */
#include "exercises/AnswerRevealerSentence.h"

#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static std::string Word(const std::string& text, Colour colour) {
    // Escaped first, so that a "<" in a word isn't read as a tag, while the colour's own tags are.
    return Coloured(Engine::EscapeMarkup(text), colour);
}

static bool IsOpen(const SentenceWords& answers, size_t gap) {
    // Gaps past the end of the answers count as open, too.
    return gap >= answers.size() || !answers[gap];
}

void AnswerRevealerSentence::Show(const std::function<std::string(size_t)>& markupFor) {
    SetAnswerText(
        line.Fill([&](size_t gap) { return written[gap].empty() ? markupFor(gap) : written[gap]; }));
}

// ---- A new sentence

void AnswerRevealerSentence::SetInitial(std::string_view placeholder) {
    Begin(placeholder, blinkingGap);
}

void AnswerRevealerSentence::SetInitialInteractiveTip(std::string_view placeholder, bool isActive) {
    Begin(placeholder, Gap(isActive ? Colours::blue : Colours::dot));
}

void AnswerRevealerSentence::Begin(std::string_view placeholder, const std::string& firstGap) {
    // Escaped before the gaps are filled, so the markup put into them later stays intact.
    line = HoleText::FromBraces(Engine::EscapeMarkup(placeholder));
    // Show looks up an entry for each gap it is asked about, so this must be sized before Show
    // runs.
    written.assign(Target(), {});
    correct = 0;
    Show([&](size_t gap) { return gap == 0 ? firstGap : Gap(Colours::dot); });
}

// ---- Words

void AnswerRevealerSentence::SetAnswer(const SentenceWords& answers) {
    size_t open = 0;
    // Ends even when all answers are there, since the place after the last one is open. With words
    // in 0 and 2, gap 1 blinks.
    while (!IsOpen(answers, open))
        ++open;
    SetAnswerInteractiveTip(answers, int(open));
}

void AnswerRevealerSentence::SetAnswerInteractiveTip(const SentenceWords& answers, int blinking) {
    Show([&](size_t gap) {
        if (!IsOpen(answers, gap)) return Engine::EscapeMarkup(answers[gap]->text);
        return int(gap) == blinking ? blinkingGap : Gap(Colours::dot);
    });
}

void AnswerRevealerSentence::SetAnswerMedium(size_t gap, const std::string& word, bool almostCorrect) {
    // Stays until the next Begin. The gap after this one turns blue, unless it already has a
    // written word.
    if (gap < Target()) written[gap] = Word(word, almostCorrect ? Colours::ink : Colours::leaf);
    Show([&](size_t other) { return Gap(other == gap + 1 ? Colours::blue : Colours::dot); });
}

void AnswerRevealerSentence::SetAnswer(const std::string& text, bool isCorrect) {
    SetAnswerText(Word(text, isCorrect ? Colours::leaf : Colours::ink));
}

// ---- When all gaps are full

void AnswerRevealerSentence::CheckAnswers(const SentenceWords& answers, size_t firstGap) {
    correct = 0;
    Show([&](size_t gap) {
        if (IsOpen(answers, gap)) return Gap(Colours::dot);
        // The sentence's gaps are numbered from `firstGap`: with 3, its gap 1 is checked as 4.
        // Gaps with a written word don't get here and aren't counted.
        bool right = answers[gap]->Fits(firstGap + gap);
        correct += right;
        return Word(answers[gap]->text, right ? Colours::leaf : Colours::brick);
    });
}

void AnswerRevealerSentence::ReplayAnswersInteractiveTip(const SentenceWords& answers, bool current) {
    Show([&](size_t gap) {
        if (IsOpen(answers, gap)) return Gap(Colours::dot);
        return Word(answers[gap]->text, current ? Colours::blue : Colours::ink);
    });
}

} // namespace Tavro::UI
