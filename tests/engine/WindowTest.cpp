/*
 * Runs a window on SDL's dummy video driver and feeds it the events that the system would send. A
 * component on the stage holds a list of steps and takes one in a frame; what a step pushes into
 * SDL's queue is handled by the window before a later step looks at the result. Run goes on until
 * SDL_QUIT arrives, so each list ends with a step that pushes it.
 */
#include "engine/input/Window.h"
#include "engine/input/InputField.h"
#include "engine/testing/TestStage.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

namespace Engine {
namespace {

/// What the system would tell a window, one step a frame: the next comes when the last has been drawn.
class Learner : public Component {
public:
    std::vector<std::function<void()>> steps;

private:
    // Keeps frames coming even when nothing on the stage changes, since the next step waits for an
    // Update.
    void OnCreated() override { WantFrames(true); }
    void Update(float) override {
        // The index has moved on before the step is called, so a step that throws isn't taken
        // again.
        if (next < steps.size()) steps[next++]();
    }
    size_t next = 0;
};

void Push(uint32_t type, const std::function<void(SDL_Event&)>& fill = nullptr) {
    // SDL_PushEvent copies the event, so a local one will do. It is zeroed because fill sets just
    // the fields it needs.
    SDL_Event event{};
    event.type = type;
    if (fill) fill(event);
    SDL_PushEvent(&event);
}

/// The only one there is.
SDL_Window* FindWindow() {
    // SDL hands out new numbers as windows come and go, so the search starts at 1 and goes up. A
    // window has to exist, as the loop ends with nothing else.
    uint32_t id = 1;
    while (!SDL_GetWindowFromID(id))
        ++id;
    return SDL_GetWindowFromID(id);
}

// Places of the mouse are shares of the window, from its upper left corner.

void Press(Vec2 place) {
    Push(SDL_FINGERDOWN, [&](SDL_Event& event) {
        event.tfinger.touchId = SDL_MOUSE_TOUCHID;
        event.tfinger.x = place.x;
        event.tfinger.y = place.y;
    });
}

void Release(Vec2 place) {
    // SDL gives a finger's place as a share of the window but the mouse's in window coordinates,
    // so the share is multiplied by the size: 0.5 of 400 is 200.
    int width = 0, height = 0;
    SDL_GetWindowSize(FindWindow(), &width, &height);
    Push(SDL_MOUSEBUTTONUP, [&](SDL_Event& event) {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = int(place.x * float(width));
        event.button.y = int(place.y * float(height));
    });
}

void Click(Vec2 place) {
    Press(place);
    Release(place);
}

void Focus(bool gained) {
    Push(SDL_WINDOWEVENT, [&](SDL_Event& event) {
        event.window.event = gained ? SDL_WINDOWEVENT_FOCUS_GAINED : SDL_WINDOWEVENT_FOCUS_LOST;
    });
}

void PressKey(SDL_Keycode key, uint16_t held = 0, bool repeated = false) {
    Push(SDL_KEYDOWN, [&](SDL_Event& event) {
        event.key.keysym.sym = key;
        event.key.keysym.mod = held;
        event.key.repeat = repeated;
    });
}

void HoldKey(SDL_Keycode key) {
    // One real press and two repeats, so three events in the same frame.
    for (bool repeated : {false, true, true})
        PressKey(key, 0, repeated);
}

TEST(Window, BringsTouchesAndTextToWhatIsUnderThem) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    Node& node = stage.Root().AddChild("field");
    node.rect.SetAnchors({0, 1});
    node.rect.SetPosition({100, -50});
    node.rect.SetSize({150, 40});
    auto& field = node.Add<InputField>();

    Window window(stage.stage, "Test");
    // The text becomes ñandú, then ñand, which is selected and copied; End drops the selection,
    // and pasting makes ñandñand. The step that does nothing gives the last key a frame before the
    // window closes.
    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [] {
            Click({0.3f, 0.06f});
        },
        [] { Push(SDL_TEXTINPUT, [](SDL_Event& event) { std::strcpy(event.text.text, "ñandú"); }); },
        [] { PressKey(SDLK_BACKSPACE); },
        [] { PressKey(SDLK_a, KMOD_LCTRL); },
        [] { PressKey(SDLK_c, KMOD_LCTRL); },
        [] { PressKey(SDLK_END); },
        [] { PressKey(SDLK_v, KMOD_LCTRL); },
        [] {},
        [] { Push(SDL_QUIT); },
    };
    window.Run();
    EXPECT_EQ(field.Text(), "ñandñand");
}

TEST(Window, AHeldEnterEndsOneField) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    auto& name = stage.Root().AddChild("name").Add<InputField>();
    auto& mail = stage.Root().AddChild("mail").Add<InputField>();
    auto& letter = stage.Root().AddChild("letter").Add<InputField>();
    name.next = mail;
    letter.multiline = true;
    name.SetText("Lucía");
    letter.SetText("Hola");

    Window window(stage.stage, "Test");
    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [&] { name.Select(); },
        [] { HoldKey(SDLK_BACKSPACE); },
        [] { HoldKey(SDLK_RETURN); },
        [&] {
            EXPECT_EQ(name.Text(), "Lu");
            EXPECT_TRUE(mail.Selected());
            name.Select();
        },
        [] { HoldKey(SDLK_TAB); },
        [&] {
            EXPECT_TRUE(mail.Selected());
            letter.Select();
        },
        [] { HoldKey(SDLK_RETURN); },
        [] {},
        [] { Push(SDL_QUIT); },
    };
    window.Run();
    EXPECT_EQ(letter.Text(), "Hola\n\n\n");
}

TEST(Window, TheKeypadMovesWithoutNumLock) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    auto& field = stage.Root().AddChild("field").Add<InputField>();
    field.SetText("hola");
    field.Select();
    Window window(stage.stage, "Test");
    // Without NumLock 7 is Home and the period is Delete, which takes the h. With NumLock 1 must
    // not act as End, or Delete would find nothing after the caret. Shift reverses NumLock for 6,
    // so it goes right and selects.
    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [] { PressKey(SDLK_KP_7); },
        [] { PressKey(SDLK_KP_1, KMOD_NUM); }, // its digit comes as text
        [] { PressKey(SDLK_KP_PERIOD); },
        [] { PressKey(SDLK_KP_6, KMOD_NUM | KMOD_LSHIFT); },
        [] {},
        [] { Push(SDL_QUIT); },
    };
    window.Run();
    EXPECT_EQ(field.Text(), "ola");
    EXPECT_EQ(field.SelectionStart(), 0);
    EXPECT_EQ(field.SelectionEnd(), 1);
}

TEST(Window, TheMouseLetsGoWhenAnotherWindowTakesTheFocus) {
    struct Button : Component, PressHandler, ClickHandler {
        std::string heard;
        void OnPointerDown(Pointer&) override { heard += "down "; }
        void OnPointerUp(Pointer&) override { heard += "up "; }
        void OnPointerClick(Pointer&) override { heard += "click "; }
    };
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    auto& button = stage.Root().AddChild("button").Add<Button>();
    button.node.rect.Fill();
    Window window(stage.stage, "Test");
    Vec2 middle{0.5f, 0.5f};
    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [=] {
            Focus(true);
            Press(middle);
        },
        [] { Focus(false); },
        [&] { EXPECT_EQ(std::exchange(button.heard, ""), "down up "); },
        [=] {
            // The press is over already, so this release must not add another up.
            Release(middle); // if this window still gets it
            Focus(true);
            Click(middle);
        },
        [] {},
        [] { Push(SDL_QUIT); },
    };
    window.Run();
    EXPECT_EQ(button.heard, "down up click ");
}

bool IsShown() {
    return SDL_GetWindowFlags(FindWindow()) & SDL_WINDOW_SHOWN;
}

TEST(Window, ComesWithItsFirstPicture) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    Window window(stage.stage, "Test");
    EXPECT_FALSE(IsShown());
    // The first step runs before the first picture is drawn, so the second is the earliest that
    // can find the window shown.
    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [] {},
        [] {
            EXPECT_TRUE(IsShown());
            Push(SDL_QUIT);
        },
    };
    window.Run();
}

TEST(Window, GoesOnWhenACallbackFails) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    Window window(stage.stage, "Test");
    bool wentOn = false;
    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [] { throw std::runtime_error("no such course"); },
        [&] { wentOn = true; },
        [] { Push(SDL_QUIT); },
    };
    window.Run();
    EXPECT_TRUE(wentOn);
    auto lines = stage.device.console.Lines();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0], (ConsoleLine{ConsoleLine::Kind::Exception, "no such course", ""}));
}

TEST(Window, TellsThatTheAppIsPutAwayBeforeThePhoneStopsIt) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    TestStage stage;
    std::vector<bool> told;
    Lifetime life;
    stage.stage.focusChanged.Subscribe(life, [&](bool focused) { told.push_back(focused); });
    Window window(stage.stage, "Test");

    stage.Root().AddChild("learner").Add<Learner>().steps = {
        [] { Focus(true); },
        [] { Push(SDL_QUIT); },
    };
    window.Run();
    EXPECT_EQ(told, std::vector{true});

    // Run has returned, so no loop fetches this event: the window has to hear of it while it is
    // being pushed.
    Push(SDL_APP_DIDENTERBACKGROUND);
    EXPECT_EQ(told, (std::vector{true, false}));
    // Eight hours in the background must not count, so the steady time still stands at 0
    // afterwards.
    stage.device.clock.Advance(8 * 3600);
    Push(SDL_APP_WILLENTERFOREGROUND);
    EXPECT_EQ(stage.device.clock.Steady(), 0);
}

TEST(Window, SaysWhenThereIsNoDisplay) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "none such");
    TestStage stage;
    EXPECT_THROW(Window(stage.stage, "Test"), NoDisplay);
    // Hints hold for the whole process, so the made-up driver is taken back before other tests
    // run.
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

} // namespace
} // namespace Engine
