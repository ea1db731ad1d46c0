#include "engine/audio/SdlAudio.h"
#include "engine/device/DesktopDevice.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/Recorder.h"
#include "media/recording/SavWav.h"
#include "media/testing/MediaStage.h"
#include "model/content/Shared.h"
#include "model/service/ClientConfig.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <cmath>
#include <cstring>
#include <fstream>

namespace Tavro::UI {
namespace {

std::vector<float> Floats(const std::string& bytes) {
    std::vector<float> values(bytes.size() / sizeof(float));
    std::memcpy(values.data(), bytes.data(), values.size() * sizeof(float));
    return values;
}

size_t FirstHeard(const std::vector<float>& samples) {
    return size_t(std::ranges::find_if(samples, [](float value) { return std::abs(value) > 1e-5f; }) -
                  samples.begin());
}

/// Real network, decoder and sound device; the device writes to a file and listens to one.
class RealRoad : public testing::Test {
protected:
    RealRoad() {
        ::setenv("SDL_AUDIODRIVER", "disk", 1);
        ::setenv("SDL_DISKAUDIOFILE", stage.device.files.Path("heard.raw").c_str(), 1);
        ::setenv("SDL_DISKAUDIOFILEIN", stage.device.files.Path("said.raw").c_str(), 1);
        ::setenv("SDL_DISKAUDIODELAY", "1", 1);
        stage.device.files.Write("said.raw", "");
    }
    ~RealRoad() override { ::unsetenv("SDL_AUDIODRIVER"); }

    static bool Wait(const std::function<bool()>& until) {
        for (int i = 0; i < 10000 && !until(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return until();
    }

    SystemClock clock;
    MediaStage stage;
};

TEST_F(RealRoad, ALessonSoundComesFromAServerAndIsHeard) {
    std::string sounds = TAVRO_SOURCE_DIR "/sandbox/data/sounds";
    std::string name = "/hi-do-you-like-soup-emma-5d7c4124.mp3";
    httplib::Server server;
    server.set_mount_point("/", sounds);
    int port = server.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { server.listen_after_bind(); });
    ASSERT_TRUE(Wait([&] { return server.is_running(); }));

    stage.session->configuration->cdnBaseUrl = "http://127.0.0.1:" + std::to_string(port);
    {
        CurlClient network(stage.scheduler, clock);
        stage.device.http.network = &network;
        stage.container.Bind<AudioMixer>().To(
            std::make_shared<SdlAudioMixer>(clock, stage.scheduler, stage.device.console));
        auto& audio = stage.Get<SessionItemAudioController>();
        audio.PlayAudio(Make(Model::Audio{.url = name}));
        EXPECT_TRUE(stage.AdvanceUntil([&] { return audio.IsPlaying(); }));
        EXPECT_TRUE(Wait([&] { return !audio.ActiveAudioSource().Playing(); }));
        audio.StopAudio();
    }
    server.stop();
    serving.join();

    ClipRef clip = LoadClip(sounds + name);
    std::vector<float> heard = Floats(stage.device.files.Read("heard.raw").value());
    size_t step = size_t(2 * AudioMixer::rate / clip->rate); // left and right; the device may be faster
    size_t from = FirstHeard(clip->samples), at = (FirstHeard(heard) + step - 1) / step * step;
    ASSERT_GE(heard.size(), at + (clip->samples.size() - from - 1) * step);
    float difference = 0;
    for (size_t i = 1; from + i + 1 < clip->samples.size(); ++i)
        difference = std::max(difference, std::abs(clip->samples[from + i] - heard[at + i * step]));
    EXPECT_LT(difference, 0.01f);
}

TEST_F(RealRoad, ARecordingLeavesAsAFile) {
    std::vector<float> said(44100 * 20);
    for (size_t i = 0; i < said.size(); ++i)
        said[i] = 0.25f * std::sin(float(i % 100) * 0.0628318f);
    stage.device.files.Write("said.raw",
                             {reinterpret_cast<const char*>(said.data()), said.size() * sizeof(float)});

    auto microphone = std::make_shared<SdlMicrophone>(stage.device.console);
    stage.container.Bind<Microphone>().To(microphone);
    stage.device.permissions.SetGranted(Permission::Microphone);
    stage.Get<MicrophoneRequest>().RequestMicrophone(nullptr, nullptr);
    auto& recorder = stage.Get<Recorder>();
    stage.Advance();
    recorder.StartRecording();
    EXPECT_TRUE(Wait([&] { return microphone->Position() > 44100; }));
    stage.Advance(1);
    recorder.StopRecording();
    ASSERT_TRUE(recorder.GetAudioClip());

    auto file = stage.Get<SavWav>().Save("recording", SavWav::Encode(*recorder.GetAudioClip(), 1));
    ClipRef saved = LoadClip(file);
    ASSERT_NEAR(saved->Seconds(), 1, 0.001);
    double power = 0;
    for (size_t i = 100; i < saved->samples.size(); ++i) {
        ASSERT_NEAR(saved->samples[i], saved->samples[i - 100], 0.001f);
        power += saved->samples[i] * saved->samples[i];
    }
    EXPECT_NEAR(std::sqrt(power / 44000), 0.25 / std::sqrt(2), 0.002);
}

} // namespace
} // namespace Tavro::UI
