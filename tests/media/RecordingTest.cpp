/*
 * Drives voice recording on a simulated device, from the recorder alone, through the draggable
 * buttons, to the button and widget that join the two. The fixtures derive from one base, which
 * grants the microphone and turns touches into input followed by an advance of the stage.
 * Callbacks are wired to Hear, which adds a name to one shared list. Tests let time pass with
 * stage.Advance and compare the names in order through Heard, which also empties the list, so a
 * check covers what came since the last one.
 */
#include "engine/audio/Microphone.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/recording/AnimatedTrashcan.h"
#include "media/recording/IconButtonDragable.h"
#include "media/recording/IconButtonDragableRedMicrophone.h"
#include "media/recording/MicrophonePermissions.h"
#include "media/recording/RecordingButton.h"
#include "media/recording/RecordingWidget.h"
#include "media/recording/UserRecorder.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class RecordingStage : public testing::Test {
protected:
    explicit RecordingStage(PlatformKind platform = PlatformKind::Android) : stage(platform) {
        // A single device, the case in which a desktop recorder goes on without asking which one
        // to use.
        stage.device.microphone.devices = {"Built-in"};
        Allow();
    }

    void Allow() {
        stage.device.permissions.SetGranted(Permission::Microphone);
        // One request is made up front, without callbacks. Tests that afterwards just withdraw the
        // permission meet the notice about the settings, while the one that also clears the store
        // meets the explanation first.
        stage.Get<MicrophoneRequest>().RequestMicrophone(nullptr, nullptr);
    }

    std::function<void()> Hear(const char* name) {
        return [=, this] { heard.emplace_back(name); };
    }
    // Called for its effect alone, this throws away what was heard so far.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    // Fingers, from the middle of the screen.
    void Down(int finger = 1, Vec2 place = {}) {
        stage.stage.input.Down(finger, place);
        stage.Advance();
    }
    void Move(float x, int finger = 1) {
        stage.stage.input.Move(finger, {x, 0});
        stage.Advance();
    }
    // The release carries its own position, so a test that slid has to repeat it: Move(-60), then
    // Up(1, -60).
    void Up(int finger = 1, float x = 0) {
        stage.stage.input.Up(finger, {x, 0});
        stage.Advance();
    }
    bool Listening() const { return stage.device.microphone.Recording(); }

    // As a member of the base it is built before the members of the derived fixtures, which create
    // their views and fetch the recorder from it.
    MediaStage stage;
    std::vector<std::string> heard;
};

// ---- UserRecorder

class UserRecorderTest : public RecordingStage {
protected:
    explicit UserRecorderTest(PlatformKind platform = PlatformKind::Android) : RecordingStage(platform) {
        // The members below are initialised before this body runs, so view and recorder can be
        // used here.
        recorder.SetData({.owner = view,
                          .onAttemptRecording = Hear("attempt"),
                          .onRecordingStart = Hear("start"),
                          .onCancel = Hear("cancel"),
                          .onTooShort = Hear("too short"),
                          .onRecordingDone = Hear("done"),
                          .skip = Hear("skip"),
                          .returnToDashboardWhenNoMic = Hear("dashboard")});
    }

    View& view = Build(stage.Root()).Add<View>();
    // Holds the recorder for the reference below and has to stay declared before it, since members
    // are initialised in that order.
    std::shared_ptr<UserRecorder> shared = stage.container.Get<UserRecorder>();
    UserRecorder& recorder = *shared;
};

// One recorder goes through all four holds, so each must leave it ready for the next. The expected
// clip is 0.15 s shorter than the hold: 1.0 gives 0.85 and 3.0 gives 2.85. A hold of 0.8 s does
// start a recording, but it is thrown away as too short.
TEST_F(UserRecorderTest, KeepsOnlyWhatIsLongEnough) {
    struct {
        float held;
        std::vector<std::string> heard;
        float seconds;
    } cases[] = {
        {0.2f, {"too short"}, 0},
        {0.8f, {"attempt", "start", "too short"}, 0},
        {1.0f, {"attempt", "start", "done"}, 0.85f},
        {3.0f, {"attempt", "start", "done"}, 2.85f},
    };
    for (auto& test : cases) {
        // The delayed start waits before it listens: 0.2 s into the hold the microphone must still
        // be off, and no attempt has been reported.
        recorder.StartRecordingDelayed();
        stage.Advance(test.held);
        EXPECT_EQ(Listening(), test.held > 0.3f);
        recorder.FinishAndCheckRecording();
        stage.Advance(0.5f);
        EXPECT_EQ(Heard(), test.heard) << test.held;
        // A rejected take may leave no clip at all, which counts as zero seconds.
        EXPECT_NEAR(recorder.AudioClip() ? recorder.AudioClip()->Seconds() : 0, test.seconds, 0.04);
        EXPECT_FALSE(Listening());
        EXPECT_FALSE(recorder.IsRecording());
    }
}

TEST_F(UserRecorderTest, CountsTheLastSecondsDownToTheLimit) {
    std::vector<std::pair<int, int>> counted; // seconds left, at which second
    // Rounded to whole seconds, so that the check does not hang on the exact frame of the call.
    // Each pair adds up to the limit of 30: with 3 left, the clip is about 27 seconds long.
    recorder.SetSecondsRemainingCallback(
        3, [&](int left) { counted.emplace_back(left, std::lround(recorder.AudicClipLenght())); });
    recorder.StartRecording();
    stage.Advance(31);
    EXPECT_THAT(counted, ElementsAre(std::pair(3, 27), std::pair(2, 28), std::pair(1, 29), std::pair(0, 30)));
    // At the limit the microphone goes off, but the recorder stays in its recording state until
    // FinishAndCheckRecording, which then reports the full clip as done.
    EXPECT_TRUE(recorder.WasLastRecordingTooLong());
    EXPECT_FALSE(Listening());
    EXPECT_TRUE(recorder.IsRecording()) << "the button is still held";
    recorder.FinishAndCheckRecording();
    stage.Advance(0.2f);
    EXPECT_THAT(Heard(), ElementsAre("attempt", "start", "done"));
    EXPECT_EQ(recorder.AudioClip()->Frames(), Microphone::ringLength);
}

TEST_F(UserRecorderTest, ALongFrameDoesNotJumpOverTheLimit) {
    std::vector<int> counted;
    recorder.SetSecondsRemainingCallback(3, [&](int left) { counted.push_back(left); });
    recorder.StartRecording();
    stage.Advance(28.5f);
    // Moves the clock by itself, so the recorder meets 2.5 s in one step, from 28.5 to 31. The
    // call for 1 is passed over, but the one for 0 must still come.
    stage.device.clock.Advance(2.5);
    stage.Advance(1);
    EXPECT_THAT(counted, ElementsAre(3, 2, 0));
    EXPECT_TRUE(recorder.WasLastRecordingTooLong());
}

TEST_F(UserRecorderTest, EndsWithItsOwnerWithoutAWord) {
    // 0.2 s falls into the wait before listening, 2 s into a running recording. Hiding the owner
    // has to end both.
    for (float held : {0.2f, 2.f}) {
        recorder.StartRecordingDelayed();
        stage.Advance(held);
        // Drops the words from before the owner is hidden, so that the check below covers what the
        // hiding itself causes.
        Heard();
        view.node.SetActive(false);
        stage.Advance(1);
        EXPECT_FALSE(Listening());
        EXPECT_FALSE(recorder.IsRecording());
        EXPECT_THAT(Heard(), IsEmpty());
        view.node.SetActive(true);
    }
    recorder.StartRecording();
    EXPECT_TRUE(recorder.IsRecording()) << "the next one begins as ever";
    stage.Advance(1);
    // Destroying the owner has to switch the microphone off just as hiding it does.
    view.node.Destroy();
    stage.Advance();
    EXPECT_FALSE(Listening());
}

TEST_F(UserRecorderTest, LeadsWhoRefusedToTheSettings) {
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Permite usar el micrófono"));
    stage.Tap("Ir a los ajustes");
    EXPECT_EQ(stage.device.browser.settingsOpened, 1);
    // Opening the settings leaves the notice up, so it still has to be dismissed.
    stage.Tap("Ahora no");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Permite usar el micrófono"));

    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Permite usar el micrófono")) << "each attempt asks again";
}

TEST_F(UserRecorderTest, ExplainsBeforeTheSystemAsks) {
    // With the store cleared and the permission withdrawn, an explanation comes before the
    // system's question, whose answer is prepared here.
    stage.device.store.Clear();
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    stage.device.permissions.answers[Permission::Microphone] = PermissionAnswer::Granted;

    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance();
    stage.Tap("Cancel");
    // Declining the explanation counts as skip, not as cancel.
    EXPECT_THAT(Heard(), ElementsAre("attempt", "skip"));
    EXPECT_FALSE(stage.Sees("Cancel"));

    // The result is false although the answer will be yes, since the call returns before Continue
    // is tapped. The grant does not resume the attempt: no start is heard, and it takes another
    // call to record.
    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance();
    stage.Tap("Continue");
    EXPECT_THAT(Heard(), ElementsAre("attempt")) << "the learner presses again";
    EXPECT_FALSE(stage.Sees("Continue"));
    EXPECT_TRUE(recorder.StartRecording());
}

// The same recorder on a desktop, where a microphone can be chosen and its coming and going is
// noticed.
class DesktopRecorderTest : public UserRecorderTest {
protected:
    DesktopRecorderTest() : UserRecorderTest(PlatformKind::Desktop) {}
    void Attempt() {
        recorder.AttemptConstantRecording(Hear("go on"));
        stage.Advance(0.5f);
    }
};

TEST_F(DesktopRecorderTest, AsksWhichMicrophoneToUse) {
    Attempt();
    EXPECT_THAT(Heard(), ElementsAre("go on")) << "there is only one";

    // The second device makes the recorder hold back the callback until one is chosen. The markup
    // in the name must come through as plain text, both on the button and in MicrophoneName.
    stage.device.microphone.devices = {"Built-in", "<b>Head</b>set"};
    Attempt();
    EXPECT_THAT(Heard(), IsEmpty());
    stage.Tap("<b>Head</b>set");
    EXPECT_THAT(Heard(), ElementsAre("go on"));
    EXPECT_EQ(stage.Get<Recorder>().MicrophoneName(), "<b>Head</b>set");

    // Two devices are still there, but one has been chosen, so the attempt goes on without asking
    // again.
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    Attempt();
    EXPECT_THAT(Heard(), ElementsAre("go on")) << "the first recording asks for the permission";
}

TEST_F(DesktopRecorderTest, HearsWhenTheLastMicrophoneGoesAndComes) {
    stage.device.microphone.devices = {};
    // Nothing is attempted here: the loss of the last device brings up the notice by itself.
    stage.Advance(2);
    stage.Tap("Volver al inicio");
    stage.Advance(0.5f);
    EXPECT_THAT(Heard(), ElementsAre("dashboard"));
    EXPECT_FALSE(stage.Sees("No hay micrófono"));

    // This attempt stays pending behind the notice. Plugging in a headset carries it on without a
    // second call and takes the notice away.
    Attempt();
    EXPECT_TRUE(stage.Sees("No hay micrófono"));
    stage.device.microphone.devices = {"Headset"};
    stage.Advance(2);
    EXPECT_THAT(Heard(), ElementsAre("go on"));
    EXPECT_FALSE(stage.Sees("No hay micrófono"));
}

// ---- Buttons

TEST(RedMicrophoneLook, FollowsTheSlide) {
    // The circle shrinks from 80 to 60 early in the slide and to 14 at its end. At 0.0125 it has
    // lost 2.5, at 0.05 four times as much. Up to 0.725 the scale is the circle divided by 80, as
    // in 70 / 80 = 0.875. After that they part: at 0.875 the circle is halfway from 60 to 14, and
    // the scale halfway from 0.75 back to 1.
    struct {
        float slide, circle, scale, pulse, icon;
    } cases[] = {
        {0, 80, 1, 1, 1},                    //
        {0.0125f, 77.5f, 0.96875f, 0.5f, 1}, //
        {0.05f, 70, 0.875f, 0, 1},           //
        {0.4f, 60, 0.75f, 0, 1},             //
        {0.725f, 60, 0.75f, 0, 0.5f},        //
        {0.875f, 37, 0.875f, 0, 0},          //
        {1, 14, 1, 0, 0},                    //
    };
    for (auto& test : cases) {
        auto look = RedMicrophoneLook::At(test.slide);
        EXPECT_NEAR(look.circleSize, test.circle, 0.01) << test.slide;
        EXPECT_NEAR(look.effectsScale, test.scale, 0.001) << test.slide;
        EXPECT_NEAR(look.pulseAlpha, test.pulse, 0.001) << test.slide;
        // The cancel circle fades in by as much as the pulse fades out, so the two alphas add up
        // to 1.
        EXPECT_NEAR(look.cancelCircleAlpha, 1 - test.pulse, 0.001) << test.slide;
        EXPECT_NEAR(look.iconAlpha, test.icon, 0.001) << test.slide;
    }
}

class RedMicrophoneTest : public RecordingStage {
protected:
    RedMicrophoneTest() {
        button.SetData({.onButtonDown = Hear("down"),
                        .onButtonUp = Hear("up"),
                        .onCancel = Hear("cancel"),
                        .onAnimatedToCancelledState = Hear("arrived")});
        button.SetInteractable(true, true);
        stage.Advance(0.5f);
    }
    // 0 at rest and negative towards the left.
    float X() const { return button.node.rect.Position().x; }

    IconButtonDragableRedMicrophone& button = Build(stage.Root()).Add<IconButtonDragableRedMicrophone>();
};

TEST_F(RedMicrophoneTest, ReturnsWhenItIsLetGoEarly) {
    Down();
    Move(-60);
    // 60 units of a full slide of 150 make 0.4, which is still early enough for up instead of
    // cancel.
    EXPECT_NEAR(button.NormalizedTotalMovement(), 0.4f, 1e-5);
    Up(1, -60);
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
    stage.Advance(0.3f);
    // The button is back in place after 0.3 s, yet it takes no press until a little later, which
    // the next lines check from both sides.
    EXPECT_EQ(X(), 0);
    Down();
    Up();
    EXPECT_THAT(Heard(), IsEmpty()) << "not before it is back";
    stage.Advance(0.2f);
    Down();
    EXPECT_THAT(Heard(), ElementsAre("down"));
}

TEST_F(RedMicrophoneTest, CancelsWhenItIsLetGoLate) {
    Down();
    Move(-100);
    Up(1, -100);
    EXPECT_THAT(Heard(), ElementsAre("down", "cancel"));
    EXPECT_EQ(stage.device.haptics.failures, 1);
    stage.Advance(0.15f);
    // Once cancelled, the button travels on to the left, past where the finger left it. It reports
    // its arrival at the end of that way and is then back at 0.
    EXPECT_LT(X(), -130);
    stage.Advance(0.1f);
    EXPECT_THAT(Heard(), ElementsAre("arrived"));
    EXPECT_EQ(X(), 0);
}

TEST_F(RedMicrophoneTest, StaysWithTheFingerThatPressedIt) {
    Down(1);
    // While the first finger holds the button, the press, slide and release of the second must
    // change nothing.
    Down(2);
    Move(-90, 2);
    Up(2, -90);
    EXPECT_EQ(X(), 0);
    EXPECT_THAT(Heard(), ElementsAre("down"));
    Move(40, 1);
    EXPECT_EQ(X(), 0) << "it only goes to the left";
    Up(1, 40);
    EXPECT_THAT(Heard(), ElementsAre("up"));
}

TEST_F(RedMicrophoneTest, CanBeLetGoAfterItWasSwitchedOff) {
    Down();
    // Switching off does not cut a press short: its release is still reported. New presses go
    // unheard until the button is switched on again.
    button.SetInteractable(false, true);
    Up();
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
    stage.Advance(1);
    Down();
    Up();
    EXPECT_THAT(Heard(), IsEmpty());
    button.SetInteractable(true, true);
    Down();
    EXPECT_THAT(Heard(), ElementsAre("down"));
}

TEST_F(RedMicrophoneTest, SwitchedOffOnItsWayBackItLooksSoAtTheEnd) {
    auto colour = [&] { return button.node.Child(1).Get<Shape>()->Fill(); };
    Down();
    Up();
    button.SetInteractable(false, true);
    stage.Advance(0.35f);
    // The pale fill waits for the way back to finish: not yet at 0.35 s, but there at 0.85 s.
    EXPECT_NE(colour(), Colours::pale);
    stage.Advance(0.5f);
    EXPECT_EQ(colour(), Colours::pale);
}

TEST_F(RedMicrophoneTest, GoesAwayWithoutAWord) {
    Down();
    Move(-90);
    Heard();
    // Hiding the button drops the press, so the release that follows goes unheard. Shown again, it
    // must be back at 0 and ready for a new press.
    button.node.SetActive(false);
    Up(1, -90);
    button.node.SetActive(true);
    stage.Advance();
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(X(), 0);
    Down();
    EXPECT_THAT(Heard(), ElementsAre("down"));
}

TEST_F(RecordingStage, TheLargeMicrophoneCancelsUnderTheFinger) {
    auto& button = Build(stage.Root()).Add<IconButtonDragableLargeSpeak>();
    float alpha = -1;
    button.SetData({.onButtonDown = Hear("down"),
                    .onButtonUp = Hear("up"),
                    .onCancel = Hear("cancel"),
                    .onAlphaChange = [&](float value) { alpha = value; }});
    Node& knob = *button.node.FindChild("Knob");

    Down();
    // A slide to the right does not move the knob.
    Move(50);
    EXPECT_EQ(knob.rect.Position().x, 0);
    Move(-65);
    EXPECT_EQ(knob.rect.Position().x, -65);
    // Half the way to the cancelling distance: 65 of 130 leaves an alpha of 0.5.
    EXPECT_EQ(alpha, 0.5f);
    Down(2);
    Up(2);
    EXPECT_THAT(Heard(), ElementsAre("down"));
    // Just past 130 it cancels with the finger still down, so the later release must stay silent.
    Move(-131);
    EXPECT_THAT(Heard(), ElementsAre("cancel"));
    EXPECT_EQ(knob.rect.Position().x, 0);
    Up(1, -131);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(stage.device.haptics.failures, 1);

    Down();
    // Let go at 100, this button reports up, where the red one cancels: here distance counts while
    // sliding, not at the release.
    Move(-100);
    Up(1, -100);
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
}

// ---- Recording with them

class RecordingButtonTest : public RecordingStage {
protected:
    RecordingButtonTest() {
        button.SetData({.onDown = Hear("down"),
                        .onUp = Hear("up"),
                        .onCancel = Hear("cancel"),
                        .onTooShort = Hear("too short"),
                        .text = time});
    }
    Label& time = Build(stage.Root()).At(0, 100, 375, 30).Text(Type::h1);
    RecordingButton& button = Build(stage.Root()).Add<RecordingButton>();
};

TEST_F(RecordingButtonTest, TellsHowAPressEnded) {
    // A press of 0.2 s does not report down, since that waits until the press has lasted a while.
    // The order of cancel and too short depends on whether the finger slid before it let go.
    struct {
        float held;
        float slide;
        std::vector<std::string> heard;
    } cases[] = {
        {0.2f, 0, {"cancel", "too short"}}, //
        {0.2f, -140, {"too short", "cancel"}}, {0.8f, 0, {"down", "too short"}}, {1.2f, 0, {"down", "up"}},
        {1.2f, -140, {"down", "cancel"}},
    };
    for (auto& test : cases) {
        // The button is reused, and the fourth case leaves a clip behind while the fifth expects
        // none.
        button.Clear();
        Down();
        stage.Advance(test.held);
        EXPECT_EQ(Listening(), test.held > 0.3f);
        if (test.slide != 0) Move(test.slide);
        Up(1, test.slide);
        stage.Advance(0.3f);
        EXPECT_EQ(Heard(), test.heard) << test.held << " " << test.slide;
        EXPECT_EQ(button.AudioClip() != nullptr, test.heard.back() == "up");
        EXPECT_FALSE(Listening());
    }
}

TEST_F(RecordingButtonTest, ShowsTheTimeUpToTheLimit) {
    Down();
    stage.Advance(7.5f);
    EXPECT_EQ(time.Text(), "00:07");
    EXPECT_TRUE(stage.Sees("Desliza\npara cancelar"));
    // 32.5 s in all is past the limit, so time and clip both stop at 30 while the finger is still
    // down. The up waits for the release.
    stage.Advance(25);
    EXPECT_EQ(time.Text(), "00:30");
    EXPECT_FALSE(Listening());
    Up();
    stage.Advance(0.3f);
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
    EXPECT_FLOAT_EQ(button.AudioClip()->Seconds(), 30);
}

TEST_F(RecordingButtonTest, WithoutPermissionItOnlySaysThatItIsHeld) {
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    Down();
    stage.Advance(1);
    EXPECT_FALSE(Listening());
    Up();
    // The press is reported as usual, but with nothing recorded its release becomes a cancel.
    EXPECT_THAT(Heard(), ElementsAre("down", "cancel"));
}

TEST_F(RecordingButtonTest, EndsWithItsScreenWithoutAWord) {
    Down();
    stage.Advance(1);
    Heard();
    button.node.SetActive(false);
    stage.Advance(1);
    EXPECT_FALSE(Listening());
    EXPECT_THAT(Heard(), IsEmpty());
}

class RecordingWidgetTest : public RecordingStage {
protected:
    RecordingWidgetTest() {
        // The callbacks go on the recorder itself, as the widget is given nothing but the
        // recorder.
        recorder->SetData({.owner = view,
                           .onCancel = Hear("cancel"),
                           .onTooShort = Hear("too short"),
                           .onRecordingDone = Hear("done")});
        widget.SetData({recorder});
        stage.Advance(0.2f);
    }
    View& view = Build(stage.Root()).Inset({}).Add<View>();
    RecordingWidget& widget = Build(view.node).Add<RecordingWidget>();
    std::shared_ptr<UserRecorder> recorder = stage.container.Get<UserRecorder>();
};

TEST_F(RecordingWidgetTest, ThrowsAwayWhatIsSlidIntoTheCan) {
    Down();
    stage.Advance(1);
    EXPECT_TRUE(Listening());
    EXPECT_TRUE(stage.Sees("Desliza"));
    auto& can = *widget.node.GetInChildren<AnimatedTrashcan>().at(0);
    auto lid = [&] { return can.node.FindChild("Box")->rect.Rotation(); };
    Move(-45);
    // 45 of 150 is a slide of 0.3. The lid begins to open at 0.25, so it has done 0.05 of the
    // remaining 0.75, about 2.7 of its full 40.
    EXPECT_NEAR(lid() / 40, 0.05f / 0.75f, 1e-4);
    Move(-150);
    EXPECT_EQ(lid(), 40);
    Up(1, -150);
    EXPECT_THAT(Heard(), ElementsAre("cancel"));
    EXPECT_FALSE(Listening());
    stage.Advance(1);
    EXPECT_EQ(lid(), 0);
    EXPECT_FALSE(stage.Sees("Desliza"));
}

TEST_F(RecordingWidgetTest, LetsGoByItselfAtTheLimit) {
    Down();
    // Allows 0.3 s for the delayed start, then goes just past second 27, when 3 are left. Two
    // seconds more leave 1, and the next one crosses the limit.
    stage.Advance(0.3f + 27.35f);
    EXPECT_TRUE(stage.Sees("3"));
    stage.Advance(2);
    EXPECT_TRUE(stage.Sees("1"));
    stage.Advance(1);
    // No release was sent: the widget finished the recording by itself, and the late Up below adds
    // nothing.
    EXPECT_THAT(Heard(), ElementsAre("done"));
    EXPECT_TRUE(stage.Sees("Llegaste al límite de tiempo"));
    EXPECT_EQ(stage.device.haptics.failures, 1);
    EXPECT_TRUE(recorder->WasLastRecordingTooLong());

    Up();
    stage.Advance(1);
    Down();
    Up();
    EXPECT_THAT(Heard(), IsEmpty()) << "the notice covers the button";
    stage.Advance(4);
    EXPECT_FALSE(stage.Sees("Llegaste al límite de tiempo"));
    Down();
    Up();
    EXPECT_THAT(Heard(), ElementsAre("too short"));
}

TEST_F(RecordingWidgetTest, LetsGoWhenItMayNotRecord) {
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    Down();
    stage.Advance(0.5f);
    EXPECT_FALSE(Listening());
    // The finger is still down here. The refusal makes the widget let go, which ends as a press
    // that was too short.
    EXPECT_THAT(Heard(), ElementsAre("too short"));
    EXPECT_TRUE(stage.Sees("Permite usar el micrófono"));
}

TEST_F(RecordingWidgetTest, HiddenWhileItIsHeldItStopsListening) {
    Down();
    stage.Advance(1);
    // Hides the widget but not view, the recorder's owner, so it is the widget that has to end the
    // recording.
    widget.node.SetActive(false);
    stage.Advance(0.5f);
    EXPECT_FALSE(Listening());
    EXPECT_THAT(Heard(), IsEmpty());
}

} // namespace
} // namespace Tavro::UI
