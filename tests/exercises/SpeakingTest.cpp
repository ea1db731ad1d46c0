/*
 * Plays the speaking exercise through as a learner would: the model sounds, a press records, the
 * recording is uploaded and a verdict leads to another try or to the end. The stage stands in for
 * the device, so tests can take away the microphone, the permission or the focus and choose what
 * the backend answers. Events of a running item are read with Lines, those of a finished one from
 * the stage's results. Verdicts are queued with Judge or SpeakFor, and time moves only through
 * Advance and the helpers that call it.
 */
#include "exercises/speaking/ScreenExerciseSpeaking.h"

#include "Items.h"
#include "core/preferences/UserPreferences.h"
#include "model/content/SpeechResponse.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// One word is tagged as wrong and the score is the given percentage. Two such verdicts in a row
// let a test compare their scores.
VokonResponse Faulty(int percent) {
    return {.errorClass = ErrorClass::MisRecognized,
            .taggedTargetString = "Could I have the <red>recipe</red>?",
            .gopResultString = "ricipe",
            .score = Make(Fraction{.numerator = percent, .denominator = 100})};
}

// Starts with the recipe already shown and the model already heard, so a test can speak at once.
struct SpeakingStage : ExerciseStage {
    inline static const ExerciseMode mode = SpeakingMode();
    SpeakingStage() : ExerciseStage(mode) { ShowRecipe(); }

    void ShowRecipe() {
        Show({.speaking =
                  Make(SessionItemSpeaking{.id = "a",
                                           .exerciseItemId = 7,
                                           .answer = Answer("Could I have the recipe?", "¿Me das la receta?"),
                                           .answerAudio = Sound("recipe"),
                                           .speakingItemId = 70})});
        // Long enough for the model to end; the record button is off while it plays.
        Advance(1.6f);
    }
    // Reads the screen itself, because the results of the stage hold an item only once it has been
    // left.
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }
};

} // namespace

// The second screen is built but never given an item, so it must not keep the stage drawing.
TEST(Speaking, ANewScreenRestsUntilItComesIn) {
    ExerciseStage stage(SpeakingMode());
    SpeakingMode().makeScreen(stage.Root());
    stage.Advance(1);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST(Speaking, WhatWasSaidGoesToTheBackendWithItsContext) {
    SpeakingStage stage;
    stage.SpeakFor(heardCorrect);
    EXPECT_TRUE(stage.Sees("¡Correcto!"));
    stage.Tap("Continuar");

    ASSERT_EQ(stage.Recordings().size(), 1u);
    std::string wave = PartOf(stage.Recordings()[0], "audioSample");
    // 1.35 seconds at 88200 bytes each make 119070 bytes; a tenth of a second, 8820 bytes, is
    // allowed either way.
    EXPECT_NEAR(double(wave.size()), 1.35 * 88200, 0.1 * 88200);
    // What is uploaded must be byte for byte the file that stays on the device.
    EXPECT_EQ(wave, stage.device.files.Read("recording.wav"));
    // The members are looked for as text, so the space after the colon is part of what is checked.
    std::string context = PartOf(stage.Recordings()[0], "vokonMetaData");
    for (auto* member : {R"("speakingItemId": 70)", R"("sessionId": "session")", R"("lessonId": 1104)",
                         R"("speechRecognitionService": "asr")", R"("target": "Could I have the recipe?")"})
        EXPECT_THAT(context, HasSubstr(member));
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start", "Mic Correct", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(stage.progress, IsEmpty());
}

TEST(Speaking, AMistakeIsMarkedAndTheModelPlaysAgain) {
    SpeakingStage stage;
    stage.SpeakFor(Faulty(50));
    EXPECT_TRUE(stage.Sees("¿Puedes repetirlo?"));
    EXPECT_EQ(TextIn(UI::Colours::red, stage), "recipe");
    // Counted before the wait, so that the one more sound found after it is the model playing
    // again.
    size_t played = stage.device.audio.played.size();
    stage.Advance(3.3f);
    EXPECT_EQ(stage.device.audio.played.size(), played + 1);
    stage.Advance(1.2f);
    // Going from 50 to 75 of 100 is praised as a great improvement. That event is logged ahead of
    // the second try's own.
    stage.SpeakFor(Faulty(75));
    EXPECT_TRUE(stage.Sees("¡Mejoraste mucho!"));
    stage.Advance(4.5f);
    stage.SpeakFor(heardCorrect);
    stage.Tap("Continuar");
    // The mistakes before it do not lower the code: the last try was right.
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Mic Misrecognized: ricipe", "GopGreatImprovement",
                            "Mic Misrecognized: ricipe", "Mic Correct", "Stop"));
}

TEST(Speaking, EndsAfterThreeTriesThatNobodyUnderstands) {
    SpeakingStage stage;
    for (int i = 0; i < 3; ++i) {
        stage.SpeakFor(heardUnclear);
        EXPECT_TRUE(stage.Sees("Perdona, no te entendimos."));
        EXPECT_FALSE(stage.Sees("Continuar"));
        // After the first two tries the screen needs 3.5 seconds to be ready for the next one.
        // After the third it ends instead, so 2 are enough for the closing words.
        stage.Advance(i < 2 ? 3.5f : 2);
    }
    EXPECT_TRUE(stage.Sees("Buen intento, sigamos."));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
}

// ControlsFor depends on its four arguments alone, so this needs no stage. A control that a row
// leaves out keeps its default value. Having failed once puts skip in the place of cannotSpeak,
// and the learner's own recording is offered only when there is a clip.
TEST(Speaking, EachStateOffersWhatWorksInIt) {
    using State = ScreenExerciseRecordingBase::State;
    using enum SpeakingControls::Use;
    struct {
        State state;
        bool failedOnce, hasClip, hidesCannotSpeak;
        SpeakingControls controls;
    } cases[] = {
        {State::Playing, false, false, false, {.record = Off, .listen = Off, .cannotSpeak = Off}},
        {State::Waiting, false, false, false, {.record = On, .listen = On, .cannotSpeak = On}},
        {State::Waiting, false, false, true, {.record = On, .listen = On}},
        {State::Waiting, true, true, false, {.record = On, .listen = On, .own = On, .skip = On}},
        {State::Recording, true, false, false, {.record = On}},
        {State::Evaluating, true, true, false, {}},
        {State::Result, true, true, true, {.record = Off, .listen = Off, .own = Off, .skip = Off}},
        {State::Ended, true, true, false, {.listen = On, .own = On, .goOn = On, .retry = On}},
        {State::Postponed, false, false, false, {.listen = On, .goOn = On}},
    };
    for (auto& [state, failedOnce, hasClip, hides, controls] : cases)
        EXPECT_EQ(ScreenExerciseSpeaking::ControlsFor(state, failedOnce, hasClip, hides), controls)
            << "state " << int(state);
}

TEST(Speaking, AShortPressIsExplained) {
    SpeakingStage stage;
    stage.Speak(0.1f);
    EXPECT_TRUE(stage.Sees("Mantén presionado para grabar"));
    // Even 0.6 seconds are too short to count as speaking, so nothing is uploaded and the hint
    // comes up again.
    stage.Speak(0.6f);
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("Mantén presionado para grabar"));
    EXPECT_THAT(stage.Recordings(), IsEmpty());
    stage.SpeakFor(heardCorrect);
    EXPECT_TRUE(stage.Sees("¡Correcto!"));
}

TEST(Speaking, AnUploadThatFailsCanBeTriedAgain) {
    SpeakingStage stage;
    // Takes the place of the backend's usual answer, so the upload is refused until a verdict is
    // queued.
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 400}; };
    stage.Speak();
    stage.Advance(3);
    ASSERT_TRUE(stage.Sees("Algo falló"));
    // The retry sends the clip that was kept, with no new recording: the first and the last upload
    // carry the same audio.
    stage.Judge(heardCorrect);
    stage.Tap("Reintentar");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("¡Correcto!"));
    auto sent = stage.Recordings();
    EXPECT_EQ(PartOf(sent.front(), "audioSample"), PartOf(sent.back(), "audioSample"));

    stage.Tap("Intentar de nuevo");
    stage.Advance(1.6f);
    stage.Speak();
    stage.Advance(3);
    // Closing the message instead of retrying must leave the exercise ready for a new recording.
    stage.Tap("Cerrar");
    stage.Advance(0.5f);
    stage.SpeakFor(heardUnclear);
    EXPECT_TRUE(stage.Sees("Perdona, no te entendimos."));
}

TEST(Speaking, AnAnswerWithoutAVerdictCountsAsATryAndIsAskedForAgain) {
    SpeakingStage stage;
    // An empty response has no verdict in it. It leads to the same retry as a failed upload, and
    // the retry needs no new recording.
    stage.SpeakFor({});
    stage.Judge(heardCorrect);
    stage.Tap("Reintentar");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("¡Correcto!"));
}

TEST(Speaking, WhoCantSpeakNowGoesOnAndHearsNothingMore) {
    SpeakingStage stage;
    stage.SpeakFor(heardUnclear); // a retry is on its way
    stage.Advance(4);
    stage.ShowRecipe();
    stage.Tap("Ahora no puedo hablar");
    // This tap must be ignored, or the learner would leave without having read what the first one
    // did; the results are still empty further down.
    stage.Tap("Continuar"); // a double tap: it stands in the same place
    // Counted after postponing: neither the model nor a replay left over from the first item may
    // sound in the 8 seconds that follow.
    size_t played = stage.device.audio.played.size();
    stage.Advance(8);
    EXPECT_EQ(stage.device.audio.played.size(), played);
    EXPECT_FALSE(stage.CanTouch("IconButtonDragableLargeSpeak"));
    EXPECT_TRUE(stage.results.empty());
    // The choice outlasts this item: the preferences now say to skip speaking, judged by the clock
    // of the device.
    EXPECT_TRUE(stage.Get<UserPreferences>().ShouldSkipSpeaking(stage.device.clock.Utc()));
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
}

TEST(Speaking, WhoHasSaidItNeedsNoMicrophoneAnyMore) {
    SpeakingStage stage;
    // The verdict takes 3 seconds, which leaves time to unplug the microphone while it is on its
    // way.
    stage.Judge(heardCorrect, 3);
    stage.Speak();
    stage.device.microphone.devices.clear();
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Sees("No hay micrófono"); }, 2));
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Sees("¡Correcto!"); }, 4));
    stage.Tap("Saltar");
    // A microphone comes and goes again, with time to notice both. Since the sentence has been
    // said, its loss must not be reported any more.
    stage.device.microphone.devices = {"Another"};
    stage.Advance(2);
    stage.device.microphone.devices.clear();
    stage.Advance(2);
    EXPECT_FALSE(stage.Sees("No hay micrófono"));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
}

// Before runs ahead of the press and meanwhile while the finger is down; either may be empty. Asks
// tells whether the learner is told that there is no microphone, which happens when it is taken or
// lost but not when the app is put away.
TEST(Speaking, WithoutAWorkingMicrophoneThereIsNoTry) {
    struct {
        const char* about;
        std::function<void(SpeakingStage&)> before, meanwhile;
        bool asks;
    } cases[] = {
        {"taken by a call", [](auto& stage) { stage.device.microphone.taken = true; }, nullptr, true},
        {"lost", nullptr, [](auto& stage) { stage.device.microphone.devices.clear(); }, true},
        {"put away", nullptr, [](auto& stage) { stage.stage.SetFocus(false); }, false},
        {"put away as the finger is lifted", nullptr,
         [](auto& stage) {
             // Both happen before the next frame, so the screen meets the lifted finger and the
             // lost focus together.
             stage.stage.input.Up(1, {});
             stage.stage.SetFocus(false);
         },
         false},
    };
    for (auto& [about, before, meanwhile, asks] : cases) {
        SpeakingStage stage;
        auto* button = stage.Root().GetInChildren<RecordingButton>().at(0);
        if (before) before(stage);
        stage.stage.input.Down(1, button->node.rect.CanvasCentre());
        stage.Advance(1.5f);
        if (meanwhile) meanwhile(stage);
        stage.Advance(0.1f);
        EXPECT_FALSE(stage.device.microphone.Recording()) << about;
        // In the last case the finger is up already, and lifting it again must change nothing.
        stage.stage.input.Up(1, {});
        stage.Advance(1.5f);
        EXPECT_EQ(stage.Sees("No hay micrófono"), asks) << about;

        // Undoes whatever the case has done, so that the rest is the same for them all: one
        // cancelled recording, no upload, and a next try that works.
        stage.device.microphone.taken = false;
        stage.device.microphone.devices = {"Built-in"};
        stage.stage.SetFocus(true);
        stage.TapAt({0, 390}); // beside a popup
        stage.Advance(1.5f);
        EXPECT_FALSE(stage.Sees("No hay micrófono")) << about;
        EXPECT_TRUE(stage.Recordings().empty()) << about;
        EXPECT_THAT(stage.Lines(), ElementsAre("Start", "Mic cancelled")) << about;
        stage.SpeakFor(heardCorrect);
        EXPECT_TRUE(stage.Sees("¡Correcto!")) << about;
    }
}

TEST(Speaking, ASkipWhileTheLearnerSpeaksEndsTheRecording) {
    SpeakingStage stage;
    auto* button = stage.Root().GetInChildren<RecordingButton>().at(0);
    stage.stage.input.Down(1, button->node.rect.CanvasCentre());
    stage.Advance(1);
    EXPECT_TRUE(stage.device.microphone.Recording());
    // The microphone must stop within this call: it is checked without letting a frame pass.
    stage.Screen().SkipCorrect();
    EXPECT_FALSE(stage.device.microphone.Recording());
}

TEST(Speaking, TheNextItemKnowsNothingOfTheOneBefore) {
    SpeakingStage stage;
    stage.SpeakFor(heardUnclear);
    stage.Screen().SkipIncorrect(); // with a retry on its way
    stage.ShowRecipe();
    // The clip and the failure of the first item are forgotten: its recording can't be played, and
    // the offer not to speak is back.
    EXPECT_FALSE(stage.CanTouch("OwnRecording"));
    EXPECT_TRUE(stage.Sees("Ahora no puedo hablar"));
    stage.SpeakFor(heardUnclear);
    EXPECT_TRUE(stage.CanTouch("CannotSpeak") || stage.Sees("Saltar este ejercicio"));
    // The own recording can be touched again only when the screen waits for the next try.
    stage.Advance(4);
    EXPECT_TRUE(stage.CanTouch("OwnRecording"));
    stage.Tap("OwnRecording");
    stage.Advance(2);
    EXPECT_THAT(stage.Lines(), Contains("Listened own"));
}

// Two questions follow each other: explanation is the button tapped in the app's own popup, and
// system is what the platform then answers. "Ahora no" postpones speaking without a second
// question.
TEST(Speaking, TheFirstPressAsksForTheMicrophone) {
    struct {
        const char* explanation;
        PermissionAnswer system;
        const char* then;
    } cases[] = {{"Continuar", PermissionAnswer::Granted, "Mantén presionado para grabar"},
                 {"Continuar", PermissionAnswer::Denied, "Ahora no puedo hablar"},
                 {"Ahora no", PermissionAnswer::Denied, "Micrófono apagado por 60 minutos."}};
    for (auto& [explanation, system, then] : cases) {
        SpeakingStage stage;
        stage.device.permissions.SetGranted(Permission::Microphone, false);
        stage.device.permissions.answers[Permission::Microphone] = system;
        // Without this the app would remember having asked and would not explain itself again.
        stage.device.store.values.erase("micPermission"); // nobody was asked yet
        stage.Speak(0.5f);
        stage.Advance(0.3f);
        stage.Tap(explanation);
        stage.Advance(0.6f);
        EXPECT_TRUE(stage.Sees(then)) << stage.Describe();
        // Compared as a string_view, since comparing the pointers would compare addresses and not
        // text.
        bool postponed = std::string_view(explanation) == "Ahora no";
        EXPECT_EQ(stage.CanTouch("IconButtonDragableLargeSpeak"), !postponed);
        if (postponed) continue;

        stage.Judge(heardCorrect);
        stage.Speak();
        stage.Advance(0.5f);
        // Once refused, the permission can't be asked for here again, so the next press points to
        // the settings.
        EXPECT_TRUE(stage.Sees(system == PermissionAnswer::Granted ? "¡Correcto!" : "Ir a la configuración"));
    }
}

TEST(Speaking, MicrophonesAreLookedForOnceTheyMayBeUsed) {
    SpeakingStage stage;
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    stage.device.permissions.answers[Permission::Microphone] = PermissionAnswer::Granted;
    stage.device.store.values.erase("micPermission");
    // The list is empty before the permission is given and does not change afterwards, so the lack
    // has to be noticed when the permission arrives.
    stage.device.microphone.devices.clear();
    stage.Speak(0.5f);
    stage.Advance(0.3f);
    stage.Tap("Continuar");
    stage.Advance(0.6f);
    EXPECT_TRUE(stage.Sees("No hay micrófono")) << stage.Describe();
}
