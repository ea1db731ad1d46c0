/*
 * Tests the recited conversation from the first line to the result, with a simulated microphone,
 * prepared verdicts and a record of the sounds played. Most tests use the same short talk, in
 * which the verdict on the learner's first line decides how it goes on. RecitedStage shows the
 * talk on construction, and Recite carries out one turn. What is checked are event lines,
 * progress, uploaded recordings and the lengths of the clips heard.
 */
#include "Talks.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/dialogue/ConversationBubble.h"
#include "exercises/speaking/ScreenExerciseRecitedConversation.h"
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

// The heard words differ from the line, and the screen shows them in red.
const VokonResponse otherWords{.errorClass = ErrorClass::MisRecognized, .asrResultString = "Yes, I'm angry."};

const std::vector<Said> dinner = {{"Are you hungry?", 0, nullptr, "¿Tienes hambre?"},
                                  {"+Yes, I'm hungry.", 4, nullptr, "Sí, tengo hambre."},
                                  {"Let's wait.", 0, "Sorry?", "Esperemos."},
                                  {"+I'm hungry!", 0, nullptr, "¡Tengo hambre!"},
                                  {"Let's cook.", 0, nullptr, "Cocinemos."}};

struct RecitedStage : ExerciseStage {
    inline static const ExerciseMode mode = RecitedConversationMode();
    explicit RecitedStage(const std::vector<Said>& lines = dinner, bool firstTime = false)
        : ExerciseStage(mode) {
        // The hints are marked and the callback is set before Show, so the screen finds both in
        // place from its first frame.
        for (auto& hint : TableOf(TutorialType()))
            if (!firstTime) device.store.Set(TutorialTracker::Key(TutorialType(hint.number)), true);
        data.changeSkipInteractability = [this](bool works) { canSkip = works; };
        Show(RecitedTalk(lines));
    }
    // The verdict has to be ready before the recording ends, and a turn has to be open before
    // either. The last 0.3 seconds let the verdict reach the screen.
    void Recite(const VokonResponse& verdict, float seconds = 1.5f) {
        AwaitTurn(*this);
        Judge(verdict);
        Speak(seconds);
        Advance(0.3f);
    }
    void AwaitEnd() {
        // A failed ASSERT leaves only this function, so the calling test goes on with its own
        // checks.
        ASSERT_TRUE(AdvanceUntil([this] { return Sees("Continuar"); }, 30)) << Describe();
    }
    std::vector<std::string> Events() { return EventLines(Screen().Results()); }
    /// How long the sounds are that play after a touch: those of the course take a second.
    std::vector<int> HeardAfter(std::string_view touched, float seconds) {
        // Sounds from before the touch are forgotten, so the list holds only what followed it.
        device.audio.played.clear();
        Tap(touched);
        Advance(seconds);
        std::vector<int> lengths;
        // Rounding makes the clips easy to tell apart: a recording of 2.2 seconds counts as 2 and
        // one of 4.2 as 4, against 1 for the course's own sounds.
        for (auto& clip : device.audio.played)
            lengths.push_back(int(std::lround(clip->Seconds())));
        return lengths;
    }
    bool canSkip = true;
};

} // namespace

TEST(Recited, ARightLineLeadsOn) {
    RecitedStage stage;
    stage.Recite(heardCorrect);
    stage.AwaitEnd();
    EXPECT_FALSE(stage.Sees("Let's wait."));
    EXPECT_TRUE(stage.Sees("Let's cook.") && stage.Sees("Cocinemos."));
    stage.Tap("Continuar");
    // There is a single microphone event, because the right answer skipped the learner's second
    // line.
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start", "Mic Correct #1", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.50"));
}

TEST(Recited, AFailedLineChangesWhatThePartnerSays) {
    RecitedStage stage;
    stage.Recite(otherWords);
    EXPECT_EQ(TextIn(UI::Colours::red, stage), "Yes, I'm angry.");
    EXPECT_TRUE(stage.canSkip);
    stage.Recite(heardUnclear);
    EXPECT_TRUE(stage.Sees("Yes, I'm hungry.") && stage.Sees("Sorry?") && stage.Sees("?"));
    EXPECT_FALSE(stage.canSkip) << "it was the last line to say";
    stage.AwaitEnd();
    EXPECT_THAT(stage.Events(),
                ElementsAre("Start", "Mic Misrecognized: Yes, I'm angry. #1", "Mic NotRecognized #3"));
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.50", "Correct 1.00"));
    // Neither line was understood, yet the item counts as correct: saying the lines is enough.
    EXPECT_EQ(stage.Screen().Results()->resultCode, SessionItemResultCode::Correct);

    std::vector<std::string> sent;
    // Finds the metadata among the parts of each upload by name. The test relies on every
    // recording carrying that part, since the result is dereferenced without a check.
    for (auto& recording : stage.Recordings())
        sent.push_back(*std::ranges::find(recording.parts, "vokonMetaData", &HttpPart::name)->bytes);
    EXPECT_THAT(sent, ElementsAre(testing::AllOf(HasSubstr(R"("speakingItemIndex": 1)"),
                                                 HasSubstr(R"("target": "Yes, I'm hungry.")")),
                                  testing::AllOf(HasSubstr(R"("speakingItemIndex": 3)"),
                                                 HasSubstr(R"("target": "I'm hungry!")"))));
}

TEST(Recited, EachLineKeepsItsOwnRecording) {
    RecitedStage stage;
    stage.Recite(heardUnclear, 2.2f);
    stage.Recite(heardCorrect, 4.2f);
    stage.AwaitEnd();
    stage.Advance(1);
    // The first line was unclear, so the talk took the longer way. The replay runs through all
    // five lines, with the learner's recordings of 2 and 4 seconds in place of the course's
    // sounds.
    EXPECT_THAT(stage.HeardAfter("Replay", 12), ElementsAre(1, 2, 1, 4, 1));
    EXPECT_THAT(stage.HeardAfter("Yes, I'm hungry.", 4), ElementsAre(2));
    stage.Tap("Replay");
    stage.Advance(0.5f);
    // The line is tapped half a second into a replay. If the replay went on, more clips than this
    // one recording would follow within the 8 seconds.
    EXPECT_THAT(stage.HeardAfter("I'm hungry!", 8), ElementsAre(4)) << "the replay is over";
    stage.Tap("Replay");
    // One event for each tap on "Replay". It is logged at the start, since the second replay was
    // cut short and the third has only just begun.
    EXPECT_THAT(stage.Events(), Contains("Listened All #4").Times(3));
}

TEST(Recited, TheLineFoldsIntoItsBubbleWithoutAJump) {
    for (auto& verdict : {heardCorrect, otherWords, heardUnclear}) {
        RecitedStage stage(
            {{"Hi!", 0, nullptr, ""}, {"+Good idea! I can cut the onions, and you could cry."}});
        stage.Recite(verdict);
        auto place = [&]() -> std::optional<Rect> {
            for (auto& thing : stage.Things())
                if (thing.text.starts_with("Good idea!")) return thing.box;
            return {};
        };
        auto before = place();
        for (int frame = 0; frame < 150; ++frame) {
            stage.Advance();
            auto now = place();
            // Compares only frames in which the line is visible both before and after. From one
            // frame to the next it may move up or down by at most 9 and not sideways at all.
            if (before && now) {
                EXPECT_EQ(now->x, before->x);
                EXPECT_LE(std::abs(now->Top() - before->Top()), 9);
            }
            before = now;
        }
        // The sum is -101.5, measured from the middle of the canvas.
        EXPECT_EQ(before->x, 187.5f - 20 - 285 + 16) << "at the learner's side";
    }
}

TEST(Recited, TheModelCanBeHeardBeforeTheRecordingAndNothingDuringIt) {
    RecitedStage stage;
    AwaitTurn(stage);
    for (auto* what : {"ListenInLine", "ListenButton", "Yes, I'm hungry.", "Are you hungry?"}) {
        EXPECT_THAT(stage.HeardAfter(what, 1.5f), ElementsAre(1)) << what;
    }
    // The partner's line is number 0, yet touching it is logged as #1 as well: the event names the
    // turn it happened in, not the line that was heard.
    EXPECT_THAT(stage.Events(),
                ElementsAre("Start", "Listened #1", "Listened #1", "Listened #1", "Listened #1"));

    // The finger is never lifted, so the recording is still running during the check. Things in
    // the upper half, where the lines stand, must not be touchable then.
    stage.stage.input.Down(5, RecordButton(stage).node.rect.CanvasCentre());
    stage.Advance(1);
    for (auto& thing : stage.Things())
        EXPECT_FALSE(thing.touchable && thing.box.Top() > 0) << thing.Name();
}

TEST(Recited, WhoCantSpeakNowHearsNothingMoreOfTheTalk) {
    RecitedStage stage;
    AwaitTurn(stage);
    // Eight seconds would be enough for the partner's next line, so silence shows that the talk
    // has stopped. The model of the current line can still be heard afterwards.
    EXPECT_THAT(stage.HeardAfter("Ahora no puedo hablar", 8), IsEmpty());
    EXPECT_FALSE(stage.canSkip);
    EXPECT_FALSE(stage.Sees("IconButtonDragableLargeSpeak"));
    EXPECT_THAT(stage.HeardAfter("ListenInLine", 2), ElementsAre(1));
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start", "Listened #1", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
}

TEST(Recited, AMicrophoneThatIsGoneEndsTheTalkAtAnyMoment) {
    // The moments are spread over the opening, so the loss hits the screen in different stages.
    // Each gets a stage of its own, since losing the microphone ends the talk.
    for (float moment : {0.1f, 0.4f, 0.9f, 1.5f, 2.f, 2.4f}) {
        SCOPED_TRACE(moment);
        RecitedStage stage;
        stage.Advance(moment);
        stage.device.microphone.devices.clear();
        ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Sees("No hay micrófono"); }, 3));
        stage.Advance(0.4f);
        // Confirming the notice must not let the talk run on unheard, and the item has to deliver
        // exactly one result.
        EXPECT_THAT(stage.HeardAfter("Saltar", 8), IsEmpty());
        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.size(), 1);
    }
}

TEST(Recited, HintsComeOnceAndTheRecordingCanBeHeard) {
    RecitedStage stage(dinner, true);
    AwaitTurn(stage);
    stage.Advance(0.5f);
    // Each hint waits for its occasion: the first turn, the first time listening, the first
    // recording. The last part records again to show that a hint already seen stays away.
    EXPECT_TRUE(stage.Sees("Lee esta línea en voz alta y grábala."));
    stage.Tap("ListenButton");
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("También puedes tocar las líneas para escucharlas."));
    stage.Recite(heardUnclear, 3.2f);
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Toca para escuchar tu grabación."));
    EXPECT_THAT(stage.HeardAfter("?", 1), ElementsAre(3));
    stage.Recite(heardUnclear);
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("Toca para escuchar tu grabación."));
}

TEST(Recited, EachStateOffersWhatWorksInIt) {
    using State = ScreenExerciseRecordingBase::State;
    using enum SpeakingControls::Use;
    // Controls not named in a row keep their default, which is different from Off: Off shows a
    // control that doesn't respond. The two flags take listening and "cannot speak" away
    // altogether, so those are left out instead of being switched off.
    struct {
        State state;
        bool hidesListening, hidesCannotSpeak;
        SpeakingControls controls;
    } cases[] = {
        {State::Playing, false, false, {.record = Off, .listen = Off, .cannotSpeak = Off}},
        {State::Waiting, false, false, {.record = On, .listen = On, .cannotSpeak = On}},
        {State::Waiting, false, true, {.record = On, .listen = On}},
        {State::Waiting, true, true, {.record = On}},
        {State::Recording, false, false, {.record = On}},
        {State::Evaluating, false, false, {}},
        {State::Result, false, false, {.record = Off, .listen = On, .cannotSpeak = Off}},
        {State::Result, true, true, {.record = Off}},
        {State::Ended, false, false, {.goOn = On}},
        {State::Postponed, false, false, {.goOn = On}},
    };
    for (auto& [state, hidesListening, hidesCannotSpeak, controls] : cases)
        EXPECT_EQ(ScreenExerciseRecitedConversation::ControlsFor(state, hidesListening, hidesCannotSpeak),
                  controls)
            << "state " << int(state);
}

TEST(Recited, TheLevelTestReadsWithoutListening) {
    RecitedStage stage;
    // The constructor has already shown the talk without this setting, so it is shown again to
    // take effect.
    stage.data.useSltV4Variant = true;
    stage.Show(RecitedTalk(dinner));
    AwaitTurn(stage);
    EXPECT_FALSE(stage.Sees("ListenButton") || stage.Sees("Ahora no puedo hablar"));
    // Tap throws when it finds nothing to touch, which here means that the line can't be tapped to
    // hear it.
    EXPECT_THROW(stage.Tap("Yes, I'm hungry."), std::exception);
    stage.Screen().SkipIncorrect();
    EXPECT_THAT(EventLines(stage.results.at(0)), ElementsAre("Start", "Skipped"));
}

TEST(Recited, RefusesWhatCantBeShown) {
    // Returns what faultIn reports, where null means that the talk can be shown.
    auto fault = [](BranchingTalk::Steps steps) {
        SessionItemAlternatives item{.recitedConversation =
                                         Make(SessionItemRecitedConversation{.steps = std::move(steps)})};
        return RecitedStage::mode.faultIn(GetCurrentSessionItem(item));
    };
    EXPECT_FALSE(fault(Talk(dinner)));
    EXPECT_TRUE(fault({}));
    // The refused talks have no steps, a learner's line without words, a second wording that is
    // empty instead of null, and a step without content.
    EXPECT_TRUE(fault(Talk({{"Hi."}, {"+"}})));
    EXPECT_TRUE(fault(Talk({{"+Hi."}, {"Hello.", 0, ""}})));
    EXPECT_TRUE(fault({Make(SessionItemRecitedConversationStep{})}));
}

TEST(Recited, ALineThatWaitsForQuietEndsWithTheTalk) {
    RecitedStage stage;
    stage.Recite(heardCorrect, 4.2f);
    stage.Tap("ListenInLine");
    stage.Advance(2); // the partner's line is next
    stage.Screen().SkipIncorrect();
    // Cleared after the skip, so only sounds that start later count. The tapped line was still
    // waiting for its turn to play and must be dropped when the screen leaves.
    stage.device.audio.played.clear();
    stage.Screen().OnAnimatingOut();
    stage.Advance(5);
    EXPECT_THAT(stage.device.audio.played, IsEmpty());
}
