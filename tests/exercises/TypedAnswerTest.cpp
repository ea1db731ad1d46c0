/*
 * Checks how a typed answer is judged against its target and alternatives, how many mistakes still
 * pass, and how far a screen is lifted for the keyboard. The functions are called directly,
 * without a stage, so each row of a table stands for itself.
 */
#include "exercises/typing/CheckedInputResults.h"
#include "exercises/typing/KeyboardOffset.h"

#include "engine/text/Markup.h"
#include "engine/text/TextStyle.h"

#include <gmock/gmock.h>

using namespace Tavro::UI;
using namespace Tavro::Model;
using enum SessionItemResultTag;
using Category = CheckedInputResults::CorrectnessCategory;

// An exact match with the target wins even if an alternative is the same, so the index stays -1.
// Otherwise the index points into the alternatives: "a big car" finds 1, not the "A big car"
// behind it. Being nearly right counts for the target alone, so "large cat" is incorrect although
// "large car" is one letter away.
TEST(TypedAnswer, HasACategoryAndTags) {
    struct Case {
        std::string target, typed;
        std::vector<std::string> alternatives;
        Category category;
        // Compared as a list, so the order of the tags matters too.
        std::vector<SessionItemResultTag> tags = {};
        int alternative = -1;
        bool listened = false;
    };
    std::vector<std::string> cars{"large car", "a big car", "A big car"};
    for (auto& [target, typed, alternatives, category, tags, alternative, listened] : std::vector<Case>{
             {"the house", "the  house", {}, Category::FullyCorrect},
             {"the house", "the house ", {}, Category::NearCorrect},
             {"the house", "The house", {}, Category::CorrectExceptCasingAccent, {IncorrectCasing}},
             {"café", "Cafe", {}, Category::CorrectExceptCasingAccent, {IncorrectCasing, IncorrectAccents}},
             {"don’t", "don't", {}, Category::FullyCorrect},
             {"good morning", "god mornin", {}, Category::NearCorrect},
             {"good evening", "GOOD EVNING", {}, Category::Incorrect},
             {"hello", "hola", {}, Category::Incorrect},
             {"big car", "big car", {"big car"}, Category::FullyCorrect},
             {"big car", "a big car", cars, Category::AlternativeCorrect, {UsedAlternative}, 1},
             {"big car",
              "Large car",
              cars,
              Category::AlternativeCorrectExceptCasingAccent,
              {IncorrectCasing, Listened, UsedAlternative},
              0,
              true},
             {"big car", "large cat", cars, Category::Incorrect}}) {
        auto results = CheckTypedAnswer(typed, target, alternatives, listened);
        EXPECT_EQ(results.correctnessResult, category) << typed;
        EXPECT_EQ(results.resultTags, tags) << typed;
        EXPECT_EQ(results.alternativeIndex, alternative) << typed;
    }
}

TEST(TypedAnswer, FewMistakesAreNearlyRight) {
    // Below 10 letters half may be wrong, rounded down, so 9 allows 4; the rows from 10 on allow
    // three in ten, so 20 allows 6.
    for (auto [length, allowed] : {std::pair(4, 2), {9, 4}, {10, 3}, {20, 6}}) {
        std::string target = std::string(size_t(length), 'a');
        auto withMistakes = [&](int count) {
            // Drops letters in front and appends as many others, so the length stays the same: 2
            // mistakes turn "aaaa" into "aaxx".
            return target.substr(size_t(count)) + std::string(size_t(count), 'x');
        };
        EXPECT_TRUE(IsNearCorrect(withMistakes(allowed), target)) << length;
        EXPECT_FALSE(IsNearCorrect(withMistakes(allowed + 1), target)) << length;
    }
}

TEST(TypedAnswer, TagsThatWereTypedAreShownAsTheyAre) {
    // Parsing the markup must give back the typed characters, so what looks like a tag has to be
    // escaped in it.
    for (std::string typed : {"<size=900>", "the <house"})
        EXPECT_EQ(Engine::ParseMarkup(CheckTypedAnswer(typed, "the house", {}).markup, {}).text, typed);
}

TEST(KeyboardOffset, MakesRoomForHighKeyboards) {
    EXPECT_EQ(LiftForKeyboard(300, 667), 84);
    EXPECT_EQ(LiftForKeyboard(200, 667), 0);
    // A screen higher by 145 needs 72.5 less than the 84 above, half of the difference.
    EXPECT_EQ(LiftForKeyboard(300, 812), 11.5f);
}
