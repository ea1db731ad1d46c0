/*
 * Covers sound from file to loudspeaker: decoding clips and refusing bad ones, playing and mixing
 * them, the spectrum, and recording into a ring. Most tests use a clock moved by hand or pull the
 * mixed samples themselves, so positions and values can be compared exactly. The last test sends
 * sound through SDL's disk driver in real time. Samples are interleaved floats, and positions in a
 * clip count the samples of every channel.
 */
#include "engine/audio/AudioOutput.h"
#include "engine/audio/SdlAudio.h"
#include "engine/audio/Spectrum.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"

#include <cmath>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <gmock/gmock.h>
#include <numbers>
#include <sndfile.h>

using namespace Engine;

namespace {

// The loudness is the peak. At 441 hertz and the usual rate a wave takes 100 samples, so sample 25
// is the first at the peak.
std::vector<float> Sine(double hertz, size_t count, float loud = 1, int rate = 44100) {
    std::vector<float> samples(count);
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = loud * float(std::sin(2 * std::numbers::pi * hertz * double(i) / rate));
    return samples;
}

// Leaves the encoded file at the path as well as returning its bytes, so a test can compare
// loading with decoding. Samples are interleaved, and their number should be a multiple of the
// channels.
std::string Encode(const std::filesystem::path& path, int format, const std::vector<float>& samples,
                   int channels = 1, int rate = 44100) {
    SF_INFO info{0, rate, channels, format, 0, 0};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(sf_strerror(nullptr));
    // In pieces: the Vorbis encoder puts each on the stack.
    size_t piece = size_t(channels) * 4096;
    for (size_t at = 0; at < samples.size(); at += piece)
        sf_write_float(file, samples.data() + at, sf_count_t(std::min(piece, samples.size() - at)));
    sf_close(file);
    std::ifstream written(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(written), {}};
}

// Counts negative peaks too, and gives 0 for no samples.
float Loudest(std::span<const float> samples) {
    float most = 0;
    for (float sample : samples)
        most = std::max(most, std::abs(sample));
    return most;
}

} // namespace

TEST(AudioClip, DecodesWhatLessonsAndTheAppUse) {
    TestFiles files;
    files.Write("sound", "");
    auto sine = Sine(441, 22050, 0.5f);
    for (int format : {SF_FORMAT_WAV | SF_FORMAT_PCM_16, SF_FORMAT_OGG | SF_FORMAT_VORBIS,
                       SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III}) {
        std::string bytes = Encode(files.Path("sound"), format, sine);
        auto clip = DecodeClip(bytes, "sine");
        EXPECT_EQ(clip->rate, 44100);
        EXPECT_EQ(clip->channels, 1);
        // 22050 samples last half a second. The tolerance is there because lossy formats may add
        // some padding and change the peak a little.
        EXPECT_NEAR(clip->Seconds(), 0.5, 0.06) << std::hex << format;
        EXPECT_NEAR(Loudest(clip->samples), 0.5, 0.06) << std::hex << format;
        EXPECT_EQ(LoadClip(files.Path("sound"))->samples, clip->samples);
        // Cut off in the middle: what is there, or an error, but no more.
        try {
            EXPECT_LE(DecodeClip(std::string_view(bytes).substr(0, bytes.size() / 2))->Seconds(), 0.5);
        } catch (const std::runtime_error&) {
        }
    }
}

TEST(AudioClip, RefusesWhatIsNoSoundOrTooMuch) {
    TestFiles files;
    files.Write("sound", "");
    // One frame of 8 channels beyond the limit. Silence packs very small in Vorbis, so it is the
    // decoded length that has to be noticed.
    std::string silence = Encode(files.Path("sound"), SF_FORMAT_OGG | SF_FORMAT_VORBIS,
                                 std::vector<float>(maxClipSamples + 8), 8); // 48 seconds
    // Just 100 frames of 9 channels, so the number of channels is the thing to object to, not the
    // length.
    std::string crowd =
        Encode(files.Path("sound"), SF_FORMAT_WAV | SF_FORMAT_PCM_16, std::vector<float>(900), 9);
    // A valid header with no samples behind it.
    std::string none = Encode(files.Path("sound"), SF_FORMAT_WAV | SF_FORMAT_PCM_16, {});
    std::string page = "<!DOCTYPE html><html><body>Please sign in</body></html>" + std::string(5000, ' ');
    for (auto& bytes : {std::string(), std::string("RIFF"), page, std::string(maxClipFileBytes + 1, '\0'),
                        silence, crowd, none})
        EXPECT_THROW(DecodeClip(bytes), std::runtime_error) << bytes.substr(0, 20);
    EXPECT_THROW(LoadClip(files.Path("missing")), std::runtime_error);
}

TEST(AudioOutput, PlaysAgainstTheClockWithoutADevice) {
    TestClock clock;
    TestMixer mixer(clock);
    AudioOutput output(mixer), other(mixer);
    // 88200 samples in two channels are 44100 frames, one second. The other clip has one channel
    // and lasts half a second.
    auto stereo = MakeClip(std::vector<float>(88200), 44100, 2);
    output.Play(stereo);
    other.Play(MakeClip(std::vector<float>(22050)));
    // Thirty frames of a sixtieth make half a second, which is the middle of the first clip and
    // the very end of the second.
    for (int i = 0; i < 30; ++i)
        clock.Advance(1 / 60.0);
    EXPECT_EQ(output.Sample(), 44100) << "every channel counts";
    EXPECT_FLOAT_EQ(output.Seconds(), 0.5);
    EXPECT_TRUE(output.Playing());
    EXPECT_FALSE(other.Playing()) << "ends with the frame that reaches its end";

    output.Pause();
    clock.Advance(5);
    EXPECT_FLOAT_EQ(output.Seconds(), 0.5);
    output.Play();
    clock.Advance(0.25);
    EXPECT_FLOAT_EQ(output.Seconds(), 0.75);
    // Far beyond the end, and held inside the clip. The next position, 22050, is 11025 frames or a
    // quarter of a second.
    output.SetSample(99 * 88200);
    EXPECT_LT(output.Seconds(), 1);
    output.SetSample(22050);
    EXPECT_FLOAT_EQ(output.Seconds(), 0.25);
    // From 0.25 this passes the end at 1 second, so the output stops and goes back to the start.
    clock.Advance(0.8);
    EXPECT_FALSE(output.Playing());
    EXPECT_EQ(output.Sample(), 0);

    output.Play();
    clock.Advance(0.1);
    output.SetClip(nullptr);
    output.Play();
    EXPECT_FALSE(output.Playing());
    EXPECT_EQ(output.Seconds(), 0);
    // Two new clips, one resume and one replay. The Play without a clip isn't counted.
    EXPECT_EQ(mixer.played.size(), 4u);
}

TEST(AudioOutput, ShowsWhatIsHeard) {
    TestClock clock;
    TestMixer mixer(clock);
    AudioOutput output(mixer);
    std::array<float, 1024> bins;
    // Exactly on bin 20, after half a second of silence.
    std::vector<float> samples(22050);
    // A bin is 44100 / 2048 hertz wide, about 21.5, so this tone has about 430.7 hertz. In the
    // middle of a bin it hardly spills into others, which allows the strict limits for bins 18 and
    // 500.
    auto tone = Sine(20 * 44100.0 / 2048, 22050, 0.5f);
    samples.insert(samples.end(), tone.begin(), tone.end());
    output.Play(MakeClip(samples));
    output.Spectrum(bins);
    EXPECT_EQ(Loudest(bins), 0);
    // A tenth of a second into the tone. The 2048 samples looked at last about 46 ms, so no
    // silence is among them.
    clock.Advance(0.6);
    output.Spectrum(bins);
    EXPECT_NEAR(bins[20], 0.5, 0.01);
    EXPECT_LT(bins[18], 0.01);
    EXPECT_LT(bins[500], 0.01);
    output.Pause();
    output.Spectrum(bins);
    EXPECT_EQ(Loudest(bins), 0);
}

TEST(AudioMicrophone, FillsItsRingAtTheClocksPace) {
    TestClock clock;
    ClockMicrophone microphone(clock);
    // One second more than the ring holds. Each sample's value is its own index, so a read tells
    // exactly which sample lies in a slot.
    microphone.sound.resize(size_t(Microphone::rate) * 31);
    for (size_t i = 0; i < microphone.sound.size(); ++i)
        microphone.sound[i] = float(i);
    EXPECT_TRUE(microphone.Start("Built-in"));
    clock.Advance(1);
    EXPECT_EQ(microphone.Position(), 44100);
    std::array<float, 2> samples;
    microphone.Read(44099, samples);
    // The first is the newest sample. The slot after it hasn't been written yet and is still 0.
    EXPECT_THAT(samples, testing::ElementsAre(44099, 0));

    clock.Advance(30);
    EXPECT_EQ(microphone.Position(), 44100) << "once round";
    microphone.Read(44099, samples);
    // The second lap has overwritten slot 44099 but not yet 44100, which still has its sample from
    // the first lap.
    EXPECT_THAT(samples, testing::ElementsAre(float(Microphone::ringLength + 44099), 44100));
    // Starts at the last slot and goes on at slot 0, so a read may cross the end of the ring.
    microphone.Read(Microphone::ringLength - 1, samples);
    EXPECT_THAT(samples,
                testing::ElementsAre(float(Microphone::ringLength - 1), float(Microphone::ringLength)));
    microphone.Stop();
    clock.Advance(3);
    EXPECT_EQ(microphone.Position(), 44100);
    EXPECT_FALSE(microphone.Start("Unplugged"));
}

/// As with a device.
struct HeardMixer : AudioMixer {
    // Playback now moves on by the frames that are mixed, not by the clock, which the tests with
    // this mixer leave alone.
    explicit HeardMixer(const Clock& clock) : AudioMixer(clock) { SetDrive(Drive::Mix); }
    using AudioMixer::Mix;
};

TEST(AudioOutput, SeveralSoundTogetherEachAtItsVolume) {
    TestClock clock;
    HeardMixer mixer(clock);
    AudioOutput first(mixer), second(mixer), third(mixer);
    first.Play(MakeClip({0.25f, 0.25f, 0.25f, 0.25f}));
    second.Play(MakeClip({0.5f, -0.5f}, 22050)); // half the device's rate
    second.SetVolume(0.5f);
    third.Play(MakeClip({0, 1}, 44100, 2)); // right only
    std::array<float, 10> stereo;
    mixer.Mix(stereo);
    // Pairs of left and right. In the first frame the right side adds up to 1.5 and is limited to
    // 1. The second sound, halved by its volume, gives 0.25, 0, -0.25 and -0.125: the steps
    // between its samples are interpolated, and the last one runs out towards silence.
    EXPECT_THAT(stereo, testing::ElementsAre(0.5f, 1, 0.25f, 0.25f, 0, 0, 0.125f, 0.125f, 0, 0));
    EXPECT_FALSE(first.Playing() || second.Playing() || third.Playing());
}

TEST(AudioOutput, WhatIsCutOffFadesInsteadOfKnocking) {
    TestClock clock;
    auto loud = MakeClip(std::vector<float>(44100, 0.8f));
    // They take the optional itself, so that the last one can destroy the output while its sound
    // is still heard. The mixer has to finish the fade without it.
    std::function<void(std::optional<AudioOutput>&)> ends[] = {
        [](auto& output) { output->Pause(); },
        [](auto& output) { output->Stop(); },
        [](auto& output) { output->SetClip(nullptr); },
        [](auto& output) { output->Play(MakeClip(std::vector<float>(44100))); },
        [](auto& output) { output.reset(); },
    };
    for (auto& end : ends) {
        HeardMixer mixer(clock);
        std::optional<AudioOutput> output(mixer);
        output->Play(loud);
        std::array<float, 2 * 1024> heard;
        mixer.Mix(heard);
        end(output);
        // The fade has to carry on from one call to the next: these are 50 frames, and it may last
        // longer.
        mixer.Mix(std::span(heard).first(100)); // not all of it at once
        mixer.Mix(std::span(heard).subspan(100));
        // The level at which the sound was cut off, so the first sample after the cut is checked
        // for a jump as well.
        float before = 0.8f;
        for (float sample : heard) {
            EXPECT_LE(std::abs(sample - before), 0.01f);
            before = sample;
        }
        // Index 441 lies in frame 220, just under 5 ms after the cut. The clip that replaces the
        // loud one is silent, so 0 is right for it too.
        EXPECT_EQ(heard[2 * 44100 / 200], 0) << "after 5 ms";
    }
}

/// Through the sound library into a file and out of one.
TEST(AudioDevice, SoundsAndRecordingsTakeTheRealRoad) {
    TestFiles files;
    auto tone = Sine(441, 44100, 0.25f);
    // Plain floats without a header, which is what the disk driver reads as its recording. The
    // variables below have to be set before the mixer opens a device.
    files.Write("in.raw", {reinterpret_cast<const char*>(tone.data()), tone.size() * sizeof(float)});
    ::setenv("SDL_AUDIODRIVER", "disk", 1);
    ::setenv("SDL_DISKAUDIOFILE", files.Path("out.raw").c_str(), 1);
    ::setenv("SDL_DISKAUDIOFILEIN", files.Path("in.raw").c_str(), 1);
    ::setenv("SDL_DISKAUDIODELAY", "1", 1);

    SystemClock clock;
    TestConsole console;
    Scheduler scheduler;
    // Real time passes here, so it polls and gives up after a minute. The result is the
    // condition's last answer.
    auto wait = [&](auto until) {
        double end = clock.Steady() + 60; // only a broken device comes near it
        while (!until() && clock.Steady() < end)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return until();
    };
    {
        // Lives in its own block, so the device is closed before the written file is read.
        SdlAudioMixer mixer(clock, scheduler, console);
        AudioOutput output(mixer);
        output.Play(MakeClip(tone));
        EXPECT_TRUE(wait([&] { return !output.Playing(); }));

        // Left idle, the device is closed, and the next sound opens it again.
        std::filesystem::rename(files.Path("out.raw"), files.Path("heard.raw"));
        // Lets a minute pass for the scheduler without waiting for it. The first output was moved
        // away, so a new out.raw proves that the device was opened again.
        for (double time : {20, 40, 60})
            scheduler.Run(time);
        output.Play();
        EXPECT_TRUE(wait([&] { return !output.Playing(); }));
        EXPECT_TRUE(files.Exists("out.raw"));
    }
    std::string bytes = files.Read("heard.raw").value();
    std::vector<float> heard(bytes.size() / sizeof(float));
    std::memcpy(heard.data(), bytes.data(), heard.size() * sizeof(float));
    // One second in two channels. There may be more, as the device also writes silence around the
    // sound.
    ASSERT_GE(heard.size(), 88200u);
    EXPECT_EQ(Loudest(heard), Loudest(tone));

    SdlMicrophone microphone(console);
    EXPECT_TRUE(microphone.Start(""));
    EXPECT_TRUE(wait([&] { return microphone.Position() >= 2048; }));
    microphone.Stop();
    std::vector<float> recorded(2048);
    microphone.Read(0, recorded);
    // Equal to the last bit, so nothing on the way may scale or resample the recording.
    EXPECT_EQ(recorded, std::vector<float>(tone.begin(), tone.begin() + 2048));
    EXPECT_TRUE(console.Lines().empty());
    ::unsetenv("SDL_AUDIODRIVER");
}
