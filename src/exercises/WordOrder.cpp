/*
 * Keeps which word stands in which gap, by index into `words`, and judges it. Place fills the
 * first open gap, and Undo empties the last one it may. After a check LockRightOnes comes first
 * and TakeWrongOnes second, since the latter opens whatever isn't locked. CanBeCompleted matches
 * the unplaced words with the open gaps, so that a learner isn't left with a gap that nothing
 * fits.
 */
#include "exercises/WordOrder.h"

#include <algorithm>

namespace Tavro::UI {

bool SentenceWord::Fits(size_t gap) const {
    return std::ranges::find(gaps, int(gap)) != gaps.end();
}

bool WordOrder::CanBeCompleted() const {
    // For each word the open gap it is meant for. Words placed already, right or wrong, are left
    // out through `asked`.
    GapsOfWords promised(words.size());
    for (size_t gap = 0; gap < gaps.size(); ++gap) {
        if (gaps[gap].word) continue;
        std::vector<bool> asked(words.size());
        for (size_t word = 0; word < words.size(); ++word)
            asked[word] = IsPlaced(word);
        if (!FindWord(gap, promised, asked)) return false;
    }
    return true;
}

/// A word that another gap was promised is taken if there is one more for that gap.
bool WordOrder::FindWord(size_t gap, GapsOfWords& promised, std::vector<bool>& asked) const {
    for (size_t word = 0; word < words.size(); ++word) {
        if (asked[word] || !words[word].Fits(gap)) continue;
        asked[word] = true;
        // Say A fits gaps 0 and 1, B only 0. Gap 0 gets A; gap 1 then asks for A, gap 0 moves on
        // to B, and both are served. `asked` keeps a word from being tried twice in one search, so
        // the recursion ends.
        if (promised[word] && !FindWord(*promised[word], promised, asked)) continue;
        promised[word] = gap;
        return true;
    }
    return false;
}

void WordOrder::Place(size_t word) {
    if (auto open = FirstOpen()) gaps[*open].word = word;
}

bool WordOrder::IsPlaced(size_t word) const {
    return std::ranges::any_of(gaps, [&](const Gap& gap) { return gap.word == word; });
}

std::optional<size_t> WordOrder::FirstOpen() const {
    auto open = std::ranges::find_if(gaps, [](const Gap& gap) { return !gap.word; });
    return open == gaps.end() ? std::nullopt : std::optional(size_t(open - gaps.begin()));
}

std::optional<WordOrder::Taken> WordOrder::Undo() {
    // Words are placed from the left, so the furthest one that may be taken is the newest of them.
    for (size_t i = gaps.size(); i-- > 0;) {
        Gap& gap = gaps[i];
        if (!gap.word || gap.locked || !words[*gap.word].gaps) continue;
        Taken taken{*gap.word, i};
        gap.word.reset();
        return taken;
    }
    return std::nullopt;
}

bool WordOrder::IsRight(size_t gap) const {
    return gaps[gap].word && words[*gaps[gap].word].Fits(gap);
}

void WordOrder::LockRightOnes() {
    for (size_t i = 0; i < gaps.size(); ++i)
        gaps[i].locked = IsRight(i);
}

void WordOrder::TakeWrongOnes() {
    for (Gap& gap : gaps)
        if (!gap.locked) gap.word.reset();
    // If A fits gaps 0 and 1, B only 0, and A is locked in 0, gap 1 can't be filled: then the
    // locks go too.
    if (!CanBeCompleted()) gaps.assign(gaps.size(), {});
}

SentenceWords WordOrder::InGaps() const {
    SentenceWords inGaps;
    for (const Gap& gap : gaps)
        inGaps.push_back(gap.word ? std::optional(words[*gap.word]) : std::nullopt);
    return inGaps;
}

SentenceWords WordOrder::RightOnes() const {
    std::vector<const SentenceWord*> candidates;
    // The learner's words head the list, so find_if meets them before the others.
    for (const Gap& gap : gaps)
        if (gap.word) candidates.push_back(&words[*gap.word]);
    for (const SentenceWord& word : words)
        candidates.push_back(&word);

    SentenceWords right;
    for (size_t gap = 0; gap < gaps.size(); ++gap) {
        auto fitting = std::ranges::find_if(candidates, [&](auto* word) { return word->Fits(gap); });
        right.push_back(fitting == candidates.end() ? std::nullopt : std::optional(**fitting));
    }
    return right;
}

// An open gap counts as wrong.
size_t WordOrder::CountWrongOnes() const {
    size_t wrong = 0;
    for (size_t gap = 0; gap < gaps.size(); ++gap)
        wrong += !IsRight(gap);
    return wrong;
}

Model::List<Model::Text> WordOrder::Choice() const {
    Model::List<Model::Text> texts;
    for (const Gap& gap : gaps)
        if (gap.word) texts.Add(words[*gap.word].text);
    return texts;
}

} // namespace Tavro::UI
