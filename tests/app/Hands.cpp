/*
 * Acts on a test stage the way a person would: it waits until a thing can be used, touches it and
 * gives the app a second to react. Waiting goes through Await, which moves the stage's time on,
 * and touches go through Touch, which calls beforeTouch and afterTouch around them. CanTap decides
 * for both waiting and choosing what is within reach. When a wait for something to tap, write or
 * say runs out, an exception carries a description of the screen.
 */
#include "Hands.h"

#include "media/recording/RecordingWidget.h"
#include "ui/controls/ButtonBase.h"

#include <algorithm>

namespace Tavro {

static constexpr float keyboardHeight = 0.39f; // of the screen, as on low phones
static constexpr float betweenLooks = 0.1f;

Hands::Hands(Engine::TestStage& phone) : phone(phone) {
    // Reads the focus when it runs, not when the change was reported, so the keyboard follows the
    // latest state if the focus moves on in between.
    auto followFocus = [&phone] {
        phone.device.keyboard.height.Set(phone.stage.input.focus.Get() ? keyboardHeight : 0);
    };
    phone.stage.input.focus.Subscribe(life,
                                      [&phone, followFocus](auto&) { phone.scheduler.OnMain(followFocus); });
}

void Hands::Tap(std::string_view what) {
    auto isFree = [&] {
        if (CanTap(what)) return true;
        // Goes straight to the phone, so this tap doesn't count for beforeTouch and afterTouch.
        if (CanTap("Entendido")) phone.Tap("Entendido"); // a first hint lies over it
        return false;
    };
    if (!Await(isFree))
        throw std::runtime_error("\"" + std::string(what) + "\" can't be tapped\n" + phone.Describe());
    Touch([&] { phone.Tap(what); });
}

void Hands::Tap(Engine::Node& what) {
    Touch([&] { phone.TapAt(what.rect.CanvasCentre()); });
}

bool Hands::Await(const std::function<bool()>& condition, float seconds) {
    // Looks before any time passes, so a condition that already holds costs nothing.
    for (float waited = 0; !condition(); waited += betweenLooks) {
        if (waited > seconds) return false;
        phone.Advance(betweenLooks);
    }
    return true;
}

void Hands::Touch(const std::function<void()>& touch) {
    // Either function may throw to break off: then the touch isn't made, or the second after it
    // doesn't pass.
    beforeTouch();
    touch();
    afterTouch();
    phone.Advance(1);
}

bool Hands::CanTap(std::string_view what) {
    if (!phone.stage.input.Enabled()) return false;
    // The canvas has its origin in the middle. On one 1000 high, a keyboard of 0.39 reaches up to
    // 1000 * (0.39 - 0.5) = -110, so a thing centred at -200 is covered. Without a keyboard the
    // limit is the lower edge, -500.
    float keyboardTop = phone.stage.CanvasSize().y * (phone.device.keyboard.height.Get() - 0.5f);
    return std::ranges::any_of(phone.Things(), [&](auto& thing) {
        if ((thing.text != what && thing.Name() != what) || !thing.touchable ||
            thing.box.Centre().y < keyboardTop)
            return false;
        auto* button = thing.node->template GetInParents<UI::ButtonBase>();
        auto* recording = thing.node->template GetInParents<UI::RecordingWidget>();
        return (!button || button->Interactable()) && (!recording || recording->HasBeenSetInteractable());
    });
}

void Hands::Write(std::string_view text) {
    if (!Await([&] { return bool(phone.stage.input.focus.Get()); }))
        throw std::runtime_error("No field opens for \"" + std::string(text) + "\"\n" + phone.Describe());
    phone.Advance(1.5f);
    phone.Type(text);
    phone.Advance(0.5f);
    Touch([&] { phone.Press(Engine::Key::Enter); });
}

bool Hands::TapAny(std::initializer_list<std::string_view> things) {
    // The order of the list is the order of preference.
    auto possible = std::ranges::find_if(things, [this](auto thing) { return CanTap(thing); });
    if (possible == things.end()) return false;
    Tap(*possible);
    return true;
}

const char* Hands::Microphone() {
    for (auto* name : {"IconButtonDragableLargeSpeak", "IconButtonDragableRedMicrophone"})
        if (CanTap(name)) return name;
    return nullptr;
}

bool Hands::Speak() {
    auto isOver = [&] { return CanTap("Continuar") || CanTap("Continue"); };
    if (!Await([&] { return Microphone() || isOver(); }))
        throw std::runtime_error("Nothing can be said\n" + phone.Describe());
    // The button to go on wins, even if a microphone could be used as well.
    if (isOver()) return false;
    // The name is looked up before the touch begins, and can't be null here, since Await has just
    // ended and it isn't over.
    Touch([this, microphone = Microphone()] { phone.Hold(microphone, 1.5f); });
    return true;
}

bool Hands::GoOn() {
    return TapAny({"Entendido", "Continuar", "Ver el consejo", "¡Vamos!", "A mi nivel", "Ver mi nivel",
                   "Got it", "Continue", "Let's go", "Reintentar", "Retry"});
}

} // namespace Tavro
