/*
 * Starts desktop devices over a temporary folder, and SDL sound and microphone with no driver to
 * open. The data folder and the sound driver are chosen through environment variables. These have
 * to be set before the object under test is made, and are cleared again at the end of the test.
 */
#include "engine/device/DesktopDevice.h"
#include "engine/audio/AudioOutput.h"
#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"

#include <SDL.h>
#include <cstdlib>
#include <gmock/gmock.h>

using namespace Engine;

TEST(DesktopDevice, RemembersItsStoreAndKnowsWhereItRuns) {
    TestFiles home;
    home.Write("assets/a.txt", "first");
    home.Write("more/a.txt", "hidden");
    home.Write("more/b.txt", "second");
    ::setenv("XDG_DATA_HOME", home.Path("").c_str(), 1);
    Scheduler scheduler;
    auto start = [&] {
        // Folders are searched in the order given: `a.txt` comes from `assets` though `more` has
        // one too, and `b.txt` is found in the second.
        return std::make_unique<DesktopDevice>(
            scheduler, "tavro-test",
            std::vector<std::filesystem::path>{home.Path("assets"), home.Path("more")});
    };
    auto device = start();
    device->ports.store.Set("visits", 1);
    EXPECT_EQ(device->ports.assets.Read("a.txt"), "first");
    EXPECT_EQ(device->ports.assets.Read("b.txt"), "second");
    EXPECT_EQ(device->ports.assets.Read("c.txt"), std::nullopt);
    EXPECT_NE(device->random.Bits(), device->random.Bits());
    EXPECT_FALSE(device->platform.System().empty());
    EXPECT_THAT(device->platform.Language(), testing::MatchesRegex("[a-z]+(-.*)?"));
    EXPECT_TRUE(device->permissions.Granted(Permission::Microphone));

    device.reset();
    // The first device is gone before the second starts, so the count can only come from what it
    // left on disk.
    device = start();
    EXPECT_EQ(device->ports.store.Int("visits"), 1);
    EXPECT_TRUE(std::filesystem::equivalent(device->files.Path(""), home.Path("tavro-test")));
    ::unsetenv("XDG_DATA_HOME");
}

TEST(DesktopDevice, LeavesAFolderThatWasThereAsItIs) {
    namespace fs = std::filesystem;
    TestFiles home;
    fs::path folder = home.Path("shared");
    fs::create_directory(folder);
    fs::permissions(folder, fs::perms::all); // only its owner could change that
    Scheduler scheduler;
    // The temporary is destroyed at the end of this statement, so the check below covers both
    // start and shutdown.
    DesktopDevice(scheduler, "tavro-test", {}, folder);
    EXPECT_EQ(fs::status(folder).permissions(), fs::perms::all);
}

TEST(DesktopDevice, WithoutASoundCardSoundsStillTakeTheirTime) {
    ::setenv("SDL_AUDIODRIVER", "no such driver", 1);
    // SDL picks its driver when audio starts, so audio left running by an earlier test would
    // ignore the variable.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    TestClock clock;
    TestConsole console;
    Scheduler scheduler;
    SdlAudioMixer mixer(clock, scheduler, console);
    AudioOutput output(mixer);
    output.Play(MakeClip(std::vector<float>(44100)));
    output.Play();
    clock.Advance(0.5);
    // No card pulls samples here, so the position has to follow the test clock.
    EXPECT_FLOAT_EQ(output.Seconds(), 0.5);
    EXPECT_EQ(console.Lines().size(), 1u) << "one warning, however many sounds";

    SdlMicrophone microphone(console);
    EXPECT_TRUE(microphone.Devices().empty());
    EXPECT_FALSE(microphone.Start("Gone"));
    EXPECT_FALSE(microphone.Recording());
    ::unsetenv("SDL_AUDIODRIVER");
}
