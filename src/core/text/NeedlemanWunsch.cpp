/*
 * Aligns two texts by dynamic programming and lists where they differ. `Compare` has `BestSteps`
 * fill a table of best last steps, then follows it from the far corner back to the start.
 * `GetOperations` needs only the finished alignment and takes the gap character in either row for
 * a missing counterpart.
 */
#include "core/text/NeedlemanWunsch.h"

#include "engine/text/Unicode.h"

#include <algorithm>
#include <cstdint>

namespace Tavro {

namespace Unicode = Engine::Unicode;

namespace {

// A mismatch costs 1 and a deletion with an insertion costs 2, so a replaced character becomes one
// column, not two.
constexpr int matchScore = 1;
constexpr int mismatchScore = -1;
constexpr int gapPenalty = -1;

/// The best last step towards a pair of positions, where several are equally good the first of this order.
enum class Step : std::uint8_t { Diagonal, Up, Left };

/// The best last step for each pair of positions, one row for each position of `a`. Scores are needed for two
/// rows only, so a long text costs a byte for each pair.
std::vector<Step> BestSteps(std::u32string_view a, std::u32string_view b) {
    const std::size_t width = b.size() + 1;
    std::vector<Step> steps(width * (a.size() + 1), Step::Left);
    std::vector<int> scores(width);
    // Against an empty `a`, each character of `b` is a gap. The table's first row keeps its
    // initial `Left`, which leads back to the start.
    for (std::size_t j = 0; j < width; ++j)
        scores[j] = static_cast<int>(j) * gapPenalty;

    for (std::size_t i = 1; i <= a.size(); ++i) {
        Step* row = &steps[i * width];
        // `scores` still holds the previous row to the right of the current place. `diagonal`
        // saves the value that the write to `scores[j]` is about to destroy.
        int diagonal = scores[0];
        int left = scores[0] = static_cast<int>(i) * gapPenalty;
        row[0] = Step::Up;
        for (std::size_t j = 1; j < width; ++j) {
            const int viaDiagonal = diagonal + (a[i - 1] == b[j - 1] ? matchScore : mismatchScore);
            const int viaUp = scores[j] + gapPenalty;
            const int viaLeft = left + gapPenalty;
            diagonal = scores[j];
            left = scores[j] = std::max({viaDiagonal, viaUp, viaLeft});
            // Ties go to the diagonal, then up. "a" against "aa" ends with 0 by both diagonal and
            // left, takes the diagonal, and so aligns as "_a" over "aa".
            row[j] = left == viaDiagonal ? Step::Diagonal : left == viaUp ? Step::Up : Step::Left;
        }
    }
    return steps;
}

} // namespace

Alignment NeedlemanWunsch::Compare(std::string_view first, std::string_view second) {
    const auto a = Unicode::Decode(first);
    const auto b = Unicode::Decode(second);
    const auto steps = BestSteps(a, b);

    Alignment aligned;
    for (std::size_t i = a.size(), j = b.size(); i > 0 || j > 0;) {
        const Step step = steps[i * (b.size() + 1) + j];
        // Left uses up a character of `b`, up one of `a`, diagonal both. The table's edges hold
        // only `Left` or `Up`, so neither index can fall below zero.
        aligned.first += step == Step::Left ? mismatchChar : a[--i];
        aligned.second += step == Step::Up ? mismatchChar : b[--j];
    }
    std::ranges::reverse(aligned.first);
    std::ranges::reverse(aligned.second);
    return aligned;
}

std::vector<CharacterOperation> NeedlemanWunsch::GetOperations(const Alignment& alignment, bool backward) {
    std::vector<CharacterOperation> operations;
    const auto& [first, second] = alignment;
    int deletions = 0;
    for (std::size_t column = 0; column < first.size(); ++column) {
        const char32_t a = first[column];
        const char32_t b = second[column];
        if (a == b) continue;

        // Going forward, earlier deletions have already shortened the text. For "abcd" over "_bxd"
        // the deletion is at 0 and the change in column 2 gets index 1; backward they are listed
        // as 2, then 0.
        const int index = static_cast<int>(column) - (backward ? 0 : deletions);
        if (b == mismatchChar) {
            operations.push_back({Operation::DEL, a, 0, index});
            ++deletions;
        } else if (a == mismatchChar) {
            operations.push_back({Operation::INS, b, 0, index});
        } else {
            operations.push_back({Operation::CHANGE, a, b, index});
        }
    }
    if (backward) std::ranges::reverse(operations);
    return operations;
}

std::string ToString(const CharacterOperation& operation) {
    // Indexed by the value of `Operation`, so the order must match the enum.
    static constexpr std::string_view names[] = {"INS", "DEL", "CHANGE"};
    std::string text = "[CharacterOperation ";
    text += names[static_cast<int>(operation.operation)];
    text += ' ';
    Unicode::Append(text, operation.target);
    if (operation.operation == Operation::CHANGE) {
        text += " -> ";
        Unicode::Append(text, operation.to);
    }
    return text + " @ " + std::to_string(operation.index) + "]";
}

} // namespace Tavro
