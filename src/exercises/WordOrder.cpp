#include "exercises/WordOrder.h"

#include <algorithm>

namespace Tavro::UI {

bool SentenceWord::Fits(size_t gap) const {
    return std::ranges::find(gaps, int(gap)) != gaps.end();
}

bool WordOrder::CanBeCompleted() const {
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
        if (promised[word] && !FindWord(*promised[word], promised, asked)) continue;
        promised[word] = gap;
        return true;
    }
    return false;
}

void WordOrder::Place(size_t word) {
    auto open = std::ranges::find_if(gaps, [](const Gap& gap) { return !gap.word; });
    if (open != gaps.end()) open->word = word;
}

bool WordOrder::IsPlaced(size_t word) const {
    return std::ranges::any_of(gaps, [&](const Gap& gap) { return gap.word == word; });
}

bool WordOrder::IsFull() const {
    return std::ranges::all_of(gaps, [](const Gap& gap) { return gap.word.has_value(); });
}

std::optional<WordOrder::Taken> WordOrder::Undo() {
    for (size_t i = gaps.size(); i-- > 0;) {
        Gap& gap = gaps[i];
        if (!gap.word || gap.locked || words[*gap.word].gaps.empty()) continue;
        Taken taken{*gap.word, i};
        gap.word.reset();
        return taken;
    }
    return std::nullopt;
}

void WordOrder::LockRightOnes() {
    for (size_t i = 0; i < gaps.size(); ++i)
        gaps[i].locked = gaps[i].word && words[*gaps[i].word].Fits(i);
}

void WordOrder::TakeWrongOnes() {
    for (Gap& gap : gaps)
        if (!gap.locked) gap.word.reset();
    if (!CanBeCompleted()) gaps.assign(gaps.size(), {});
}

SentenceWords WordOrder::InGaps() const {
    SentenceWords inGaps;
    for (const Gap& gap : gaps)
        inGaps.push_back(gap.word ? std::optional(words[*gap.word]) : std::nullopt);
    return inGaps;
}

Model::List<Model::Text> WordOrder::Choice() const {
    Model::List<Model::Text> texts;
    for (const Gap& gap : gaps)
        if (gap.word) texts.Add(words[*gap.word].text);
    return texts;
}

} // namespace Tavro::UI
