/*
 * Fills a conversation history and checks what it reports: how many answers were right, which
 * kinds of result occurred, and how text operations become corrections. The first test compares
 * mixes of results, the second follows one line whose indices need converting, sorting and
 * clipping.
 */
#include "exercises/reacting/ReactBySpeakingHistory.h"

#include "model/record/Record.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;

TEST(ReactBySpeakingHistory, KnowsHowItWent) {
    struct Case {
        std::vector<SpeechResultType> answers;
        int right;
        bool exact, incorrect, close;
    };
    using enum SpeechResultType;
    for (auto& [answers, right, exact, incorrect, close] : {
             // Without answers the exact flag holds, as no entry contradicts it.
             Case{{}, 0, true, false, false},
             Case{{PassExact, PassExact}, 2, true, false, false},
             Case{{PassExact, PassClose}, 2, false, false, true},
             Case{{FailForbidden, PassExact}, 1, false, true, false},
             Case{{PassExact, PassClose, FailSemantics}, 2, false, true, true},
         }) {
        ReactBySpeakingHistory history;
        // The partner's line must not count as an answer.
        history.AddInterlocutorLine("Hi!", nullptr);
        for (auto answer : answers)
            history.AddUserLine("Hello", answer, nullptr, {});
        EXPECT_EQ(history.UserAnswers(), int(answers.size()));
        EXPECT_EQ(history.CorrectAnswers(), right);
        EXPECT_EQ(history.AreAllEntriesExactMatch(), exact);
        EXPECT_EQ(history.IsAnyEntryIncorrect(), incorrect);
        EXPECT_EQ(history.IsAnyEntryCloseCorrect(), close);
    }
}

TEST(ReactBySpeakingHistory, CountsCorrectionsInCharacters) {
    auto operation = [](TextOperationType type, int start, int end) {
        return Make(TextOperation{.operationType = type, .startIndex = start, .endIndex = end});
    };
    ReactBySpeakingHistory history;
    // The operations count UTF-16 units, of which the tomato takes two; corrections count
    // characters, as start and length. So 3 to 6 becomes {2, 3}, and 6 to 30 is cut at the end of
    // the text, which leaves {5, 4}. The null entry is dropped and the rest sorted by start.
    history.AddUserLine(
        "🍅 go goes", SpeechResultType::PassClose, nullptr,
        {{operation(TextOperationType::Insert, 6, 30), nullptr, operation(TextOperationType::Delete, 3, 6)}});
    using Correction = ReactBySpeakingHistory::Correction;
    EXPECT_THAT(history.HistoryEntries()[0].corrections,
                ElementsAre(Correction{TextOperationType::Delete, {2, 3}},
                            Correction{TextOperationType::Insert, {5, 4}}));
}

} // namespace
} // namespace Tavro::UI
