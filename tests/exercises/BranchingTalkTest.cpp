/*
 * Walks through talks in which a learner's line may lead past the lines that follow it. In the
 * test data a plus marks the learner's lines, and the number is the index, counted from 0, where a
 * right answer leads. After a failure the talk goes on with the next line.
 */
#include "exercises/speaking/BranchingTalk.h"

#include "Talks.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

/// Each line as it comes; `failures` are the numbers of the learner's lines that go wrong.
std::vector<std::string> Lines(BranchingTalk talk, std::set<size_t> failures = {}) {
    std::vector<std::string> lines;
    // The limit of 20 makes a talk that leads backwards fail instead of going round for ever.
    while (!talk.IsOver() && lines.size() < 20) {
        lines.push_back(*talk.Current().answer->target);
        talk.GoOn(failures.contains(talk.Index()));
    }
    return lines;
}

TEST(BranchingTalk, GoesWhereTheLearnersAnswersLead) {
    BranchingTalk talk(
        Talk({{"Hungry?"}, {"+Yes.", 4}, {"Sorry?", 0, "What?"}, {"+Yes, I am."}, {"Let's cook."}}));
    EXPECT_THAT(Lines(talk), ElementsAre("Hungry?", "Yes.", "Let's cook."));
    EXPECT_THAT(Lines(talk, {1}), ElementsAre("Hungry?", "Yes.", "What?", "Yes, I am.", "Let's cook."));
}

TEST(BranchingTalk, OnlyLeadsForward) {
    // Seen from index 2 none of these numbers leads forward, so D simply follows. The 9 below lies
    // past the end and ends the talk.
    for (int further : {-1, 0, 1, 2})
        EXPECT_THAT(Lines(BranchingTalk(Talk({{"A"}, {"+B"}, {"+C", further}, {"D"}}))),
                    ElementsAre("A", "B", "C", "D"))
            << further;
    EXPECT_THAT(Lines(BranchingTalk(Talk({{"+A", 9}, {"B"}}))), ElementsAre("A"));
    EXPECT_THAT(Lines(BranchingTalk(Talk({{"A", 2}, {"B"}, {"C"}}))), ElementsAre("A", "B", "C"))
        << "the partner's lines lead nowhere else";
}

TEST(BranchingTalk, KnowsWhenSkippingIsOverAndHowMuchIsDone) {
    struct Case {
        BranchingTalk::Steps steps;
        size_t at;
        bool overAfterRight, overAfterWrong;
        float done;
    };
    const auto plain = Talk({{"+A"}, {"b"}, {"+C"}, {"d"}, {"+E"}});
    const auto jumping = Talk({{"+A", 2}, {"+B"}, {"+C", 4}, {"+D"}, {"+E"}});
    const Case cases[] = {
        {plain, 0, true, false, 1 / 3.f}, {plain, 2, true, true, 2 / 3.f}, {plain, 4, true, true, 1},
        {jumping, 0, false, false, 0.2f}, {jumping, 2, true, false, 0.6f}, {jumping, 3, true, true, 0.8f},
    };
    for (auto& row : cases) {
        BranchingTalk talk(row.steps);
        // Going on as after a failure follows no leads, so the lines are passed one by one and
        // none is jumped over.
        while (talk.Index() < row.at)
            talk.GoOn(true);
        SCOPED_TRACE(*talk.Current().answer->target);
        EXPECT_EQ(talk.IsNearlyOver(false), row.overAfterRight);
        EXPECT_EQ(talk.IsNearlyOver(true), row.overAfterWrong);
        EXPECT_FLOAT_EQ(talk.ShareDone(), row.done);
    }
}

} // namespace
} // namespace Tavro::UI
