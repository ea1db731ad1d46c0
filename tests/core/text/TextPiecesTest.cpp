/*
 * Checks how pieces sent as ranges of text units become pieces counted in whole characters, sorted
 * by where they start, each with its index in the sent list.
 */
#include "core/text/TextPieces.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::ElementsAre;

TEST(TextPieces, AreCountedInCharactersAndInOrder) {
    // The tomato takes two units.
    EXPECT_THAT(PiecesOf("a 🍅 día", {{5, 8}, {0, 1}, {2, 4}}),
                ElementsAre(TextPiece{1, {0, 1}}, TextPiece{2, {2, 1}}, TextPiece{0, {4, 3}}));
    EXPECT_EQ(CharacterAtUnit("a 🍅 día", 5), 4);
    EXPECT_EQ(CharacterAtUnit("a 🍅 día", 8), std::nullopt);
}

TEST(TextPieces, ThatCantBeAreLeftOut) {
    struct Case {
        const char* about;
        SentPiece piece;
        bool kept;
    };
    for (auto& [about, piece, kept] : {
             Case{"ends beyond the text", {6, 99}, true},
             Case{"is empty", {7, 7}, false},
             Case{"is backwards", {8, 6}, false},
             Case{"begins within the one before", {3, 8}, false},
             Case{"begins beyond the text", {9, 12}, false},
         }) {
        // {2, 5} is sent second yet comes out first with index 1, since order goes by start. {3,
        // 8} begins inside it and is dropped, though it was sent earlier.
        auto pieces = PiecesOf("I cooked.", {piece, {2, 5}});
        EXPECT_EQ(pieces.size(), kept ? 2 : 1) << about;
        EXPECT_EQ(pieces[0], (TextPiece{1, {2, 3}})) << about;
    }
}

} // namespace
} // namespace Tavro
