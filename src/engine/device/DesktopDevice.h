/*
 * Gathers what an app can reach on a desktop and offers it as one set of ports. `DesktopDevice`
 * owns the parts by value and its `ports` refer to them, so app code can work with the interfaces
 * alone. Where a desktop has nothing to offer, as with haptics or the settings page, the class
 * does nothing or says no at once. The order of the members matters, as some parts are built from
 * others.
 */
#pragma once

#include "engine/audio/SdlAudio.h"
#include "engine/device/Browser.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Clock.h"
#include "engine/device/Console.h"
#include "engine/device/Device.h"
#include "engine/device/Display.h"
#include "engine/device/FileStore.h"
#include "engine/device/FolderFiles.h"
#include "engine/device/Haptics.h"
#include "engine/device/KeepAwake.h"
#include "engine/device/Links.h"
#include "engine/device/Permissions.h"
#include "engine/device/Platform.h"
#include "engine/device/Random.h"
#include "engine/device/TimeDialog.h"
#include "engine/net/CurlClient.h"

namespace Engine {

// The `using` keeps `Local()` without arguments visible, which the override of the other one would
// hide.
class SystemClock : public Clock {
public:
    using Clock::Local;
    WallTime Utc() const override;
    DateTime Local(WallTime at) const override;
    WallTime FromLocal(const DateTime& local) const override;
    std::string ZoneName() const override;

private:
    double Seconds() const override;
};

class SystemRandom : public Random {
public:
    uint64_t Bits() override;
};

class DesktopPlatform : public Platform {
public:
    PlatformKind Kind() const override { return PlatformKind::Desktop; }
    std::string Manufacturer() const override;
    std::string Model() const override;
    std::string System() const override;
    std::string Language() const override;
    std::string Proxy() const override { return {}; }
};

/// Works while there is a window.
class DesktopClipboard : public Clipboard {
public:
    std::string Text() const override;
    void Copy(const std::string& text) override;
};

/// A desktop lets everybody record, and shows no notifications of this app.
class DesktopPermissions : public Permissions {
public:
    // So a request for the microphone is granted, and one for another permission is denied for
    // good.
    bool Granted(Permission permission) const override { return permission == Permission::Microphone; }
    void Request(Permission permission, std::function<void(PermissionAnswer)> answered) override;
};

class DesktopBrowser : public Browser {
public:
    bool OpenAppSettings() override { return false; }

private:
    bool OpenPage(std::string_view address) override;
};

class NoHaptics : public Haptics {
public:
    void Play(std::string_view) override {}
    void Failure() override {}
};

class DesktopKeepAwake : public KeepAwake {
public:
    void Set(bool awake) override;
};

/// A desktop has no such dialog of its own: the app puts one of its popups here.
class DesktopTimeDialog : public TimeDialog {
public:
    // Has to be set before `Ask`, which otherwise drops the question. It is handed `chosen` to
    // call with the time that was picked.
    std::function<void(TimeOfDay initial, std::function<void(TimeOfDay)> chosen)> popup;

    bool Uses24Hours() const override;
    void Ask(TimeOfDay initial, std::function<void(TimeOfDay)> chosen) override;
};

class StandardConsole : public Console {
private:
    void Print(const ConsoleLine& line) override;
};

/// What a window on a desktop runs on.
struct DesktopDevice {
    /// Without a data folder, data lie in the user's own folder for apps, under `appName`.
    DesktopDevice(Scheduler& scheduler, std::string_view appName,
                  std::vector<std::filesystem::path> assetFolders, std::filesystem::path dataFolder = {});

    // Stands before the store, the audio and the microphone, which are handed it when they are
    // built, and so outlives them too.
    StandardConsole console;
    SystemClock clock;
    SystemRandom random;
    FolderAssets assets;
    FolderFiles files;
    // Comes after `files`: its thread may still write while it is destroyed, and members go in
    // reverse order.
    FileStore store;
    DesktopPlatform platform;
    Display display;
    SoftKeyboard keyboard;
    DesktopClipboard clipboard;
    Links links;
    DesktopPermissions permissions;
    DesktopBrowser browser;
    NoHaptics haptics;
    DesktopKeepAwake keepAwake;
    DesktopTimeDialog timeDialog;
    CurlClient http;
    SdlAudioMixer audio;
    SdlMicrophone microphone;

    // In the order of the fields of `Device`, which are references: they hold as long as this
    // object lives.
    Device ports{clock,      random,    assets, files,       store,     platform, display,
                 keyboard,   clipboard, links,  permissions, browser,   haptics,  keepAwake,
                 timeDialog, console,   http,   audio,       microphone};
};

} // namespace Engine
