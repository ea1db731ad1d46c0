/*
 * Follows reaction talks from the first heard line to the closing replay and checks sounds, texts,
 * events and results. ReactionStage gives the lines tones of different lengths, so a sounding clip
 * tells which line it belongs to. A test begins an item, waits for an option, picks it and goes on
 * to the end; the talk moves by itself between picks.
 */
#include "Reactions.h"
#include "core/preferences/UserPreferences.h"
#include "exercises/dialogue/ScreenExerciseReaction.h"

#include <gmock/gmock.h>

#include <cmath>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

const char* const cannotListen = "Ahora no puedo escuchar";
const char* const bread = "Just some bread, please.";

/// Knows which line sounds: each is a little longer than the one before.
struct ReactionStage : ExerciseStage {
    inline static const ExerciseMode mode = ReactionMode();
    // Bounds the subscription to the audio changes, so it ends with the stage.
    Lifetime life;
    // Indices of the lines in the order they began to sound. Tests clear it to look only at what
    // follows.
    std::vector<int> heard;

    ReactionStage() : ExerciseStage(mode) {
        auto& audio = Get<SessionItemAudioController>();
        audio.IsAnyAudioPlaying().Changes(life, [this, &audio](bool playing) {
            // Only starts are recorded. Begin makes line i last 1 + 0.05 × i seconds, so a clip of
            // 1.15 seconds gives 0.15 × 20 = 3; rounding removes the small error of the length.
            if (playing)
                heard.push_back(int(std::lround((audio.ActiveAudioSource().GetClip()->Seconds() - 1) * 20)));
        });
    }
    void Begin(SessionItemReaction item) {
        for (size_t i = 0; i < item.steps.size(); ++i) {
            auto name = "talk-" + std::to_string(i);
            // Gives the line a name of its own, for which the tone is queued below. Slow sounds
            // keep their name.
            item.steps[i]->answerAudio = Sound(name.c_str());
            device.http.Next(name, {.status = 200, .body = ToneFile(1 + 0.05f * float(i))});
        }
        Show({.reaction = Make(item)});
    }
    // Waits up to ten seconds for a text to be seen. Some tests ignore the result and use it only
    // to reach the question.
    bool CanPick(const char* option) {
        return AdvanceUntil([&] { return Sees(option); }, 10);
    }
    void Pick(const char* option) {
        ASSERT_TRUE(CanPick(option)) << Describe();
        Tap(option);
    }
    void ToTheEnd() { ASSERT_TRUE(CanPick("Continuar")) << Describe(); }
    std::vector<std::string> Events() { return EventLines(Screen().Results()); }
};

TEST(Reaction, ATalkIsHeardAnsweredAndThenRead) {
    ReactionStage stage;
    stage.Begin(Dinner());
    ASSERT_TRUE(stage.CanPick("It's a big kitchen."));
    // While the learner must listen, the line's text stays hidden; the pick reveals it.
    EXPECT_FALSE(stage.Sees("What are you doing tonight?"));
    stage.Tap("Nothing. Come for dinner!");
    stage.Advance(0.7f);
    EXPECT_TRUE(stage.Sees("What are you doing tonight?"));
    EXPECT_FALSE(stage.Sees("I'd love to! What can I bring?"));
    stage.Pick(bread);
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.50", "Correct 1.00"));
    stage.ToTheEnd();
    stage.Advance(2);
    // Two more seconds at the end show that nothing is repeated after the automatic replay of the
    // talk.
    EXPECT_THAT(stage.heard, ElementsAre(0, 1, 2, 3)) << "each line once";
    stage.Tap("Continuar");

    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    // The options are logged in the order of the item, and the number is the step counted from 0:
    // the learner's steps are 1 and 3.
    EXPECT_THAT(
        EventLines(stage.results[0]),
        ElementsAre("Start", "Listened autoplay",
                    "Result Correct: Nothing. Come for dinner! | I did it last night. | Nothing. Come "
                    "for dinner! | It's a big kitchen. #1",
                    "Listened autoplay",
                    "Result Correct: Just some bread, please. | Just some bread, please. | At eight "
                    "o'clock. | You can't bring it. #3",
                    "Listened autoplay results", "Stop"));
}

TEST(Reaction, AWrongPickCountsAndTheTalkGoesOn) {
    ReactionStage stage;
    stage.Begin(Dinner());
    stage.Pick("I did it last night.");
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("Nothing. Come for dinner!")) << "the right one is shown";
    EXPECT_FALSE(stage.Sees("It's a big kitchen."));
    stage.Pick(bread);
    // One entry instead of two: the wrong pick reports no progress, and the right one that follows
    // cannot undo the mistake.
    EXPECT_THAT(stage.progress, ElementsAre("Incorrect 1.00"));
    stage.ToTheEnd();
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_EQ(stage.Screen().CalculateScore(), 0);
}

TEST(Reaction, TheHeardLineCanBeHeardAgain) {
    ReactionStage stage;
    stage.Begin(Dinner());
    stage.CanPick("It's a big kitchen.");
    stage.heard.clear();
    stage.Tap("Audio");
    stage.Advance(0.2f);
    // The line lasts 1 second and has sounded for about 0.2, so this tap is ignored and leaves no
    // event.
    stage.Tap("SlowAudio"); // it waits for the end
    stage.Advance(1.5f);
    EXPECT_THAT(stage.heard, ElementsAre(0));

    // The slow sound cannot be loaded. The attempt is still logged, but it must not leave the
    // buttons locked.
    stage.device.http.Next("slowly", {.status = 404});
    stage.Tap("SlowAudio");
    stage.Advance(1);
    stage.Tap("Audio"); // there was no sound; the buttons work again
    EXPECT_THAT(stage.Events(), ElementsAre("Start", "Listened autoplay", "Listened #1", "Listened slower #1",
                                            "Listened #1"));
}

TEST(Reaction, ATalkMayEndWithThePartner) {
    ReactionStage stage;
    auto item = Dinner();
    item.steps.Add(PartnerSaid("See you tonight!", "¡Nos vemos esta noche!"));
    stage.Begin(item);
    stage.Pick("Nothing. Come for dinner!");
    stage.Pick(bread);
    stage.ToTheEnd();
    EXPECT_TRUE(stage.Sees("See you tonight!"));
    stage.Advance(2);
    EXPECT_THAT(stage.heard, ElementsAre(0, 1, 2, 3, 4));
    stage.Tap("See you tonight!");
    stage.Advance(2);
    EXPECT_EQ(stage.heard.back(), 4);
    // Touching a line at the end is logged with that line's own index.
    EXPECT_EQ(stage.Events().back(), "Listened #4");
}

TEST(Reaction, ALineThatNobodyCanAnswerIsShownAndPassed) {
    // No options at all, and options of which none is right: in both cases the learner could not
    // answer.
    for (auto& options : {Options({}), Options({"At eight o'clock.", "You can't bring it."})}) {
        ReactionStage stage;
        auto item = Dinner();
        item.steps[1]->options = options;
        stage.Begin(item);
        ASSERT_TRUE(stage.CanPick("Nothing. Come for dinner!"));
        stage.Pick(bread);
        stage.ToTheEnd();
        stage.Advance(2);
        EXPECT_THAT(stage.heard, ElementsAre(0, 1, 2, 3));
        // Only the answerable question counts, so a single pick already completes the progress.
        EXPECT_THAT(stage.progress, ElementsAre("Correct 1.00"));
    }
}

TEST(Reaction, LongLinesAreHeardToTheirEndAndMissingOnesDoNotStopTheTalk) {
    ReactionStage stage;
    // Queued before Begin adds its own tone for the same name, so that the first line lasts 7
    // seconds.
    stage.device.http.Next("talk-0", {.status = 200, .body = ToneFile(7)});
    auto item = Dinner();
    stage.Begin(item);
    stage.Advance(7);
    // After 7 seconds the question is still closed, because it must not cut off a long line.
    EXPECT_FALSE(stage.Sees("OpenAnswer"));
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 404}; };
    stage.Pick("Nothing. Come for dinner!");
    stage.Pick(bread);
    stage.ToTheEnd();
}

TEST(Reaction, ATouchedLineEndsTheReplay) {
    ReactionStage stage;
    stage.Begin(Dinner());
    stage.Pick("Nothing. Come for dinner!");
    stage.Pick(bread);
    stage.ToTheEnd();
    stage.Advance(2);

    stage.heard.clear();
    stage.Tap("Replay");
    // The four tones last 1 + 1.05 + 1.1 + 1.15 = 4.3 seconds, which leaves time for the pauses.
    stage.Advance(8);
    EXPECT_THAT(stage.heard, ElementsAre(0, 1, 2, 3));
    stage.heard.clear();
    stage.Tap("Replay");
    stage.Advance(2);
    stage.Tap("What are you doing tonight?");
    stage.Advance(5);
    EXPECT_THAT(stage.heard, ElementsAre(0, 1, 0));
    stage.Tap("Replay"); // works again
    stage.Advance(0.5f);
    EXPECT_EQ(stage.heard.size(), 4);
    EXPECT_EQ(stage.Events().back(), "Listened All");
}

TEST(Reaction, CanBePutOff) {
    ReactionStage stage;
    stage.Begin(Dinner());
    stage.CanPick("It's a big kitchen.");
    stage.Tap("Audio");
    // Chosen while the line sounds, so the sound has to stop as well.
    stage.Tap(cannotListen);
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("What are you doing tonight?"));
    EXPECT_TRUE(stage.Sees("Sin ejercicios de escucha por 60 minutos."));
    stage.heard.clear();
    stage.Advance(8);
    EXPECT_THAT(stage.heard, IsEmpty()) << "the talk is over";
    // At 59 minutes the pause of 60 still holds.
    EXPECT_TRUE(stage.Get<UserPreferences>().ShouldSkipSpeakingAndListening(stage.device.clock.Utc() +
                                                                            std::chrono::minutes(59)));
    stage.Tap("Continuar");
    // Putting it off ends the talk but not the item: the learner still has to continue, and it
    // counts as Incorrect.
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Listened autoplay", "Listened #1", "Stop", "Stop"));
}

TEST(Reaction, TheLevelTestHasNoWayAround) {
    ReactionStage stage;
    // Must be set before Begin, since it decides what the item offers.
    stage.data.useSltV4Variant = true;
    stage.Begin(Dinner());
    ASSERT_TRUE(stage.CanPick("It's a big kitchen."));
    EXPECT_FALSE(stage.Sees(cannotListen));
    EXPECT_FALSE(stage.Sees("SlowAudio"));
}

TEST(Reaction, NothingReachesTheNextItem) {
    ReactionStage stage;
    // The moments interrupt loading, listening, answering and the closing talk. The wait is at
    // most the given time, followed by half of it: 3 can mean 4.5 seconds.
    for (float second : {0.1f, 0.5f, 1.5f, 3.f, 3.3f, 3.6f, 5.f, 8.f}) { // whatever goes on
        stage.Begin(Dinner());
        stage.AdvanceUntil([&] { return stage.Sees("It's a big kitchen."); }, second);
        if (stage.Sees("It's a big kitchen.")) stage.Tap("Nothing. Come for dinner!");
        stage.Advance(second / 2);
        stage.Screen().SkipIncorrect();
        EXPECT_EQ(EventLines(stage.results.back()).back(), "Skipped");

        // Cleared after the skip, so a sound left over from the old item would show up as an extra
        // entry.
        stage.heard.clear();
        stage.Begin(Dinner());
        stage.Advance(0.1f);
        EXPECT_FALSE(stage.Sees("What are you doing tonight?")) << second;
        EXPECT_FALSE(stage.Sees("OpenAnswer")) << second;
        stage.CanPick("It's a big kitchen.");
        EXPECT_THAT(stage.heard, ElementsAre(0)) << second;
        stage.Screen().OnAnimatingOut();
    }
}

} // namespace
} // namespace Tavro::UI
