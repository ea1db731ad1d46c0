#pragma once

#include "engine/audio/AudioMixer.h"
#include "engine/audio/ClockMicrophone.h"
#include "engine/device/Browser.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Clock.h"
#include "engine/device/Console.h"
#include "engine/device/Device.h"
#include "engine/device/Display.h"
#include "engine/device/FolderFiles.h"
#include "engine/device/Haptics.h"
#include "engine/device/KeepAwake.h"
#include "engine/device/Links.h"
#include "engine/device/Permissions.h"
#include "engine/device/Platform.h"
#include "engine/device/Random.h"
#include "engine/device/Store.h"
#include "engine/device/TimeDialog.h"
#include "engine/net/ScriptedHttp.h"

#include <deque>
#include <map>
#include <set>

namespace Engine {

/// Stands still until a test moves it on.
class TestClock : public Clock {
public:
    /// Moves steady and wall time; the next frame moves app time.
    void Advance(double seconds) {
        steady = steady + seconds;
        onAdvance(seconds);
    }
    /// Time goes by for others, too, whatever this clock shows.
    std::function<void(double seconds)> onAdvance = [](double) {};
    /// What time it is now.
    void SetUtc(WallTime now);
    void SetZone(std::string name, std::chrono::minutes eastOfUtc);

    using Clock::Local;
    WallTime Utc() const override;
    DateTime Local(WallTime at) const override { return DateTime::Of(at + offset); }
    WallTime FromLocal(const DateTime& local) const override { return local.AsUtc() - offset; }
    std::string ZoneName() const override { return zone; }

private:
    double Seconds() const override { return steady; }

    std::atomic<double> steady = 0;
    WallTime start = DateTime{2024, 5, 6, 15}.AsUtc();
    std::string zone = "America/Bogota";
    std::chrono::minutes offset{-300};
};

/// The same numbers in every run.
class TestRandom : public Random {
public:
    uint64_t state = 1;
    uint64_t Bits() override;
};

/// The app's real assets, and what a test puts over them.
class TestAssets : public FolderAssets {
public:
    using FolderAssets::FolderAssets;
    std::map<std::string, std::string, std::less<>> extra;
    std::optional<std::string> Read(std::string_view name) const override;
};

/// A real folder, empty at first and gone at the end.
class TestFiles : public FolderFiles {
public:
    TestFiles();
    ~TestFiles() override;

    /// Every write fails, as on a full disk.
    std::atomic<bool> full = false;
    void Write(std::string_view name, std::string_view bytes) override;
    /// Files are there, but can't be opened for now.
    std::atomic<bool> locked = false;
    std::optional<std::string> Read(std::string_view name) const override;
};

class TestStore : public Store {
public:
    std::map<std::string, Value, std::less<>> values;
    /// They are there, but can't be read for now.
    std::atomic<bool> locked = false;

    void Load() override;
    std::optional<Value> Get(std::string_view key) const override;
    void Set(std::string_view key, Value value) override;
    void Remove(std::string_view key) override;
    void Clear() override;
    void Flush() override {}

private:
    mutable std::mutex mutex;
};

class TestPlatform : public Platform {
public:
    PlatformKind kind = PlatformKind::Desktop;
    std::string manufacturer = "Tavro";
    std::string model = "Test";
    std::string system = "Test 1";
    std::string language = "es-CO";
    std::string proxy;

    PlatformKind Kind() const override { return kind; }
    std::string Manufacturer() const override { return manufacturer; }
    std::string Model() const override { return model; }
    std::string System() const override { return system; }
    std::string Language() const override { return language; }
    std::string Proxy() const override { return proxy; }
};

class TestClipboard : public Clipboard {
public:
    std::string text;

    std::string Text() const override { return text; }
    void Copy(const std::string& copied) override { text = copied; }
};

/// A permission that a test says nothing about is refused.
class TestPermissions : public Permissions {
public:
    std::map<Permission, PermissionAnswer> answers;
    std::vector<Permission> asked;
    /// Keeps the learner thinking: requests wait for `Answer`.
    bool thinking = false;

    bool Granted(Permission permission) const override { return granted.contains(permission); }
    void Request(Permission permission, std::function<void(PermissionAnswer)> answered) override;
    void Answer();
    /// What the learner did in the system's settings.
    void SetGranted(Permission permission, bool value = true);

private:
    std::set<Permission> granted;
    std::deque<std::function<void()>> waiting;
};

class TestBrowser : public Browser {
public:
    std::vector<std::string> opened;
    int settingsOpened = 0;

    bool OpenAppSettings() override { return ++settingsOpened; }

private:
    bool OpenPage(std::string_view address) override { return opened.emplace_back(address), true; }
};

class TestHaptics : public Haptics {
public:
    std::vector<std::string> played;
    int failures = 0;

    void Play(std::string_view pattern) override { played.emplace_back(pattern); }
    void Failure() override { ++failures; }
};

class TestKeepAwake : public KeepAwake {
public:
    bool awake = false;
    void Set(bool value) override { awake = value; }
};

class TestTimeDialog : public TimeDialog {
public:
    bool uses24Hours = true;
    std::vector<TimeOfDay> asked;
    /// Answers the latest question.
    std::function<void(TimeOfDay)> choose;

    bool Uses24Hours() const override { return uses24Hours; }
    void Ask(TimeOfDay initial, std::function<void(TimeOfDay)> chosen) override {
        asked.push_back(initial);
        choose = std::move(chosen);
    }
};

class TestConsole : public Console {
public:
    std::vector<ConsoleLine> Lines() const;
    /// Texts of errors and exceptions among them.
    std::vector<std::string> Errors() const;
    void ForgetLines();

private:
    void Print(const ConsoleLine& line) override;

    mutable std::mutex mutex;
    std::vector<ConsoleLine> lines;
};

class TestMixer : public AudioMixer {
public:
    using AudioMixer::AudioMixer;
    /// Every clip that was started, in order.
    std::vector<ClipRef> played;

private:
    void OnPlay(const ClipRef& clip) override { played.push_back(clip); }
};

/// A phone made of plain fields: tests say how it answers and look up what it was asked.
struct TestDevice {
    explicit TestDevice(Scheduler& scheduler,
                        std::vector<std::filesystem::path> assetFolders = FolderAssets::Shipped());

    /// Lets go of what it keeps for tests to look up, so that what is left is the app's.
    void Forget();

    TestConsole console;
    TestClock clock;
    TestRandom random;
    TestAssets assets;
    TestFiles files;
    TestStore store;
    TestPlatform platform;
    Display display;
    SoftKeyboard keyboard;
    TestClipboard clipboard;
    Links links;
    TestPermissions permissions;
    TestBrowser browser;
    TestHaptics haptics;
    TestKeepAwake keepAwake;
    TestTimeDialog timeDialog;
    ScriptedHttp http;
    TestMixer audio;
    ClockMicrophone microphone;

    Device ports{clock,      random,    assets, files,       store,     platform, display,
                 keyboard,   clipboard, links,  permissions, browser,   haptics,  keepAwake,
                 timeDialog, console,   http,   audio,       microphone};
};

} // namespace Engine
