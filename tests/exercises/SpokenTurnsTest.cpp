/*
 * Checks the rules of a spoken dialogue as plain functions, without a screen: what can be touched,
 * which reply follows an answer, how far the talk has come and what it is worth in the end. They
 * share one rule: a step ends with a right answer or with its second answer, whatever that is.
 */
#include "exercises/reacting/SpokenTurns.h"

#include "SpokenDialogues.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

using enum Model::SpeechResultType;
using Model::SessionItemResultCode;

TEST(SpokenTurns, APhaseSaysWhatCanBeTouched) {
    using enum TalkPhase;
    // Touches that a row leaves out are false. Replaying and sounding are separate because a line
    // may be asked for before it is heard, and recording has to wait during that time too.
    struct {
        TalkPhase phase;
        bool replaying, sounding;
        TalkTouches touches;
    } cases[] = {
        {Opening, false, false, {}},
        {Answering, false, false, {.record = true, .replay = true, .help = true, .example = true}},
        {Answering, false, true, {.record = true, .help = true}},
        {Answering, true, true, {.help = true}},
        {Answering, true, false, {.help = true}}, // the line is still being fetched
        {Recording, false, false, {.record = true}},
        {Judging, false, false, {.replay = true}},
        {Judging, true, true, {}},
        {Replying, false, false, {}},
        {Pausing, false, false, {.replay = true}},
        {OfferingEnd, false, false, {.replay = true, .choice = true}},
        {OfferingEnd, true, true, {.choice = true}},
        {Over, false, false, {}},
    };
    for (auto& [phase, replaying, sounding, touches] : cases)
        EXPECT_EQ(TouchesIn(phase, replaying, sounding), touches) << "phase " << int(phase);
}

TEST(SpokenTurns, AStepTakesARightAnswerOrTwo) {
    auto item = Salad();
    auto& step = *item.steps[0];
    // Progress is the finished steps plus the share of this one, divided by the number of steps.
    // In the second of four, a finished step gives 2 / 4 = 0.5, and a first failure counts as half
    // a step: 1.5 / 4 = 0.375.
    struct {
        Model::SpeechResultType result;
        int answers; // this one included
        const char* reply;
        bool done;
        float progress; // in the second of four steps
    } cases[] = {
        {PassExact, 1, "Great", true, 0.5f},
        {FailForbidden, 1, "Sorry", false, 0.375f},
        {PassClose, 2, "Great", true, 0.5f},
        {FailSemantics, 2, "A little, then", true, 0.5f},
    };
    for (auto& [result, answers, reply, done, progress] : cases) {
        // ReplyTo wants the number of answers before this one, while the two calls below count
        // this one too.
        EXPECT_EQ(ReplyTo(result, answers - 1, step)->text, reply);
        EXPECT_EQ(IsStepDone(result, answers), done);
        EXPECT_FLOAT_EQ(ProgressOfTalk(result, answers, 1, 4), progress);
    }
}

TEST(SpokenTurns, HelpAndMistakesCostTheFullMark) {
    using enum SessionItemResultCode;
    // With two steps, up to three presses for help cost only the full mark, and a fourth makes the
    // talk incorrect. A first failure in both steps is still near correct as long as each is
    // passed afterwards. Failing twice in one step is not: there the step ends without a right
    // answer.
    struct {
        std::vector<Model::SpeechResultType> answers; // in two steps
        int helpPresses;
        SessionItemResultCode code;
    } cases[] = {
        {{PassExact, PassClose}, 0, Correct},
        {{PassExact, PassClose}, 1, NearCorrect},
        {{PassExact, PassClose}, 3, NearCorrect},
        {{PassExact, PassClose}, 4, Incorrect},
        {{FailForbidden, PassExact, PassExact}, 0, NearCorrect},
        {{FailForbidden, PassExact, FailForbidden, PassExact}, 0, NearCorrect},
        {{FailForbidden, FailSemantics, PassExact}, 0, Incorrect},
    };
    for (auto& [answers, helpPresses, code] : cases) {
        ReactBySpeakingHistory history;
        for (auto answer : answers)
            history.AddUserLine("Yes", answer, nullptr, {});
        EXPECT_EQ(CodeOfTalk(history, helpPresses, 2), code) << answers.size() << " " << helpPresses;
    }
    // A talk that has no history at all counts as incorrect, even without any help.
    EXPECT_EQ(CodeOfTalk(std::nullopt, 0, 2), Incorrect);
}

} // namespace
} // namespace Tavro::UI
