#pragma once

namespace Engine {

class Assets;
class AudioMixer;
class Browser;
class Clipboard;
class Clock;
class Console;
class Files;
class Haptics;
class HttpClient;
class KeepAwake;
class Microphone;
class Permissions;
class Platform;
class Random;
class Store;
class TimeDialog;
struct Display;
struct Links;
struct SoftKeyboard;

/// Everything outside the app that the app can reach, one port for each thing.
/// `DesktopDevice` is the real one, `TestDevice` records what it is asked and answers as a test says.
struct Device {
    Clock& clock;
    Random& random;
    Assets& assets;
    Files& files;
    Store& store;
    Platform& platform;
    Display& display;
    SoftKeyboard& keyboard;
    Clipboard& clipboard;
    Links& links;
    Permissions& permissions;
    Browser& browser;
    Haptics& haptics;
    KeepAwake& keepAwake;
    TimeDialog& timeDialog;
    Console& console;
    HttpClient& http;
    AudioMixer& audio;
    Microphone& microphone;
};

} // namespace Engine
