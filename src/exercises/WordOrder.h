#pragma once

#include "exercises/Faults.h"
#include "model/record/Record.h"

#include <optional>
#include <string>
#include <vector>

namespace Tavro::UI {

/// A word for the gaps of a sentence.
struct SentenceWord {
    std::string text;
    Model::List<int> gaps; ///< in which it is right, from 0

    bool Fits(size_t gap) const;
};

/// What stands in each gap of a sentence.
using SentenceWords = std::vector<std::optional<SentenceWord>>;

/// The learner's words in the gaps of a sentence. Words go into the first open gap, and can be taken back
/// until they are known to be right there.
class WordOrder {
public:
    WordOrder() = default;
    /// The options of whichever mode.
    template<class Option>
    WordOrder(const Model::List<Model::Ref<Option>>& options, size_t gaps) : gaps(gaps) {
        for (auto& option : options)
            words.push_back({option->text.OrEmpty(), option->indices});
    }

    /// Whether there is a right word left for every open gap.
    bool CanBeCompleted() const;

    void Place(size_t word);
    bool IsPlaced(size_t word) const;
    bool IsFull() const { return !FirstOpen(); }
    /// The gap that takes the next word.
    std::optional<size_t> FirstOpen() const;

    struct Taken {
        size_t word;
        size_t gap;
    };
    /// Takes the last word back. One that came without a list of its gaps can't be taken back.
    std::optional<Taken> Undo();

    /// What is right now stays.
    void LockRightOnes();
    /// Opens the gaps with wrong words again; all gaps, if a right word is needed elsewhere.
    void TakeWrongOnes();

    SentenceWords InGaps() const;
    /// A right word for each gap: one of the learner's, if they placed it anywhere.
    SentenceWords RightOnes() const;
    size_t CountWrongOnes() const;
    /// The words alone, as they are logged.
    Model::List<Model::Text> Choice() const;

private:
    bool IsRight(size_t gap) const;

    struct Gap {
        std::optional<size_t> word;
        bool locked = false;
    };
    using GapsOfWords = std::vector<std::optional<size_t>>;

    bool FindWord(size_t gap, GapsOfWords& promised, std::vector<bool>& asked) const;

    std::vector<SentenceWord> words;
    std::vector<Gap> gaps;
};

/// Why such words can't fill the gaps, or null.
template<class Option>
const char* FaultInWords(const Model::List<Model::Ref<Option>>& options, size_t gaps) {
    for (auto& option : options)
        if (!option || Faults::IsBlank(option->text)) return "an empty word";
    return WordOrder(options, gaps).CanBeCompleted() ? nullptr : "a gap without a right word";
}

} // namespace Tavro::UI
