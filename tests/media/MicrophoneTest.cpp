#include "engine/audio/Microphone.h"
#include "media/recording/CutFromRing.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/Recorder.h"
#include "media/recording/SavWav.h"
#include "media/recording/WavBytes.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

constexpr int rate = Microphone::rate;
constexpr int ring = Microphone::ringLength;

TEST(CutFromRing, TakesWhatWasHeardLast) {
    struct {
        int writePosition;
        float seconds;
        RingSpan span;
    } cases[] = {
        {200000, 2.5f, {89750, 110250}}, //
        {10000, 1, {1288900, 44100}},    // round the end
        {44100, 1, {0, 44100}},          //
        {5, 40, {5, ring}},              // everything, the oldest first
        {0, 30, {0, ring}},              //
    };
    for (auto& test : cases)
        EXPECT_EQ(CutFromRing(test.writePosition, test.seconds, ring, rate), test.span)
            << test.writePosition << " " << test.seconds;
}

class MicrophoneTest : public testing::Test {
protected:
    MicrophoneTest() {
        stage.device.microphone.devices = {"Built-in", "Headset"};
        stage.device.permissions.SetGranted(Permission::Microphone);
        stage.Get<MicrophoneRequest>().RequestMicrophone(nullptr, nullptr);
    }

    static uint32_t NumberAt(const std::string& bytes, size_t at) {
        uint32_t number = 0;
        for (size_t i = 0; i < 4; ++i)
            number |= uint32_t(uint8_t(bytes.at(at + i))) << 8 * i;
        return number;
    }

    MediaStage stage;
    Recorder& recorder = stage.Get<Recorder>();
};

TEST_F(MicrophoneTest, GivesWhatWasHeardBetweenStartAndStop) {
    for (int i = 0; i < 5 * rate; ++i)
        stage.device.microphone.sound.push_back(float(i) / float(5 * rate));
    recorder.StartConstantRecording();
    stage.Advance(1);
    recorder.StartRecording();
    EXPECT_EQ(recorder.MicrophoneName(), "Built-in");
    stage.Advance(2.5f);
    EXPECT_NEAR(recorder.GetRecordingDuration(), 2.5f, 1e-3);
    recorder.StopRecording();

    auto clip = recorder.GetAudioClip();
    EXPECT_NEAR(clip->Frames(), 110250, 2);
    EXPECT_NEAR(clip->samples.front(), 1 / 5.f, 1e-4);
    EXPECT_NEAR(clip->samples.back(), 3.5f / 5, 1e-4);
    EXPECT_FALSE(stage.device.microphone.Recording());

    recorder.StartRecording();
    recorder.StopRecording();
    EXPECT_EQ(recorder.GetAudioClip(), clip) << "no time has passed, so there is no other clip";
}

TEST_F(MicrophoneTest, TellsEachChangeOfDevicesOnceAndForgetsTheChoice) {
    int changes = 0;
    recorder.SetDeviceChangedCallBack([&] { ++changes; });
    stage.Advance(3);
    EXPECT_EQ(changes, 0) << "no choice yet isn't a lost device";

    recorder.SetMicrophoneName("Headset");
    recorder.StartConstantRecording();
    recorder.StopConstantRecording();
    stage.device.microphone.devices = {"Built-in", "Camera"};
    stage.Advance(3);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(recorder.MicrophoneName(), "");
    EXPECT_FALSE(recorder.MicrophoneSelect());

    stage.device.microphone.devices = {"Built-in"};
    stage.Advance(3);
    EXPECT_EQ(changes, 2);
    EXPECT_TRUE(recorder.MicrophoneSelect());

    recorder.SetDeviceChangedCallBack(nullptr);
    stage.device.microphone.devices = {};
    stage.Advance(3);
    EXPECT_EQ(changes, 2);
}

TEST_F(MicrophoneTest, SavesWhatWasAskedForAndNoMore) {
    SavWav& savWav = stage.Get<SavWav>();
    auto second = MakeClip(std::vector<float>(rate, 0.5f));
    auto path = savWav.Save("recording", SavWav::Encode(*second, 1));
    EXPECT_EQ(path, stage.device.files.Path("recording.wav"));
    std::string bytes = stage.device.files.Read("recording.wav").value();
    EXPECT_EQ(bytes.size(), 88244u);
    EXPECT_EQ(NumberAt(bytes, 4), 88236u);
    EXPECT_EQ(NumberAt(bytes, 40), 88200u);

    struct {
        float seconds;
        size_t frames;
    } cases[] = {{0.5f, 22050}, {0.29f, 12789}, {2, size_t(rate)}, {-1, 0}};
    for (auto& test : cases) {
        bytes = SavWav::Encode(*second, test.seconds);
        EXPECT_EQ(bytes.size(), 44 + 2 * test.frames) << test.seconds;
        EXPECT_EQ(NumberAt(bytes, 40), 2 * test.frames) << test.seconds;
    }

    auto loud = WavBytes(std::vector<float>{-7, 7}, 1, rate);
    EXPECT_THAT(std::span(loud).last(4), testing::ElementsAre(std::byte(0x01), std::byte(0x80), //
                                                              std::byte(0xFF), std::byte(0x7F)));
    stage.device.files.full = true;
    EXPECT_THROW(savWav.Save("Take.WAV", bytes), std::runtime_error);
}

TEST(MicrophoneRequest, FollowsTheSystemOnceTheLearnerWasAsked) {
    using Access = MicrophoneRequest::MicrophoneAccess;
    MediaStage stage;
    auto& request = stage.Get<MicrophoneRequest>();
    EXPECT_EQ(request.GetMicrophoneAccess(), Access::Undefined);

    int refused = 0, granted = 0;
    auto ask = [&] { request.RequestMicrophone([&] { ++granted; }, [&] { ++refused; }); };
    stage.device.permissions.answers[Permission::Microphone] = PermissionAnswer::DeniedForGood;
    ask();
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(request.GetMicrophoneAccess(), Access::NoAccess);

    stage.device.permissions.SetGranted(Permission::Microphone);
    EXPECT_EQ(request.GetMicrophoneAccess(), Access::AccessGiven);
    ask();
    EXPECT_EQ(granted, 1);
    EXPECT_EQ(stage.device.permissions.asked.size(), 1u) << "the system isn't asked for what it gave";
}

} // namespace
} // namespace Tavro::UI
