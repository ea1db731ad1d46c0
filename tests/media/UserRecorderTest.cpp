/*
 * Puts the recorder through its paces without a button in between: the tests call its start and
 * finish methods where a finger would press and let go. Its callbacks each note a name, time
 * passes through stage.Advance, and the order of the names shows which way a recording went.
 * Besides length, limit and permission, the tests take away focus, the owner or the microphone in
 * the middle of things. A desktop variant adds the choice between several microphones.
 */
#include "media/recording/UserRecorder.h"
#include "RecordingStage.h"
#include "engine/audio/Microphone.h"
#include "ui/View.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class UserRecorderTest : public RecordingStage {
protected:
    explicit UserRecorderTest(PlatformKind platform = PlatformKind::Android) : RecordingStage(platform) {
        // Safe to use view and recorder here, as members are initialised before the constructor's
        // body runs.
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
    // Owns a share of the recorder for as long as the reference below is used, and so comes first.
    std::shared_ptr<UserRecorder> shared = stage.container.Get<UserRecorder>();
    UserRecorder& recorder = *shared;
};

TEST_F(UserRecorderTest, KeepsOnlyWhatIsLongEnough) {
    // Up to 0.3 s the recorder does not listen, and a hold that short ends without even an
    // attempt. At 0.8 s it has listened but keeps nothing, and from 1.0 s there is a clip, 0.15 s
    // shorter than the hold.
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
        recorder.StartRecordingDelayed();
        stage.Advance(test.held);
        EXPECT_EQ(Listening(), test.held > 0.3f);
        recorder.FinishAndCheckRecording();
        // Gives the finish time to settle before the words and the clip are compared.
        stage.Advance(0.5f);
        EXPECT_EQ(Heard(), test.heard) << test.held;
        EXPECT_NEAR(recorder.AudioClip() ? recorder.AudioClip()->Seconds() : 0, test.seconds, 0.04);
        EXPECT_FALSE(Listening());
        EXPECT_FALSE(recorder.IsRecording());
    }
}

TEST_F(UserRecorderTest, CountsTheLastSecondsDownToTheLimit) {
    std::vector<std::pair<int, int>> counted; // seconds left, at which second
    recorder.SetSecondsRemainingCallback(
        3, [&](int left) { counted.emplace_back(left, std::lround(recorder.AudicClipLenght())); });
    recorder.StartRecording();
    stage.Advance(31);
    // The count and the length so far meet the limit together: 3 + 27, 2 + 28, 1 + 29, 0 + 30.
    EXPECT_THAT(counted, ElementsAre(std::pair(3, 27), std::pair(2, 28), std::pair(1, 29), std::pair(0, 30)));
    EXPECT_TRUE(recorder.WasLastRecordingTooLong());
    EXPECT_FALSE(Listening());
    // Reaching the limit ends the listening, not the session. FinishAndCheckRecording is still
    // needed to get done and the clip.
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
    // Only the clock moves here, so the next frame finds 31 s where the last one saw 28.5. Second
    // 29 is skipped, and the limit must be noticed all the same.
    stage.device.clock.Advance(2.5);
    stage.Advance(1);
    EXPECT_THAT(counted, ElementsAre(3, 2, 0));
    EXPECT_TRUE(recorder.WasLastRecordingTooLong());
}

TEST_F(UserRecorderTest, EndsWithItsOwnerWithoutAWord) {
    // The first hold ends during the wait before listening, the second in the middle of a
    // recording.
    for (float held : {0.2f, 2.f}) {
        recorder.StartRecordingDelayed();
        stage.Advance(held);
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
    view.node.Destroy();
    stage.Advance();
    EXPECT_FALSE(Listening());
}

TEST_F(UserRecorderTest, WhatTheMicrophoneLosesIsCancelled) {
    recorder.StartRecording();
    stage.Advance(1);
    // Losing focus in the middle of a recording ends it as a cancel, without the notice that there
    // is no microphone.
    stage.stage.SetFocus(false);
    stage.Advance(1);
    EXPECT_THAT(Heard(), ElementsAre("attempt", "start", "cancel"));
    EXPECT_FALSE(stage.Sees("No hay micrófono"));
    stage.stage.SetFocus(true);
    stage.Advance();

    // Now the microphone cannot be opened. The attempt still reports start before its cancel, and
    // this time a dialog stays up that offers to skip.
    stage.device.microphone.taken = true;
    recorder.StartRecording();
    stage.Advance(0.5f);
    EXPECT_THAT(Heard(), ElementsAre("attempt", "start", "cancel"));
    stage.Tap("Saltar");
    EXPECT_THAT(Heard(), ElementsAre("skip"));
}

TEST_F(UserRecorderTest, NobodyIsHeardWhileTheAppIsAway) {
    recorder.StartRecordingDelayed();
    stage.Advance(0.2f);
    // Focus goes while the delayed start is still waiting. The wait must not switch the microphone
    // on later, and finishing then yields no clip.
    stage.stage.SetFocus(false);
    stage.Advance(2);
    EXPECT_FALSE(Listening());
    recorder.FinishAndCheckRecording();
    stage.Advance(0.5f);
    EXPECT_EQ(recorder.AudioClip(), nullptr);
}

TEST_F(UserRecorderTest, LeadsWhoRefusedToTheSettings) {
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Permite usar el micrófono"));
    stage.Tap("Ir a la configuración");
    EXPECT_EQ(stage.device.browser.settingsOpened, 1);
    // The notice outlasts the trip to the settings and goes when it is declined.
    stage.Tap("Ahora no");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Permite usar el micrófono"));

    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Permite usar el micrófono")) << "each attempt asks again";
}

TEST_F(UserRecorderTest, ExplainsBeforeTheSystemAsks) {
    // Without this the refusal would lead to the settings, as in the test above.
    stage.device.store.Clear();
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    stage.device.permissions.answers[Permission::Microphone] = PermissionAnswer::Granted;

    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance();
    stage.Tap("Cancel");
    EXPECT_THAT(Heard(), ElementsAre("attempt", "skip"));
    EXPECT_FALSE(stage.Sees("Cancel"));

    EXPECT_FALSE(recorder.StartRecording());
    stage.Advance();
    stage.Tap("Continue");
    EXPECT_THAT(Heard(), ElementsAre("attempt")) << "the learner presses again";
    EXPECT_FALSE(stage.Sees("Continue"));
    // After the grant a fresh call succeeds. The one before it had already returned false and is
    // not taken up again.
    EXPECT_TRUE(recorder.StartRecording());
}

class DesktopRecorderTest : public UserRecorderTest {
protected:
    DesktopRecorderTest() : UserRecorderTest(PlatformKind::Desktop) {}
    // The half second lets either the callback or a dialog come before the test looks.
    void Attempt() {
        recorder.AttemptConstantRecording(Hear("go on"));
        stage.Advance(0.5f);
    }
};

TEST_F(DesktopRecorderTest, AsksWhichMicrophoneToUse) {
    Attempt();
    EXPECT_THAT(Heard(), ElementsAre("go on")) << "there is only one";

    // With two devices the callback waits for a choice. The name holds markup on purpose and must
    // be shown and stored unchanged.
    stage.device.microphone.devices = {"Built-in", "<b>Head</b>set"};
    Attempt();
    EXPECT_THAT(Heard(), IsEmpty());
    stage.Advance(0.5f); // the change of devices asked anew
    stage.Tap("<b>Head</b>set");
    EXPECT_THAT(Heard(), ElementsAre("go on"));
    EXPECT_EQ(stage.Get<Recorder>().MicrophoneName(), "<b>Head</b>set");

    // The choice made above still holds, so there is no second question, and the missing
    // permission does not stop the attempt either.
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    Attempt();
    EXPECT_THAT(Heard(), ElementsAre("go on")) << "the first recording asks for the permission";
}

TEST_F(DesktopRecorderTest, OffersTheOthersWhenOneCantBeOpened) {
    stage.device.microphone.devices = {"Built-in", "Headset"};
    // The new device brings up the choice without any attempt.
    stage.Advance(2);
    stage.Tap("Headset");
    stage.device.microphone.taken = true;
    recorder.StartRecording();
    stage.Advance(0.5f);
    // Freed before the other device is chosen, so that the next recording can open it. The failed
    // one has brought the choice up again.
    stage.device.microphone.taken = false;
    stage.Tap("Built-in");
    // Drops the words of the failed recording, leaving those of the next one to be checked.
    Heard();
    recorder.StartRecording();
    stage.Advance(0.5f);
    EXPECT_TRUE(Listening());
    EXPECT_EQ(stage.Get<Recorder>().MicrophoneName(), "Built-in");
    EXPECT_THAT(Heard(), ElementsAre("attempt", "start"));
}

TEST_F(DesktopRecorderTest, HearsWhenTheLastMicrophoneGoesAndComes) {
    stage.device.microphone.devices = {};
    stage.Advance(2);
    stage.Tap("Volver al inicio");
    stage.Advance(0.5f);
    EXPECT_THAT(Heard(), ElementsAre("dashboard"));
    EXPECT_FALSE(stage.Sees("No hay micrófono"));

    // With no device the attempt is held, not dropped: the headset's arrival completes it and
    // closes the notice.
    Attempt();
    EXPECT_TRUE(stage.Sees("No hay micrófono"));
    stage.device.microphone.devices = {"Headset"};
    stage.Advance(2);
    EXPECT_THAT(Heard(), ElementsAre("go on"));
    EXPECT_FALSE(stage.Sees("No hay micrófono"));
}

} // namespace
} // namespace Tavro::UI
