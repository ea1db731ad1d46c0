/*
 * Opens an SDL window for a stage and keeps a loop going between the two. Run sleeps until an
 * event or the stage's next due moment, hands events to Hear, lets the stage draw a frame, uploads
 * the changed boxes to a texture and presents it. FitPicture decides where in the window the
 * picture lies; ToCanvas relies on that place to turn window positions into the stage's
 * coordinates, and TellCaret goes the other way. The flag exposed ties the steps together:
 * whatever changes the visible picture sets it, and Present clears it.
 */
#include "engine/input/Window.h"

#include "engine/device/Clock.h"
#include "engine/device/Console.h"
#include "engine/device/Display.h"
#include "engine/device/Platform.h"
#include "engine/draw/Compositor.h"
#include "engine/input/InputField.h"
#include "engine/scene/Stage.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <optional>

namespace Engine {
namespace {

constexpr Vec2 phone{375, 812};
constexpr double frameSeconds = 1.0 / 60;
constexpr float wheelStep = 40; // canvas units for a notch
constexpr int mouse = 0;        // fingers count from 1

double Now() {
    return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
}

std::optional<Key> KeyOf(const SDL_Keysym& pressed) {
    bool command = pressed.mod & (KMOD_CTRL | KMOD_GUI);
    // With Num Lock on and Shift up the keypad types, which arrives as text instead; otherwise its
    // keys act as arrows, Home, End and Delete.
    bool keypadTypes = pressed.mod & KMOD_NUM && !(pressed.mod & KMOD_SHIFT);
    switch (pressed.sym) {
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_TAB: return Key::Tab;
    case SDLK_ESCAPE: return Key::Escape;
    }
    if (!keypadTypes) {
        switch (pressed.sym) {
        case SDLK_KP_4: return Key::Left;
        case SDLK_KP_6: return Key::Right;
        case SDLK_KP_8: return Key::Up;
        case SDLK_KP_2: return Key::Down;
        case SDLK_KP_7: return Key::Home;
        case SDLK_KP_1: return Key::End;
        case SDLK_KP_PERIOD: return Key::Delete;
        }
    }
    // Letters without Ctrl or the GUI key are typing and reach the stage through SDL_TEXTINPUT,
    // not as keys.
    if (!command) return std::nullopt;
    switch (pressed.sym) {
    case SDLK_a: return Key::SelectAll;
    case SDLK_c: return Key::Copy;
    case SDLK_x: return Key::Cut;
    case SDLK_v: return Key::Paste;
    }
    return std::nullopt;
}

} // namespace

Window::Window(Stage& stage, const std::string& title)
    : stage(stage), errors([&console = stage.device.console](auto& error) { console.Exception(error); }) {
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // A press of the mouse is told as a finger's, too: as a button's it isn't if another window got the last
    // release.
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1"); // input methods show what is composed: fields don't
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");   // Ctrl+C would wait for the next event
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw NoDisplay(SDL_GetError());
    // Without a display SDL draws to nowhere, as if that would do.
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen" && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw NoDisplay("neither X11 nor Wayland answers");
    }

    SDL_Rect desktop{0, 0, int(phone.x), int(phone.y)};
    SDL_GetDisplayUsableBounds(0, &desktop);
    // A phone's size, but neither tiny on a screen of many pixels nor too high for one of few.
    float room = float(desktop.h) / phone.y;
    // Keeps the window between 75 and 90 percent of the usable height, and at scale 1 where that
    // fits: a height of 1080 allows about 1.0 to 1.2 and so gives 1, 1440 gives 1.33, and 720
    // gives 0.8.
    float scale = std::clamp(1.f, 0.75f * room, 0.9f * room);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              int(phone.x * scale), int(phone.y * scale),
                              SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) {
        // Copied before the cleanup, whose calls may replace SDL's last error.
        std::string reason = SDL_GetError();
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw NoDisplay(reason);
    }
    SDL_SetWindowMinimumSize(window, int(phone.x / 2), int(phone.y / 2));
    FitPicture();

    // The event carries nothing and Hear ignores it; its arrival alone ends the wait in Run.
    stage.scheduler.SetWake([] {
        SDL_Event event{};
        event.type = SDL_USEREVENT;
        // Past `HearPhone`: the main thread may be in there, waiting for whoever calls this.
        SDL_PeepEvents(&event, 1, SDL_ADDEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT);
    });
    SDL_AddEventWatch(HearPhone, this);
    stage.input.focus.Subscribe(life, [this](auto&) { ShowKeyboard(); });
}

// The callbacks go first, as they reach into the window and SDL; then the texture before its
// renderer and the renderer before its window.
Window::~Window() {
    SDL_DelEventWatch(HearPhone, this);
    stage.scheduler.SetWake(nullptr);
    if (texture) SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Run() {
    while (!closed) {
        SDL_Event event;
        // The cap of an hour keeps the milliseconds within an int, however long the stage could
        // sleep.
        double rest = std::min(stage.SecondsToSleep(), 3600.0);
        // Rounded up, because 0.4 ms cut down to 0 would have the loop spin until the time is due.
        // While exposed is set there is no wait, so a pending picture is shown at once.
        if (rest > 0 && !exposed && SDL_WaitEventTimeout(&event, int(std::ceil(rest * 1000)))) Hear(event);
        while (SDL_PollEvent(&event))
            Hear(event);

        double start = Now();
        if (stage.SecondsToSleep() <= 0) {
            stage.Frame();
            TellCaret();
            Upload();
        }
        if (exposed) Present();
        // Of 16.7 ms, a pass of 5 ms leaves 11.7, and the loop sleeps 11. An idle stage skips
        // this, since the wait at the top covers it.
        double spare = frameSeconds - (Now() - start);
        // Vertical sync has waited already, where there is any.
        if (spare > 0.004 && stage.NeedsFrame()) SDL_Delay(uint32_t(spare * 1000));
    }
}

// ---- Picture

void Window::FitPicture() {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    Vec2 size{float(width), float(height)};
    // The largest box of the phone's proportions: an output of 1000 by 812 pixels gives 375 by
    // 812, with 312 pixels free on its left. Elsewhere the picture fills the output.
    if (stage.device.platform.IsDesktop()) size = phone * std::min(size.x / phone.x, size.y / phone.y);
    size = {std::max(1.f, std::round(size.x)), std::max(1.f, std::round(size.y))};
    picture = {std::floor((float(width) - size.x) / 2), std::floor((float(height) - size.y) / 2), size.x,
               size.y};
    // Set before the early return, since a window that only got wider moves the picture without
    // resizing it.
    exposed = true;
    if (texture && stage.device.display.screen.Get().size == size) return;

    if (texture) SDL_DestroyTexture(texture);
    texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING, int(size.x),
                                int(size.y));
    if (!texture)
        throw std::runtime_error(std::string("No room for the window's picture: ") + SDL_GetError());
    stage.device.display.screen.Set(ScreenShape::Plain(size));
}

void Window::Upload() {
    Compositor& shown = stage.Picture();
    for (const PixelBox& box : shown.Refresh()) {
        SDL_Rect area{box.left, box.top, box.Width(), box.Height()};
        // The stride counts bytes and a pixel takes four: at a stride of 1500, a box at left 10
        // and top 2 begins at pixel 2 * 375 + 10 = 760.
        const uint32_t* pixels = shown.Pixels() + size_t(box.top) * size_t(shown.Stride() / 4) + box.left;
        SDL_UpdateTexture(texture, &area, pixels, shown.Stride());
        exposed = true;
    }
}

void Window::Present() {
    exposed = false;
    SDL_SetRenderDrawColor(renderer, 0xE7, 0xE7, 0xE7, 0xFF);
    SDL_RenderClear(renderer);
    SDL_Rect area{int(picture.x), int(picture.y), int(picture.width), int(picture.height)};
    SDL_RenderCopy(renderer, texture, nullptr, &area);
    SDL_ShowWindow(window); // not before there is a picture: it would be black
    SDL_RenderPresent(renderer);
}

// ---- Events

Transform Window::ToCanvas() const {
    int width = 1, pixels = 1;
    SDL_GetWindowSize(window, &width, nullptr);
    SDL_GetRendererOutputSize(renderer, &pixels, nullptr);
    // Output pixels per window unit, divided by the density: 750 pixels across a window of 375 at
    // density 2 give 1.
    float scale = float(pixels) / float(std::max(1, width)) / stage.Density();
    // Where the window's upper left corner lies on the canvas, whose origin is its middle and
    // whose y points up. Without margins and with a canvas of 375 by 812 that is (-187.5, 406).
    Vec2 corner = Vec2{-picture.x, picture.Top()} / stage.Density() - stage.CanvasSize() / 2;
    return {scale, 0, 0, -scale, corner.x, corner.y};
}

// Passes on changes only, because HearPhone and the window's own events can both tell of the same
// loss.
void Window::SetFocus(bool value) {
    if (std::exchange(focused, value) != value) stage.SetFocus(value);
}

int Window::HearPhone(void* self, SDL_Event* event) {
    auto& window = *static_cast<Window*>(self);
    Clock& clock = window.stage.device.clock;
    if (event->type == SDL_APP_DIDENTERBACKGROUND) {
        window.SetFocus(false); // whatever else tells of it comes too late
        window.stage.Frame();
        clock.SetFrozen(true);
    }
    if (event->type == SDL_APP_WILLENTERFOREGROUND) clock.SetFrozen(false);
    return 0;
}

void Window::Hear(const SDL_Event& event) {
    Input& input = stage.input;
    switch (event.type) {
    case SDL_QUIT: closed = true; break;
    case SDL_WINDOWEVENT:
        switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: FitPicture(); break;
        case SDL_WINDOWEVENT_EXPOSED: exposed = true; break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: SetFocus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            SetFocus(false);
            input.Cancel(mouse); // whoever has the focus now may get the release of its button
            break;
        }
        break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
        // The textures are lost: a new screen draws everything anew.
        SDL_DestroyTexture(std::exchange(texture, nullptr));
        // With the texture null, FitPicture can't return early at the unchanged size and has to
        // create a new one.
        FitPicture();
        stage.device.display.screen.Notify();
        break;

    // The mouse goes down as a finger. A touch screen sends its touches as those of a mouse, too.
    case SDL_MOUSEMOTION:
        // Without the left button held no finger is down, so mere hovering is dropped. Presses
        // have no case here: they come as touches and go through HearFinger.
        if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
            input.Move(mouse, ToCanvas().Apply({float(event.motion.x), float(event.motion.y)}));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
            input.Up(mouse, ToCanvas().Apply({float(event.button.x), float(event.button.y)}));
        break;
    case SDL_MOUSEWHEEL:
        input.Scroll(ToCanvas().Apply({float(event.wheel.mouseX), float(event.wheel.mouseY)}),
                     Vec2{event.wheel.preciseX, event.wheel.preciseY} * wheelStep);
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: HearFinger(event); break;

    case SDL_TEXTINPUT: input.Type(event.text.text); break;
    case SDL_KEYDOWN: HearKey(event); break;
    }
}

void Window::HearFinger(const SDL_Event& event) {
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    Vec2 place = ToCanvas().Apply({event.tfinger.x * float(width), event.tfinger.y * float(height)});
    if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) {
        // Moves and releases of the mouse already come through Hear, so taking them here too would
        // count them twice.
        if (event.type == SDL_FINGERDOWN) stage.input.Down(mouse, place);
        return;
    }

    // The system's ids can be any number; pointers are numbered by the places that are free.
    int64_t id = event.tfinger.fingerId;
    // Ids 900 and 901 become pointers 1 and 2. Once 900 lifts, its place is free and the next
    // finger becomes 1, while 901 stays 2 for as long as it is down.
    auto found = std::find_if(fingers.begin(), fingers.end(), [&](auto& finger) { return finger == id; });
    if (event.type == SDL_FINGERDOWN && found == fingers.end()) {
        found = std::find(fingers.begin(), fingers.end(), std::nullopt);
        if (found == fingers.end()) found = fingers.insert(found, id);
        *found = id;
    }
    if (found == fingers.end()) return;
    int pointer = int(found - fingers.begin()) + 1;
    if (event.type == SDL_FINGERDOWN) stage.input.Down(pointer, place);
    if (event.type == SDL_FINGERMOTION) stage.input.Move(pointer, place);
    if (event.type == SDL_FINGERUP) {
        stage.input.Up(pointer, place);
        *found = std::nullopt;
    }
}

void Window::HearKey(const SDL_Event& event) {
    auto key = KeyOf(event.key.keysym);
    if (!key) return;
    uint16_t held = event.key.keysym.mod;
    stage.input.Press(
        {*key, bool(held & KMOD_SHIFT), bool(held & (KMOD_CTRL | KMOD_ALT)), event.key.repeat != 0});
}

void Window::ShowKeyboard() {
    if (!stage.input.focus.Get()) return SDL_StopTextInput();
    TellCaret();
    SDL_StartTextInput();
}

void Window::TellCaret() {
    auto* field = stage.input.focus.Get().Get();
    if (!field) return;
    Transform toWindow = ToCanvas().Inverse() * field->node.rect.ToCanvas();
    // ToCanvas turns y over, so back in window units the box's smallest y is its upper edge, as
    // SDL_Rect wants it.
    Rect box = toWindow.BoundsOf(field->CaretBox());
    // Runs after each frame, so SDL is told only when the box differs.
    if (std::exchange(caret, box) == box) return;
    SDL_Rect area{int(box.x), int(box.y), int(box.width), int(box.height)};
    SDL_SetTextInputRect(&area);
}

} // namespace Engine
