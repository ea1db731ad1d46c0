/*
 * Plays spoken dialogues on a simulated device and checks what the learner sees, what is logged
 * and what is sent for judging. A test shows an item, waits until the microphone can be touched
 * and speaks with a prepared verdict; a pass leads to the next step, a failure lets the learner
 * try the same step again. DialogueStage joins these actions. Lines reads the events of the item
 * on the screen, while the stage's results hold the finished items. An expectation holds for one
 * moment of simulated time, so changing a wait can change its outcome.
 */
#include "exercises/reacting/ScreenExerciseReactBySpeaking.h"

#include "SpokenDialogues.h"
#include "core/preferences/TutorialTracker.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using enum SpeechResultType;

namespace {

// Looked up as the name of a thing on the screen, so it must match that name exactly.
constexpr auto microphone = "IconButtonDragableRedMicrophone";

struct DialogueStage : ExerciseStage {
    // Static because it goes to the base constructor, which runs before ordinary members exist.
    // The test of refused items also uses it without a stage.
    inline static const ExerciseMode mode = ReactBySpeakingMode();
    explicit DialogueStage(const SessionItemReactBySpeaking& item = Salad()) : ExerciseStage(mode) {
        // Set before Begin, so the first item already reports here. The lambda holds this, so a
        // stage must stay where it was built.
        data.changeSkipVisibility = [this](bool shown) { offersSkip = shown; };
        Begin(item);
    }
    void Begin(const SessionItemReactBySpeaking& item = Salad()) { Show({.reactBySpeaking = Make(item)}); }

    // The microphone becoming touchable is the sign that the learner's turn has come. False means
    // that the time limit of AdvanceUntil ran out first.
    bool AwaitTurn() {
        return AdvanceUntil([this] { return CanTouch(microphone); });
    }
    void Answer(SpeechResultType result, const char* text = "Yes") {
        // A failed ASSERT leaves only this helper; the calling test goes on with its next line.
        ASSERT_TRUE(AwaitTurn()) << Describe();
        SpeakFor(Heard(result, text));
    }
    void Leave() {
        // The wait is long because the finished talk may still be playing before the button comes.
        ASSERT_TRUE(AdvanceUntil([&] { return CanTouch("Continuar"); }, 20)) << Describe();
        Tap("Continuar");
    }
    /// What was there a moment ago.
    void TouchPlaceOf(Vec2 place) {
        // Touches a position and not a named thing, so it also works where the control has gone or
        // is covered.
        TapAt(place);
        Advance(0.1f);
    }
    // Matches the name or the shown text and takes the first hit. Call it while the thing is
    // visible and keep the result; without a hit it throws, which fails the test with a
    // description of the screen.
    Vec2 PlaceOf(const char* what) {
        for (auto& thing : Things())
            if (thing.Name() == what || thing.text == what) return thing.box.Centre();
        throw std::runtime_error(Describe());
    }
    // Recordings count from 0 over the whole stage, not per step. An index past the end throws.
    std::string Context(size_t recording) { return PartOf(Recordings().at(recording), "vokonMetaData"); }
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }

    bool offersSkip = false;
};

} // namespace

TEST(ReactBySpeaking, GoesFromTheFirstLineToTheOwnTalk) {
    DialogueStage stage;
    stage.Answer(PassExact);
    stage.Answer(FailForbidden, "Can you help me?");
    // The reply to the failure was requested just once, although the learner then answers again.
    EXPECT_EQ(stage.RequestsFor("Hmm"), 1u);
    ASSERT_TRUE(stage.AwaitTurn());
    EXPECT_TRUE(stage.Sees("Ofrece tu ayuda con una pregunta."));
    stage.Answer(PassClose, "Can I to help you?");
    stage.Leave();

    // The failed attempt stays in the log, and the item ends as NearCorrect because the last pass
    // was only close.
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "MicDetailed PassExact: Yes",
                            "MicDetailed FailForbidden: Can you help me?",
                            "MicDetailed PassClose: Can I to help you?", "Result NearCorrect", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::NearCorrect);
    // A failed attempt followed by a pass leaves no Incorrect entry in the progress.
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.50", "Correct 0.75", "Correct 1.00", "Correct 1.00"));
    // Recording 2 is the second try at the second step: the index is 1 counted from 0, and the one
    // earlier attempt travels along with its text.
    for (auto* member : {R"("speakingItemId": 70)", R"("speakingItemIndex": 1)", R"("attempts": 1)",
                         R"("speechRecognitionService": "rbs")", R"("target": "Can I help you?")",
                         R"("Can you help me?")", R"("semanticThreshold": 0.75)"})
        EXPECT_THAT(stage.Context(2), HasSubstr(member));
    EXPECT_THAT(stage.Context(1), Not(HasSubstr("attempts"))); // none before it in this step
}

TEST(ReactBySpeaking, WhoIsNotUnderstoodIsAskedAgainAndMayEndIt) {
    DialogueStage stage;
    // Three unrecognized answers in a row are needed to reach the end of the patience. The first
    // two give different advice, and the skip is offered after the first.
    stage.Answer(NotRecognized);
    EXPECT_TRUE(stage.Sees("Inténtalo de nuevo. Esta vez, habla más fuerte y claro."));
    EXPECT_FALSE(stage.Sees("Ayuda"));
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.offersSkip);
    stage.Answer(NotRecognized);
    EXPECT_TRUE(stage.Sees("Habla más fuerte y claro. ¡Tú puedes!"));
    stage.Answer(NotRecognized);
    // After the third the skip is withdrawn and the microphone stays away, even after five
    // seconds, until the learner chooses to try again or to stop.
    EXPECT_FALSE(stage.offersSkip);
    stage.Advance(5);
    EXPECT_FALSE(stage.CanTouch(microphone));

    stage.Tap("Intentar de nuevo");
    EXPECT_TRUE(stage.Sees("Acepta y da las gracias."));
    stage.Answer(NotRecognized);
    // Recording 3 is the fourth answer. Trying again does not clear the history, so the three
    // earlier attempts are still sent.
    EXPECT_THAT(stage.Context(3), HasSubstr(R"("attempts": 3)"));
    // Unrecognized answers move no progress, neither forward nor as a mistake.
    EXPECT_THAT(stage.progress, IsEmpty());
    stage.Advance(0.5f);
    stage.Tap("Continuar"); // ends the talk
    stage.Advance(1);
    // A second button with the same text closes the finished talk, so Leave has to wait for it and
    // tap again.
    stage.Leave();
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_THAT(EventLines(stage.results[0]), Contains("Result Incorrect"));
}

TEST(ReactBySpeaking, AnUnclearAnswerCostsNothing) {
    DialogueStage stage;
    stage.Answer(NotRecognized);
    stage.Answer(PassExact);
    // An understood answer takes back the skip that the unclear one had brought.
    EXPECT_FALSE(stage.offersSkip);
    stage.Answer(PassExact);
    stage.Leave();
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
}

TEST(ReactBySpeaking, WhatIsNotJudgedIsSentAgainOrForgotten) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    // The reply carries no verdict, so the answer is neither passed nor failed and the learner is
    // asked whether to send it again.
    stage.SpeakFor(heardCorrect, 1); // no verdict on the answer
    // The exchange keeps the former handler so that it can be put back below. Until then the
    // resent answer meets status 400.
    auto otherwise = std::exchange(stage.device.http.otherwise,
                                   [](auto&) { return HttpResponse{.status = 400, .body = "secret"}; });
    stage.Tap("Reintentar");
    stage.Advance(3);
    ASSERT_TRUE(stage.Sees("Algo falló")) << stage.Describe();
    auto sent = stage.Recordings();
    // Sending again reuses the stored sound, so the learner need not speak twice.
    EXPECT_EQ(PartOf(sent.front(), "audioSample"), PartOf(sent.back(), "audioSample"));
    // The body of a failed response must not reach the console, where it could expose what the
    // server said.
    for (auto& line : stage.device.console.Lines())
        EXPECT_THAT(line.text, Not(HasSubstr("secret")));

    stage.device.http.otherwise = otherwise;
    stage.Tap("Cerrar");
    stage.Answer(PassExact);
    // Closing the message drops the unjudged answer: the next recording starts without attempts
    // and the log shows only the judged one.
    EXPECT_THAT(stage.Context(stage.Recordings().size() - 1), Not(HasSubstr("attempts")));
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "MicDetailed PassExact: Yes"));
}

TEST(ReactBySpeaking, HelpGivesWordsAndAfterAMistakeThePhrase) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Tap("Ayuda");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("PALABRAS ÚTILES"));
    // Before a mistake the help holds only words. The phrase and its sound become available after
    // the failure.
    EXPECT_FALSE(stage.CanTouch("ListenToAnswer"));
    stage.Answer(FailSemantics);
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    // The failure alone does not reveal the phrase; the learner has to open it.
    EXPECT_FALSE(stage.Sees("Yes, please. Thank you!"));
    stage.Tap("Frase correcta");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Yes, please. Thank you!"));
    stage.Tap("ListenToAnswer");
    stage.Advance(1.5f);
    stage.Answer(PassExact);
    ASSERT_TRUE(stage.AwaitTurn());
    EXPECT_TRUE(stage.Sees("Ayuda")); // the next step begins with the words

    // The second opening is logged with #1, and listening to the phrase is an event of its own.
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "Tooltip", "MicDetailed FailSemantics: Yes", "Tooltip #1",
                                           "Listened", "MicDetailed PassExact: Yes"));
    // Opening the help twice still leaves a single tag.
    EXPECT_THAT(stage.Screen().Results()->tags, SizeIs(1));
}

TEST(ReactBySpeaking, WhatCannotBeSeenTakesNoTouches) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    // The place is taken while the button is visible, because it is hidden once the answer has
    // been spoken.
    Vec2 help = stage.PlaceOf("HelpButton");
    stage.Judge(Heard(FailSemantics), 1);
    stage.Speak();
    // Eighteen touches at 0.1 seconds cover at least 1.8 seconds, so they fall both while the
    // verdict is awaited and after it has come.
    for (int i = 0; i < 18; ++i)
        stage.TouchPlaceOf(help);
    ASSERT_TRUE(stage.AwaitTurn());
    EXPECT_THAT(stage.Lines(), Not(Contains("Tooltip")));
}

TEST(ReactBySpeaking, AReplayGivesTheMicrophoneBackOnlyWhenThereIsAnAnswerToGive) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    // A replay during the learner's turn takes the microphone away and returns it when the sound
    // ends.
    stage.Tap("Replay");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.CanTouch(microphone));
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.CanTouch(microphone));

    // The verdict is held back by 4 seconds, which leaves room for one whole replay and the start
    // of another.
    stage.Judge(Heard(PassExact), 4);
    stage.Speak();
    stage.Tap("Replay");
    stage.Advance(2.5f);
    EXPECT_TRUE(stage.CanTouch("Replay"));
    // The replay has ended but the answer is still being judged, so a second recording must not be
    // possible.
    EXPECT_FALSE(stage.CanTouch(microphone));
    stage.Tap("Replay"); // the verdict interrupts it
    stage.Advance(1.5f);
    EXPECT_FALSE(stage.CanTouch("Replay"));
    EXPECT_FALSE(stage.CanTouch(microphone));
    ASSERT_TRUE(stage.AwaitTurn());
    EXPECT_TRUE(stage.Sees("Pregunta si puedes ayudar."));
}

TEST(ReactBySpeaking, ASecondFingerDoesNotTalkIntoTheRecording) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    Vec2 picture = stage.PlaceOf("Replay"), help = stage.PlaceOf("HelpButton");
    // Finger 7 is pressed by hand and stays down, so that the touches below come from another
    // finger during the hold.
    stage.stage.input.Down(7, stage.PlaceOf(microphone));
    stage.TouchPlaceOf(picture); // so early that nothing is recorded yet
    stage.Advance(0.5f);
    // Counted during the recording: from here on the two touches may add no sound, since it would
    // be recorded too.
    size_t played = stage.device.audio.played.size();
    stage.TouchPlaceOf(picture);
    stage.TouchPlaceOf(help);
    stage.Advance(1);
    EXPECT_EQ(stage.device.audio.played.size(), played);
    stage.stage.input.Up(7, {});
    stage.Advance(0.5f);
    // Neither the early touch nor the later ones may break off the recording, so exactly one is
    // sent.
    EXPECT_THAT(stage.Recordings(), SizeIs(1));
    EXPECT_THAT(stage.Lines(), Not(Contains("Tooltip")));
}

TEST(ReactBySpeaking, PressesThatRecordNothingAreExplained) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    // A press of 0.1 seconds is too short to count. It is logged and explained but nothing is
    // sent.
    stage.Speak(0.1f);
    stage.Advance(0.4f);
    EXPECT_TRUE(stage.Sees("Mantén presionado para grabar"));
    stage.Advance(0.5f);
    // Dragging 150 units to the left cancels the recording, which leaves a different event from
    // the short press.
    stage.Drag(microphone, {-150, 0}, 1);
    stage.Advance(1);
    EXPECT_THAT(stage.Recordings(), IsEmpty());
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "Mic too short", "Mic cancelled"));
    stage.Answer(PassExact);
    EXPECT_THAT(stage.Recordings(), SizeIs(1));
}

TEST(ReactBySpeaking, HintsComeToWhoDoesNothing) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(6.5f);
    EXPECT_FALSE(stage.Sees("Intenta escuchar"));
    stage.Tap("Ayuda"); // begins the wait anew
    // Thirteen seconds have passed in waits, yet no hint has come, because the tap restarted the
    // count. It appears between 6.5 and 7.5 seconds after the last action.
    stage.Advance(6.5f);
    EXPECT_FALSE(stage.Sees("Intenta escuchar"));
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Intenta escuchar"));
    stage.Advance(8);
    // Having opened the help, the learner is not told about it. In the same way a used replay
    // silences the hint to listen.
    EXPECT_FALSE(stage.Sees("¿Necesitas ayuda?")); // they know
    stage.Tap("Replay");
    stage.Advance(9);
    EXPECT_FALSE(stage.Sees("Intenta escuchar"));

    // A fresh stage, because what the first learner did must not count here.
    DialogueStage other;
    ASSERT_TRUE(other.AwaitTurn());
    other.Advance(14.5f);
    EXPECT_TRUE(other.Sees("¿Necesitas ayuda?"));
    other.Begin();
    ASSERT_TRUE(other.AwaitTurn());
    other.Advance(8);
    EXPECT_TRUE(other.Sees("Intenta escuchar"));
    other.Advance(8);
    // The hint to listen returns with the next item, but the hint about help was already shown in
    // the previous one and is not repeated.
    EXPECT_FALSE(other.Sees("¿Necesitas ayuda?"));
}

TEST(ReactBySpeaking, ASkipIsAMistakeOnlyForWhoWasNotUnderstood) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    // Skipping before any answer is no mistake, although the talk was not held.
    stage.Screen().SkipCorrect();
    stage.Begin();
    stage.Answer(NotRecognized);
    // Time for the skip to be offered after the unrecognized answer. From then on the same call
    // gives Incorrect.
    stage.Advance(1.5f);
    stage.Screen().SkipCorrect();
    ASSERT_THAT(stage.results, SizeIs(2));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_EQ(stage.results[1]->resultCode, SessionItemResultCode::Incorrect);
    // A skipped item ends with Skipped and has neither a Result nor a Stop event.
    EXPECT_THAT(EventLines(stage.results[1]),
                ElementsAre("Start", "MicDetailed NotRecognized: Yes", "Skipped"));
}

TEST(ReactBySpeaking, WithoutAMicrophoneTheLessonGoesOn) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    stage.device.microphone.devices.clear();
    stage.Advance(2);
    stage.Tap("Saltar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    // A device returns and disappears again after the item has ended, which must not bring the
    // notice back.
    stage.device.microphone.devices = {"Another"};
    stage.Advance(2);
    stage.device.microphone.devices.clear();
    stage.Advance(2);
    EXPECT_FALSE(stage.Sees("No hay micrófono")); // nobody wants to record any more
}

TEST(ReactBySpeaking, NoMicrophoneIsMissedWhenAllIsSaid) {
    DialogueStage stage;
    stage.Answer(PassExact);
    stage.Answer(PassExact);
    // The last answer has been given, so the missing device can no longer hinder the talk. The
    // notice appears but the talk goes on behind it.
    stage.device.microphone.devices.clear();
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Sees("No hay micrófono"); }, 2));
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Sees("Tu conversación"); }, 20));
    stage.Tap("Saltar");
    stage.Advance(0.5f);
    // Here the button only closes the notice. The item finishes through Leave, with its ordinary
    // Stop event.
    EXPECT_THAT(stage.results, IsEmpty());
    stage.Leave();
    EXPECT_THAT(EventLines(stage.results.at(0)), Contains("Stop"));
}

TEST(ReactBySpeaking, WhoRefusesTheMicrophoneCanSkip) {
    DialogueStage stage;
    ASSERT_TRUE(stage.AwaitTurn());
    // Permission is withdrawn just before speaking, so the press leads to the request, and
    // declining it brings the skip.
    stage.device.permissions.SetGranted(Engine::Permission::Microphone, false);
    stage.Speak();
    stage.Advance(0.5f);
    stage.Tap("Ahora no");
    EXPECT_TRUE(stage.offersSkip);
    stage.Screen().SkipCorrect();
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
}

TEST(ReactBySpeaking, ATalkCanBeginWithTheLearner) {
    auto item = Salad();
    item.openingLine = nullptr;
    // With no opening line and no reply to a pass, the turn comes at once and the next step
    // follows directly.
    item.steps[0]->responseOnPass = nullptr;
    DialogueStage stage(item);
    stage.Advance(0.5f);
    ASSERT_TRUE(stage.CanTouch(microphone));
    EXPECT_FALSE(stage.CanTouch("Replay"));
    stage.Advance(7.5f);
    // Eight seconds would be enough for this hint, but there is nothing to listen to.
    EXPECT_FALSE(stage.Sees("Intenta escuchar"));
    stage.Answer(PassExact);
    ASSERT_TRUE(stage.AwaitTurn());
    EXPECT_TRUE(stage.Sees("Pregunta si puedes ayudar."));
}

TEST(ReactBySpeaking, OffersOnlySoundsThatThereAre) {
    auto item = Salad();
    auto& step = *item.steps[0];
    // An audio object without content has to count as no sound, just like the null ones below.
    item.openingLine->audio = Make(Audio());
    step.responseOnFirstFailure->audio = nullptr;
    step.exampleExpectedAnswer->audio = nullptr;
    DialogueStage stage(item);
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(7.5f);
    EXPECT_FALSE(stage.Sees("Replay") || stage.Sees("Intenta escuchar"));
    stage.Tap("Ayuda");
    stage.Answer(FailSemantics);
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    stage.Tap("Frase correcta");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Yes, please. Thank you!"));
    EXPECT_FALSE(stage.Sees("Replay") || stage.Sees("ListenToAnswer"));
}

TEST(ReactBySpeaking, WhatWasHeardStandsInForAMissingText) {
    // Both forms of a missing text are tried: no object, and an object with nothing in it.
    for (auto& none : {Ref<ReactBySpeakingResultText>(), Make(ReactBySpeakingResultText())}) {
        DialogueStage stage;
        VokonResponse verdict = Heard(PassClose, "Yes, I want");
        // The text is removed from a verdict built by hand, which Answer could not do.
        verdict.reactBySpeakingResponse->resultText = none;
        ASSERT_TRUE(stage.AwaitTurn());
        stage.SpeakFor(verdict);
        stage.Answer(PassExact);
        ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Continuar"); }, 20));
        EXPECT_TRUE(stage.Sees("Yes, I want")) << stage.Describe();
    }
}

TEST(ReactBySpeaking, NoLineOfCluesBeginsWithADot) {
    // Four clues give three dots, and the differing lengths make the lines break at different
    // places.
    for (auto* clues : {"would you like · a little more · of the salad · thank you",
                        "can I help you · with the salad · please · thanks a lot",
                        "yes, please · I would love to · only a little · thank you"}) {
        auto item = Salad();
        item.steps[0]->clues = clues;
        DialogueStage stage(item);
        ASSERT_TRUE(stage.AwaitTurn());
        stage.Tap("Ayuda");
        stage.Advance(0.5f);
        int dots = 0;
        for (auto* label : stage.Root().GetInChildren<Label>()) {
            auto characters = label->Layout().Characters();
            // Starts at 1 because a dot is compared with the character before it: a differing y
            // would mean that the dot opens a new line.
            for (int i = 1; i < int(characters.size()); ++i) {
                // Offsets count bytes, so the text is cut at the character's offset and not at its
                // index.
                if (!label->ShownText().substr(characters[size_t(i)].offset).starts_with("•")) continue;
                ++dots;
                EXPECT_EQ(label->CharacterBox(i - 1).y, label->CharacterBox(i).y) << clues;
            }
        }
        // Makes sure that the dots were really found; with none the loop would pass without
        // checking anything.
        EXPECT_EQ(dots, 3);
    }
}

TEST(ReactBySpeaking, TextsOfTheCourseAreShownAsTheyAre) {
    auto item = Salad();
    auto& step = *item.steps[0];
    step.prompt = "Di [b]gracias[/b].";
    step.clues = "a <b> · [b]c[/b]";
    DialogueStage stage(item);
    ASSERT_TRUE(stage.AwaitTurn());
    // Marks in the prompt are applied and vanish from the text, while the clues below keep theirs
    // as plain characters.
    EXPECT_TRUE(stage.Sees("Di gracias."));
    stage.Tap("Ayuda");
    stage.Advance(0.5f);
    EXPECT_THAT(stage.Describe(), HasSubstr("a <b>"));
    EXPECT_THAT(stage.Describe(), HasSubstr("[b]c[/b]"));
}

TEST(ReactBySpeaking, ItemsThatCannotBePlayedAreRefused) {
    auto faultIn = [](const SessionItemReactBySpeaking& item) {
        return DialogueStage::mode.faultIn({ExerciseModeType::ReactBySpeaking, Make(item)});
    };
    EXPECT_FALSE(faultIn(Salad()));
    auto item = Salad();
    item.steps[1]->exampleExpectedAnswer->text = {};
    EXPECT_TRUE(faultIn(item));
    // An empty range keeps the element type and leaves an item without steps, which is a fault of
    // its own.
    item.steps = std::vector(item.steps.begin(), item.steps.begin());
    EXPECT_TRUE(faultIn(item));
}

TEST(ReactBySpeaking, AParkedScreenKeepsNoRecordings) {
    DialogueStage stage;
    stage.Answer(FailSemantics);
    stage.Answer(PassExact);
    stage.Screen().SkipCorrect();
    stage.Screen().OnAnimatingOut();
    stage.Advance(0.3f);
    stage.Screen().OnAnimatedOut();
    stage.device.Forget();
    stage.Advance(0.3f);
    // Counted with the screen out of sight but still alive. If destroying it lowered the number,
    // the parked screen would have been holding clips.
    int parked = Alive<Clip>::Count();
    stage.Screen().node.Destroy();
    stage.Advance();
    EXPECT_EQ(Alive<Clip>::Count(), parked);
}
