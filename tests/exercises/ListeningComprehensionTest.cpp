/*
 * Tests the listening comprehension exercise from the learner's side: taps, waits and late or
 * missing sounds go in, and what is seen, played, logged and reported is checked.
 * ComprehensionStage shows a ready item of three questions, and its helpers skip the introduction,
 * pick options or read the state of buttons. Log reads the events from the screen, while a
 * finished item adds its result to the stage's results. Time passes through Advance and the
 * helpers that call it, so the waits in a test must fit the clips' lengths and the slides of about
 * half a second.
 */
#include "exercises/comprehension/ScreenExerciseListeningComprehension.h"

#include "Items.h"
#include "core/preferences/TutorialTracker.h"
#include "core/preferences/UserPreferences.h"
#include "media/audio/SessionItemAudioController.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

/// Marcus tells of his Sunday, in clips of a second.
struct ComprehensionStage : ExerciseStage {
    inline static const ExerciseMode mode = ListeningComprehensionMode();
    // The two hooks note what the screen last asked for, so tests can read backWorks and
    // skipWorks. They hold the stage's address, so a stage must not be copied or moved. Without
    // hints, both first-time tutorials are marked as shown before an item starts.
    explicit ComprehensionStage(bool withHints = false) : ExerciseStage(mode) {
        data.changeBackInteractability = [this](bool works) { backWorks = works; };
        data.changeSkipInteractability = [this](bool works) { skipWorks = works; };
        if (withHints) return;
        for (auto hint : {TutorialType::ListeningComprehensionFirstTimeFullTutorial,
                          TutorialType::ListeningComprehensionFirstTimeQuestionTutorial})
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(hint);
    }

    // Each call makes a new item, so a test may change its copy without touching another's. The
    // clips are named one, two and three, the slow ones slowly-one and so on; a rule for "/one"
    // therefore meets the normal clip and not the slow one.
    static Ref<SessionItemListeningComprehension> Sunday() {
        auto step = [](const char* name, const char* question, const char* transcript,
                       std::vector<const char*> options) {
            return Make(SessionItemListeningComprehensionStep{
                .audio = Sound(name),
                .slowAudio = Sound((std::string("slowly-") + name).c_str()),
                .transcription = transcript,
                .question = question,
                .options = Options(std::move(options))});
        };
        return Make(SessionItemListeningComprehension{
            .id = "a",
            .exerciseItemId = 7,
            .title = "El domingo de Marcus",
            .description = "Marcus te deja un mensaje.",
            .image = Drawing("lesson-beach"),
            .steps = {step("one", "Where did he go?", "[correct]We went to the beach[/correct] on Sunday.",
                           {"To the mountains", "+To the beach", "To the pool"}),
                      step("two", "What did they eat?", "We [correct]ate hot soup[/correct] there.",
                           {"+Hot soup", "Ice cream", "Fresh fish"}),
                      step("three", "Who was with him?", "I was with [correct]my sister[/correct].",
                           {"+His sister", "Nobody", "Emma"})}});
    }
    void Start(const Ref<SessionItemListeningComprehension>& item = Sunday()) {
        Show({.listeningComprehension = item});
    }
    /// Skips the introduction.
    void StartWithQuestions(const Ref<SessionItemListeningComprehension>& item = Sunday()) {
        Start(item);
        // On the introduction this opens the first question and leaves no line in the log but
        // Start. The half second lets the slide end, as taps are refused until then.
        Screen().SkipCorrect();
        Advance(0.5f);
    }
    /// The screen slides out.
    void Leave() {
        Screen().OnAnimatingOut();
        Advance(0.3f);
        Screen().OnAnimatedOut();
    }
    void Pick(const char* option) {
        Tap(option);
        // Long enough for a right answer to bring the next question or the transcript, and for a
        // clip of one second to run out.
        Advance(1.5f);
    }
    /// Touches its place, whether it works or not.
    void Poke(std::string_view what) {
        // A missing target fails the test, so a poke that should do nothing cannot pass just
        // because nothing was there.
        for (auto& thing : Things())
            if (thing.text == what || thing.Name() == what) return TapAt(thing.box.Centre());
        ADD_FAILURE() << "There is no " << what;
    }
    // Gives false for a button that is not on the screen as well as for one that refuses taps.
    bool Works(const char* name) {
        for (auto& thing : Things())
            if (thing.Name() == name) return thing.node->Get<ButtonBase>()->Interactable();
        return false;
    }
    // The text is a child of the button, so the mark is read from the parent. An option that has
    // gone counts as not marked.
    bool IsMarked(std::string_view option) {
        for (auto& thing : Things())
            if (thing.text == option) return thing.node->Parent()->Get<OptionButton>()->HasBeenSelected();
        return false;
    }
    /// From the middle of the screen to the right.
    float PlaceOf(std::string_view text) {
        // A text that is not there gives 0, so tests compare strictly with 0 and a missing text
        // fails on either side.
        for (auto& thing : Things())
            if (thing.text == text) return thing.box.Centre().x;
        return 0;
    }
    bool IsPlaying() { return Get<SessionItemAudioController>().IsPlaying(); }
    std::vector<std::string> Log() { return EventLines(Screen().Results()); }

    bool backWorks = true;
    bool skipWorks = true;
};

// ---- The course

TEST(ListeningComprehension, TheRecordingIsOneAndLeadsToTheQuestionsByItself) {
    ComprehensionStage stage;
    stage.Start();
    // Three clips of a second make 00:03. At 2.9 seconds the recording still runs; at 3.7 the
    // first question has come without another tap.
    EXPECT_TRUE(stage.Sees("00:03"));
    stage.Tap("play");
    stage.Advance(2.9f);
    EXPECT_FALSE(stage.Sees("Where did he go?"));
    stage.Advance(0.8f);
    for (auto* answer : {"To the beach", "Hot soup", "His sister"})
        stage.Pick(answer);
    // The number after # is the place of the question, counted from 1, whatever the number of
    // tries.
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Result Correct: To the beach #1", "Result Correct: Hot soup #2",
                            "Result Correct: His sister #3", "Stop"));
    EXPECT_THAT(stage.progress,
                ElementsAre("Correct 0.33", "Correct 0.55", "Correct 0.77", "Correct 1.00", "Correct 1.00"));
    EXPECT_EQ(stage.results[0]->exercisingDurationMs, 0);
}

TEST(ListeningComprehension, AWrongPickStaysMarkedAndTheRightOneLeavesOnlyWhatWasPicked) {
    ComprehensionStage stage;
    stage.StartWithQuestions();
    stage.Pick("To the pool");
    stage.Poke("To the pool");
    EXPECT_TRUE(stage.IsMarked("To the pool"));
    stage.Tap("To the beach");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.IsMarked("To the pool") && stage.IsMarked("To the beach"));
    EXPECT_FALSE(stage.Sees("To the mountains"));
    EXPECT_THAT(stage.Log(),
                ElementsAre("Start", "Result Incorrect: To the pool #1", "Result Correct: To the beach #1"));
}

TEST(ListeningComprehension, AMistakeIsExplainedByTheTranscript) {
    ComprehensionStage stage;
    stage.StartWithQuestions();
    stage.Pick("To the pool");
    // After a mistake the right answer opens the transcript with its passage in blue; without one
    // the next question follows by itself.
    stage.Pick("To the beach");
    EXPECT_TRUE(stage.Sees("We went to the beach on Sunday."));
    EXPECT_EQ(TextIn(Colours::blue, stage), "We went to the beach");
    EXPECT_TRUE(stage.IsPlaying());
    EXPECT_FALSE(stage.backWorks);

    stage.Tap("Continuar");
    stage.Advance(0.1f);
    EXPECT_GT(stage.PlaceOf("What did they eat?"), 0) << "it comes from the right";
    stage.Advance(0.4f);
    EXPECT_TRUE(stage.backWorks);
    EXPECT_FALSE(stage.IsPlaying());
    EXPECT_EQ(stage.Log().back(), "TranscriptView Dismissed PrimaryButton");
}

TEST(ListeningComprehension, TheLearnersTranscriptLeadsBackToTheQuestion) {
    ComprehensionStage stage;
    stage.StartWithQuestions();
    EXPECT_FALSE(stage.Works("transcript")) << "listening comes first";
    stage.Tap("listen");
    stage.Pick("To the pool");
    stage.Tap("transcript");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("We went to the beach on Sunday."));
    // Before the right answer nothing is blue, as the colour would give the answer away.
    EXPECT_EQ(TextIn(Colours::blue, stage), "");
    EXPECT_FALSE(stage.backWorks);

    stage.Tap("Volver a la pregunta");
    stage.Advance(0.1f);
    EXPECT_LT(stage.PlaceOf("Where did he go?"), 0) << "it comes from the left";
    stage.Advance(0.4f);
    EXPECT_TRUE(stage.IsMarked("To the pool"));
    EXPECT_TRUE(stage.Works("transcript") && stage.Works("speed"));
    EXPECT_TRUE(stage.backWorks);
    EXPECT_THAT(stage.Log(), ElementsAre("Start", "Listened #1", "Result Incorrect: To the pool #1",
                                         "TranscriptView Shown PrimaryButton"));
}

TEST(ListeningComprehension, AThirdOfTheQuestionsMayHaveAMistake) {
    constexpr auto skip = "skip";
    struct Case {
        std::vector<const char*> picks;
        SessionItemResultCode code;
    };
    // With three questions one mistake is allowed and two are not. Two wrong picks in one question
    // count once (first case), a skip counts as a mistake (third), and a wrong pick followed by a
    // skip of the same question already gives Incorrect (fourth).
    for (auto& c : {Case{{"To the pool", "To the mountains", "To the beach", "Hot soup", "His sister"},
                         SessionItemResultCode::Correct},
                    Case{{"To the pool", "To the beach", "Ice cream", "Hot soup", "His sister"},
                         SessionItemResultCode::Incorrect},
                    Case{{skip, "Hot soup", "His sister"}, SessionItemResultCode::Correct},
                    Case{{"To the pool", skip, "Hot soup", "His sister"}, SessionItemResultCode::Incorrect},
                    Case{{"To the beach", skip, skip}, SessionItemResultCode::Incorrect}}) {
        ComprehensionStage stage;
        stage.StartWithQuestions();
        for (auto* pick : c.picks) {
            // Compares addresses, not letters, which works because the cases hold this very
            // pointer.
            if (pick == skip) {
                stage.Screen().SkipIncorrect();
                stage.Advance(0.5f);
                continue;
            }
            stage.Pick(pick);
            stage.Advance(0.5f);
            // Continuar appears when the right answer to a question with a wrong pick has opened
            // the transcript; otherwise the next question is already there.
            if (stage.Sees("Continuar")) stage.Tap("Continuar");
            stage.Advance(0.5f);
        }
        EXPECT_EQ(stage.results.at(0)->resultCode, c.code) << testing::PrintToString(c.picks);
        EXPECT_EQ(stage.progress.back(), Name(c.code) + " 1.00");
    }
}

TEST(ListeningComprehension, OnlyATranscriptThatWasShownIsDismissed) {
    auto item = ComprehensionStage::Sunday();
    // An empty transcription leaves no transcript to open, so the right answer goes on to the
    // second question even after a mistake, and no TranscriptView line may appear in the log.
    item->steps[0]->transcription = {};
    ComprehensionStage stage;
    stage.StartWithQuestions(item);
    stage.Pick("To the pool");
    stage.Pick("To the beach"); // there is nothing to read
    stage.Advance(0.5f);
    stage.Pick("Ice cream");
    stage.Screen().SkipCorrect();
    EXPECT_THAT(stage.Log(),
                ElementsAre("Start", "Result Incorrect: To the pool #1", "Result Correct: To the beach #1",
                            "Result Incorrect: Ice cream #2"));
}

TEST(ListeningComprehension, ASkippedEndLogsNoStop) {
    ComprehensionStage stage;
    stage.StartWithQuestions();
    for (int i = 0; i < 3; ++i) {
        stage.Screen().SkipCorrect();
        stage.Advance(0.5f);
    }
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start"));
    EXPECT_GT(stage.results[0]->exercisingDurationMs, 0);
}

// ---- Panels

TEST(ListeningComprehension, WhilePanelsSlideNothingTakesTaps) {
    ComprehensionStage stage;
    stage.StartWithQuestions();
    stage.Tap("To the beach");
    EXPECT_FALSE(stage.skipWorks) << "the answer is given";
    stage.Screen().SkipCorrect();
    stage.Advance(1.1f);
    // At 1.1 seconds the second question is still sliding in: its option can be touched but takes
    // nothing. Had the touch worked, the log would hold a second result; had the skip worked, this
    // question would not be the one seen below.
    stage.Poke("Hot soup");
    stage.Screen().SkipCorrect();
    EXPECT_FALSE(stage.skipWorks);
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("What did they eat?"));
    EXPECT_TRUE(stage.skipWorks);
    EXPECT_THAT(stage.Log(), ElementsAre("Start", "Result Correct: To the beach #1"));

    // The same on the way to the transcript and back.
    stage.Tap("listen");
    stage.Tap("transcript");
    stage.Advance(0.1f);
    stage.Poke("Volver a la pregunta");
    stage.Screen().SkipCorrect();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Volver a la pregunta"));
    EXPECT_TRUE(stage.skipWorks);
}

TEST(ListeningComprehension, TheWayBackWorksHoweverTheScreenIsLeft) {
    auto toTranscript = [](ComprehensionStage& stage) {
        auto item = ComprehensionStage::Sunday();
        // With a single question, skipping from its transcript ends the whole item, so the result
        // is there at once.
        item->steps->resize(1);
        stage.StartWithQuestions(item);
        stage.Tap("listen");
        stage.Tap("transcript");
        stage.Advance(0.5f);
        EXPECT_FALSE(stage.backWorks);
    };
    ComprehensionStage skipped;
    toTranscript(skipped);
    skipped.Screen().SkipCorrect();
    EXPECT_EQ(skipped.results.size(), 1);
    EXPECT_TRUE(skipped.backWorks);

    ComprehensionStage left;
    toTranscript(left);
    // Just the beginning of the slide out is reported, and that must be enough to give the back
    // button back.
    left.Screen().OnAnimatingOut();
    EXPECT_TRUE(left.backWorks);
}

TEST(ListeningComprehension, AnItemLeavesNoTrace) {
    ComprehensionStage stage;
    stage.Start(); // left in mid-sound
    stage.Tap("play");
    stage.Advance(0.5f);
    stage.Leave();

    stage.StartWithQuestions(); // left in mid-slide
    stage.Tap("listen");
    stage.Pick("To the pool");
    stage.Tap("transcript");
    stage.Advance(0.1f);
    // Leaves while the transcript is still sliding in, without OnAnimatedOut, so the next start
    // has to clear up by itself.
    stage.Screen().OnAnimatingOut();

    stage.StartWithQuestions();
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Where did he go?"));
    EXPECT_FALSE(stage.Sees("Volver a la pregunta"));
    EXPECT_FALSE(stage.IsMarked("To the pool"));
    EXPECT_FALSE(stage.Works("transcript") || stage.IsPlaying());
    EXPECT_THAT(stage.Log(), ElementsAre("Start"));
}

TEST(ListeningComprehension, TwentyItemsLeaveNothingBehind) {
    ComprehensionStage stage;
    decltype(WhatIsAlive()) afterThird{};
    for (int item = 1; item <= 20; ++item) {
        stage.StartWithQuestions();
        stage.Tap("listen");
        stage.Pick("To the pool");
        stage.Pick("To the beach");
        stage.Advance(0.5f);
        stage.Tap("Continuar");
        stage.Advance(0.5f);
        stage.Leave();
        // What is made once and kept may still grow during the first items, so the state to
        // compare with is taken after the third. Something left behind by each item would have
        // piled up seventeen times more by the twentieth.
        if (item == 3) afterThird = WhatIsAlive();
    }
    EXPECT_EQ(WhatIsAlive(), afterThird);
}

// ---- Sounds that are missing or late

TEST(ListeningComprehension, TheRecordingPlaysWithTheClipsThatAreThere) {
    ComprehensionStage stage;
    stage.device.http.Next("/two", {.status = 404});
    stage.Start();
    EXPECT_TRUE(stage.Sees("00:02"));
    EXPECT_TRUE(stage.Works("play"));
}

TEST(ListeningComprehension, WithoutAnyClipTheQuestionsCanBeReachedAndRead) {
    ComprehensionStage stage;
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 404}; };
    stage.Start();
    EXPECT_FALSE(stage.Works("play"));
    stage.Tap("Responder las preguntas");
    stage.Advance(0.5f);
    // The learner's own tap on the button logs the dismissed introduction, unlike the change to
    // the questions when the recording ends.
    EXPECT_THAT(stage.Log(), ElementsAre("Start", "ViewDismissed IntroView"));
    stage.Tap("listen");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Works("speed"));
    stage.Tap("transcript");
    stage.Advance(0.5f);
    stage.Tap("Volver a la pregunta");
    stage.Advance(0.5f);
    for (auto* answer : {"To the beach", "Hot soup", "His sister"})
        stage.Pick(answer);
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
}

TEST(ListeningComprehension, AClipThatIsLatePlaysWhenItComesUnlessTheLearnerIsElsewhere) {
    ComprehensionStage stage;
    // The last argument is the delay in seconds. The waits add up to 0.5 + 0.5 + 2 = 3, when the
    // first clip is due and still wanted. The second is due at 5, by when Hot soup has been
    // tapped, so it must stay silent.
    stage.device.http.Next("/one", {.status = 200, .body = ToneFile(3)}, 3);
    stage.device.http.Next("/two", {.status = 200, .body = ToneFile(3)}, 5);
    stage.StartWithQuestions();
    stage.Tap("listen");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.IsPlaying());
    stage.Advance(2);
    EXPECT_TRUE(stage.IsPlaying());

    stage.Pick("To the beach");
    stage.Tap("listen");
    stage.Pick("Hot soup");
    stage.Advance(2);
    EXPECT_FALSE(stage.IsPlaying());
}

TEST(ListeningComprehension, AfterAGapInTheNetworkAllCanBeHeard) {
    ComprehensionStage stage;
    for (auto* clip : {"/one", "/two", "/three", "slowly-one"})
        stage.device.http.Next(clip, {.error = "no network"});
    stage.Start();
    EXPECT_FALSE(stage.Works("play"));
    stage.Advance(4);
    EXPECT_TRUE(stage.Works("play"));
    EXPECT_TRUE(stage.Sees("00:03"));
    stage.Tap("Responder las preguntas");
    stage.Advance(0.5f);
    stage.Tap("listen");
    EXPECT_TRUE(stage.IsPlaying());
    EXPECT_TRUE(stage.Works("speed"));
}

TEST(ListeningComprehension, AsksForAClipAsLongAsSomebodyWaits) {
    ComprehensionStage stage;
    bool online = false;
    stage.device.http.otherwise = [&](auto&) {
        return online ? HttpResponse{.status = 200, .body = ToneFile(1)}
                      : HttpResponse{.error = "no network"};
    };
    stage.StartWithQuestions();
    stage.Tap("listen");
    stage.Advance(20);
    online = true;
    // After 20 seconds of failures the clip must still play within 4 of the network's return, so
    // the pause between tries may not grow beyond that.
    EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.IsPlaying(); }, 4));

    online = false;
    stage.Pick("To the beach");
    stage.Tap("listen");
    stage.Advance(5);
    stage.Tap("transcript");
    stage.Advance(0.5f);
    stage.Tap("Volver a la pregunta");
    stage.Advance(0.5f);
    // Clears the earlier tries, so the count below holds just those made after the way to the
    // transcript and back, which has to end the wait.
    stage.device.http.ForgetRequests();
    stage.Advance(20);
    EXPECT_EQ(stage.RequestsFor("/two"), 0);
}

TEST(ListeningComprehension, ARecordingThatIsPlayedStaysAsItIs) {
    ComprehensionStage stage;
    stage.device.http.Next("/two", {.error = "no network"});
    stage.Start();
    stage.Advance(2.5f);
    // Play is tapped with two clips there. In the test before last a clip that failed at first
    // joins the recording and makes it 00:03; once the recording is played it may not, so the
    // length stays 00:02.
    stage.Tap("play");
    stage.Advance(1);
    EXPECT_TRUE(stage.IsPlaying());
    EXPECT_TRUE(stage.Sees("00:02"));
}

TEST(ListeningComprehension, AClipThatIsLateIsSilentAfterTheRightAnswer) {
    ComprehensionStage stage;
    stage.device.http.Next("/one", {.status = 200, .body = ToneFile(3)}, 3);
    stage.StartWithQuestions();
    stage.Tap("listen");
    stage.Advance(1.3f);
    EXPECT_FALSE(stage.IsPlaying());
    // The tap comes about 1.8 seconds after the start and the clip is due at 3, so the 3 seconds
    // that follow cover its arrival.
    stage.Tap("To the beach");
    EXPECT_FALSE(stage.AdvanceUntil([&] { return stage.IsPlaying(); }, 3));
}

TEST(ListeningComprehension, ASlowClipBelongsToItsQuestion) {
    ComprehensionStage stage;
    // The slow clip of question one is due at 4 seconds, that of question two at 8. Question two
    // is on the screen from about 2 to 6, so the clip arriving in between must not switch its
    // speed button on.
    stage.device.http.Next("slowly-one", {.status = 200, .body = ToneFile(2)}, 4);
    stage.device.http.Next("slowly-two", {.status = 404}, 8);
    stage.StartWithQuestions();
    stage.Pick("To the beach");
    stage.Tap("listen");
    stage.Advance(4); // the first one's arrives
    EXPECT_FALSE(stage.Works("speed"));

    stage.Pick("Hot soup");
    stage.Tap("listen");
    stage.Tap("speed");
    EXPECT_EQ(stage.Log().back(), "Listened slower #3");
}

// ---- Giving up

TEST(ListeningComprehension, WhoCannotListenCanOnlyContinue) {
    for (bool onIntro : {true, false}) {
        ComprehensionStage stage;
        onIntro ? stage.Start() : stage.StartWithQuestions();
        stage.Tap(onIntro ? "play" : "listen");
        stage.Tap("Ahora no puedo escuchar");
        stage.Advance(0.5f);
        EXPECT_FALSE(stage.IsPlaying() || stage.skipWorks);
        EXPECT_FALSE(stage.Sees("Ahora no puedo escuchar") || stage.Sees("To the beach"));
        for (auto* button : {"play", "listen", "speed", "transcript"})
            EXPECT_FALSE(stage.Works(button)) << button;
        stage.Advance(12); // no late clip wakes the player
        EXPECT_FALSE(stage.Works("play"));
        EXPECT_TRUE(stage.Get<UserPreferences>().ShouldSkipSpeakingAndListening(stage.device.clock.Utc()));

        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
        auto log = stage.Log();
        // The lines before depend on where the learner gave up, so just the last three are
        // compared.
        log.erase(log.begin(), log.end() - 3);
        EXPECT_THAT(log, ElementsAre("Skipped", "Stop", "Stop"));
    }
}

TEST(ListeningComprehension, AClipThatComesAfterGivingUpWakesNothing) {
    ComprehensionStage stage;
    stage.device.http.Next("/one", {.status = 200, .body = ToneFile(1)}, 3);
    stage.Start();
    stage.Tap("Ahora no puedo escuchar");
    stage.Advance(4);
    EXPECT_FALSE(stage.Works("play"));
}

// ---- Hints and variants

TEST(ListeningComprehension, HelpsWhoMeetsItForTheFirstTime) {
    ComprehensionStage stage(true);
    stage.Start();
    // The first hint is due between 6.5 and 7.5 seconds after the start, and tapping play removes
    // it. Four seconds after that tap the recording of 3 seconds is over and the question's hint
    // is up.
    stage.Advance(6.5f);
    EXPECT_FALSE(stage.Sees("Escucha la grabación"));
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Escucha la grabación"));
    stage.Tap("play");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Escucha la grabación"));
    stage.Advance(3.5f);
    EXPECT_TRUE(stage.Sees("Escucha y responde la pregunta"));

    stage.StartWithQuestions();
    stage.Advance(8);
    EXPECT_FALSE(stage.Sees("Escucha la grabación"));
    EXPECT_FALSE(stage.Sees("Escucha y responde la pregunta"));

    // A second stage is needed, as the first has used up its hints. Here the introduction is left
    // before its hint is due, and 8 seconds run past that moment.
    ComprehensionStage hurried(true);
    hurried.StartWithQuestions();
    hurried.Advance(8);
    EXPECT_FALSE(hurried.Sees("Escucha la grabación")) << "the recording is gone";
}

TEST(ListeningComprehension, WhoGuessesIsToldOnceToListen) {
    auto* hint = "Escucha e inténtalo de nuevo";
    ComprehensionStage stage;
    stage.StartWithQuestions();
    stage.Pick("To the pool");
    EXPECT_TRUE(stage.Sees(hint));
    stage.Pick("To the mountains");
    EXPECT_FALSE(stage.Sees(hint));

    stage.StartWithQuestions();
    stage.Tap("listen");
    stage.Pick("To the pool");
    EXPECT_FALSE(stage.Sees(hint)) << "this one has listened";
}

TEST(ListeningComprehension, TheLevelTestHasNeitherTranscriptNorLink) {
    ComprehensionStage stage;
    // The variant is set before the item starts. In it a right answer after a mistake leads
    // straight to the next question, and the slow clips are not even requested.
    stage.data.useSltV4Variant = true;
    stage.Start();
    EXPECT_FALSE(stage.Sees("Ahora no puedo escuchar"));
    stage.Tap("Responder las preguntas");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Ahora no puedo escuchar") || stage.Sees("speed") || stage.Sees("transcript"));
    stage.Pick("To the pool");
    stage.Pick("To the beach");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("What did they eat?"));
    EXPECT_THAT(stage.Log(), Not(Contains(HasSubstr("TranscriptView"))));
    EXPECT_EQ(stage.RequestsFor("slowly"), 0);
}

// ---- Items that nobody could finish

TEST(ListeningComprehension, RefusesWhatCannotBeFinished) {
    // Applies one change to a fresh item and tells whether the mode finds a fault in it; no stage
    // is needed.
    auto fault = [](auto change) {
        auto item = ComprehensionStage::Sunday();
        change(*item);
        return ComprehensionStage::mode.faultIn(GetCurrentSessionItem({.listeningComprehension = item})) !=
               nullptr;
    };
    EXPECT_TRUE(fault([](auto& item) { item.steps->clear(); }));
    EXPECT_TRUE(fault([](auto& item) { item.steps[1]->options = Options({"Hot soup", "Ice cream"}); }));
    EXPECT_TRUE(fault([](auto& item) { item.steps[1]->options = {}; }));
    EXPECT_TRUE(fault([](auto& item) { item.steps[1] = nullptr; }));
    // Picture, sounds, transcript and question text may be missing: options with a right one among
    // them are enough.
    EXPECT_FALSE(fault([](auto& item) {
        item.image = nullptr;
        item.steps[0] = Make(SessionItemListeningComprehensionStep{.options = Options({"+Yes", "No"})});
    }));
}

} // namespace
} // namespace Tavro::UI
