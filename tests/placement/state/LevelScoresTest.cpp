/*
 * Checks, mostly in tables of input and expected result, the rules that turn skill levels, scores
 * and the learner's own answer into a level or a next step. The results depend only on the
 * arguments, so rows can be added in any order. The rules follow the course of the test: how a
 * lesson's outcome moves a level, how writing and speaking are derived from other skills, and how
 * all skills make one overall level. The last test sums up several recordings of one sound in a
 * short text.
 */
#include "placement/state/LevelScores.h"

#include "placement/state/PhonemeEvaluation.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using namespace Model;
using namespace LevelScores;
using enum UserLevel;
using Way = NextStep::Way;

/// In the order of the sections; speaking is always at the top, since it never counts.
SkillLevels Levels(UserLevel vocabulary, UserLevel grammar, UserLevel reading, UserLevel writing,
                   UserLevel listening) {
    return {{SkillArea::Vocabulary, vocabulary}, {SkillArea::Grammar, grammar},
            {SkillArea::Reading, reading},       {SkillArea::Writing, writing},
            {SkillArea::Listening, listening},   {SkillArea::Speaking, Advanced}};
}
// Speaking stays Advanced here too, so All(Elementary) still has to come to 0 points.
SkillLevels All(UserLevel level) {
    return Levels(level, level, level, level, level);
}

TEST(LevelScoresTest, AllSkillsTogetherMakeTheOverallLevel) {
    struct Case {
        SkillLevels levels;
        int points;
        int pointsLater; ///< from version 5 on
        UserLevel overall;
    };
    // Advanced gives 3 points, Intermediate 2, Basic 1 and the levels below it 0. The fourth row
    // is 2 + 2 + 1 + 1 + 1 = 7. New levels begin at 3, 8 and 13 points, which is why the rows lie
    // on both sides of these: 2 and 3, 7 and 8, 12 and 13.
    for (auto& c : std::vector<Case>{
             {All(Elementary), 0, 0, Beginner},
             {Levels(Basic, Basic, Elementary, Elementary, Beginner), 2, 2, Elementary},
             {Levels(Basic, Basic, Basic, Elementary, Elementary), 3, 3, Basic},
             {Levels(Intermediate, Intermediate, Basic, Basic, Basic), 7, 6, Basic},
             {Levels(Intermediate, Intermediate, Intermediate, Elementary, Intermediate), 8, 8, Intermediate},
             {Levels(Advanced, Advanced, Advanced, Elementary, Advanced), 12, 12, Intermediate},
             {Levels(Advanced, Advanced, Advanced, Intermediate, Intermediate), 13, 12, Upperintermediate},
             {All(Advanced), 15, 14, Upperintermediate}}) {
        auto early = Overall(c.levels, false);
        EXPECT_EQ(early.points, c.points);
        EXPECT_EQ(early.level, c.overall) << c.points;
        // From version 5 on, the rows with writing above Elementary have one point less, so 7
        // becomes 6 and 15 becomes 14. Those with writing at Elementary keep their sum.
        EXPECT_EQ(Overall(c.levels, true).points, c.pointsLater) << c.points;
    }
    EXPECT_EQ(Overall(All(Basic), false).points, 5);
    EXPECT_EQ(Overall(All(Basic), false).level, Basic);
}

TEST(LevelScoresTest, SpeakingFollowsFromVocabularyGrammarAndListening) {
    // The rows fit a rounded mean of the three, counting from Beginner as 1, with Advanced worth
    // no more than Upperintermediate. Intermediate twice and Elementary are 4, 4 and 2, a mean of
    // 3.33 and so Basic; with Basic instead of Elementary it is 3.67 and so Intermediate. Reading
    // and writing are passed as Advanced to show that they don't raise the result.
    for (auto& [vocabulary, grammar, listening, speaking] :
         std::vector<std::array<UserLevel, 4>>{{Basic, Elementary, Beginner, Elementary},
                                               {Basic, Basic, Elementary, Basic},
                                               {Basic, Basic, Basic, Basic},
                                               {Intermediate, Intermediate, Elementary, Basic},
                                               {Intermediate, Intermediate, Basic, Intermediate},
                                               {Advanced, Intermediate, Intermediate, Intermediate},
                                               {Advanced, Upperintermediate, Intermediate, Upperintermediate},
                                               {Advanced, Advanced, Advanced, Upperintermediate}})
        EXPECT_EQ(Speaking(Levels(vocabulary, grammar, Advanced, Advanced, listening)), speaking)
            << int(vocabulary) << int(grammar) << int(listening);
}

TEST(LevelScoresTest, WritingBeginsWhereTheSkillsBeforeItStand) {
    // These rows fit a rounded mean as well, but Advanced keeps its full worth: 6, 5 and 6 give
    // 5.67 and so Advanced. The writing level passed in is Basic throughout and doesn't hold the
    // result down, nor does listening at Advanced lift it.
    for (auto& [vocabulary, grammar, reading, writing] : std::vector<std::array<UserLevel, 4>>{
             {Basic, Basic, Intermediate, Basic},
             {Intermediate, Intermediate, Basic, Intermediate},
             {Intermediate, Intermediate, Upperintermediate, Intermediate},
             {Upperintermediate, Upperintermediate, Intermediate, Upperintermediate},
             {Advanced, Upperintermediate, Advanced, Advanced}})
        EXPECT_EQ(InitialWriting(Levels(vocabulary, grammar, reading, Basic, Advanced)), writing)
            << int(vocabulary) << int(grammar) << int(reading);
}

TEST(LevelScoresTest, WritingDropsOnlyWhenNothingWasRightAndItWasHard) {
    struct Case {
        UserLevel before;
        float score;
        bool wasOk;
        UserLevel after;
    };
    // Advanced ends at Upperintermediate whatever the score. Intermediate drops only with a score
    // of exactly 0 and wasOk false; a score of 0.1 or wasOk true keeps it. Elementary doesn't drop
    // any further.
    for (auto& c : {Case{Advanced, 0, true, Upperintermediate}, Case{Advanced, 0, false, Upperintermediate},
                    Case{Advanced, 1, false, Upperintermediate}, Case{Intermediate, 0, false, Basic},
                    Case{Intermediate, 0, true, Intermediate}, Case{Intermediate, 0.1f, false, Intermediate},
                    Case{Elementary, 0, false, Elementary}})
        EXPECT_EQ(ResultOfWriting(c.before, c.score, c.wasOk), c.after) << int(c.before) << c.wasOk;
}

// In the short part, a yes after a pass and a no after a failure lead to a short lesson one level
// up. The other two pairs lead to the long part one level down. Where there is no room to move, at
// Advanced or Elementary, the level stays and the way becomes a boundary.
TEST(LevelScoresTest, TheLearnersWordDecidesWhatFollowsALesson) {
    constexpr int yes = 3;
    constexpr int no = -1;
    struct Case {
        // Filled in the order level, longPart, passed, answer, version. The rows of the short part
        // leave the version out.
        Judgement judged;
        NextStep next;
    };
    // After the long part the section is done. In version 5 a yes after a pass or a no after a
    // failure keeps the level, and the other pairs lower it by one. In version 4 a pass with -1
    // keeps Intermediate, while 0 lowers it. Beginner can't fall, and Advanced ends at
    // Upperintermediate even after a pass with a yes.
    for (auto& [judged, next] :
         std::vector<Case>{{{Intermediate, false, true, yes}, {Way::ShortLesson, Upperintermediate}},
                           {{Intermediate, false, true, no}, {Way::LongPart, Basic}},
                           {{Intermediate, false, false, yes}, {Way::LongPart, Basic}},
                           {{Intermediate, false, false, no}, {Way::ShortLesson, Upperintermediate}},
                           {{Advanced, false, true, yes}, {Way::UpperBoundary, Advanced}},
                           {{Elementary, false, false, yes}, {Way::LowerBoundary, Elementary}},
                           {{Elementary, false, true, no}, {Way::LowerBoundary, Elementary}},
                           {{Intermediate, true, true, yes, 5}, {Way::SectionDone, Intermediate}},
                           {{Intermediate, true, true, no, 5}, {Way::SectionDone, Basic}},
                           {{Intermediate, true, true, no, 4}, {Way::SectionDone, Intermediate}},
                           {{Intermediate, true, true, 0, 4}, {Way::SectionDone, Basic}},
                           {{Intermediate, true, false, yes, 5}, {Way::SectionDone, Basic}},
                           {{Intermediate, true, false, no, 5}, {Way::SectionDone, Intermediate}},
                           {{Beginner, true, false, yes, 5}, {Way::SectionDone, Beginner}},
                           {{Advanced, true, true, yes, 5}, {Way::SectionDone, Upperintermediate}}})
        EXPECT_EQ(AfterAnswer(judged), next)
            << int(judged.level) << " long " << judged.longPart << " passed " << judged.passed << " answer "
            << judged.answer << " version " << judged.version;
}

TEST(PhonemeEvaluationTest, AddsUpAllRecordingsOfASound) {
    // Takes the response by value, so adding the target here leaves the caller's untouched.
    auto about = [](const char* phoneme, TalpenResponse talpen) {
        talpen.talpenMeta = Make(TalpenMeta{.taggedTranscript = "this",
                                            .targets = {Make(Target{.word = "this", .phoneme = phoneme})}});
        return Make(VokonResponse{.talpenResponse = Make(talpen)});
    };
    // Has no predictions, so only the errorClass can decide.
    auto judged = [&](ErrorClass errorClass) {
        auto result = about("th", {});
        result->errorClass = errorClass;
        return result;
    };
    auto right = about("th", {.predictions = {"Correct", "Correct"}});
    // One prediction other than "Correct" is enough to make the recording wrong.
    auto wrong = about("th", {.predictions = {"Correct", "s"}});
    auto unheard = about("th", {.utteranceNotRecognized = true});
    auto other = about("z", {.predictions = {"s"}});
    // Has a transcript but no targets, so it says nothing about any sound.
    auto empty =
        Make(VokonResponse{.talpenResponse = Make(TalpenResponse{
                               .talpenMeta = Make(TalpenMeta{.taggedTranscript = "this",
                                                             .targets = std::vector<Ref<Target>>()})})});

    const char* good = "good pronunciation";
    const char* unclear = "unclear pronunciation";
    const char* toImprove = "improvement areas detected";
    // The worst finding wins: a wrong sound outweighs an unheard one, and that outweighs the right
    // ones. Recordings of another sound, without targets, without a talpenResponse or null are
    // passed over, and with nothing left the result is good.
    for (auto& [results, text] : std::vector<std::pair<List<Ref<VokonResponse>>, std::string>>{
             {{}, good},
             {{other, empty, Make(VokonResponse{}), nullptr}, good},
             {{right, judged(ErrorClass::Correct)}, good},
             {{right, unheard}, unclear},
             {{right, judged(ErrorClass::NotRecognized)}, unclear},
             {{right, wrong, unheard}, toImprove},
             {{right, judged(ErrorClass::MisRecognized)}, toImprove}})
        EXPECT_EQ(EvaluatePhoneme(results, "th"), text) << results.size();
}

} // namespace
} // namespace Tavro
