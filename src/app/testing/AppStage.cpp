/*
 * Drives the whole app by the texts on its screen: it opens the app, waits for texts, fills fields
 * and taps. Time passes only when the stage is advanced, while requests go through a real network
 * client.
 */
#include "app/testing/AppStage.h"

#include "app/compose/OpenApp.h"
#include "ui/controls/ButtonBase.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro {

AppStage::AppStage(std::string backend) : backend(std::move(backend)) {
    device.http.network = &network;
}

void AppStage::Open() {
    OpenApp(stage, backend);
    Advance();
}

bool AppStage::WaitFor(std::string_view what, float seconds) {
    return AdvanceUntil([&] { return Sees(what); }, seconds);
}

// Texts that aren't inside a button are passed over; the first one that is decides. No such button
// counts as not working.
bool AppStage::Works(std::string_view text) {
    for (auto& thing : Things()) {
        auto* button = thing.text == text ? thing.node->GetInParents<UI::ButtonBase>() : nullptr;
        if (button) return button->Interactable();
    }
    return false;
}

void AppStage::Fill(std::string_view field, std::string_view text) {
    auto things = Things();
    // Searched from the back, since a label may occur more than once and the topmost is wanted.
    auto label =
        std::find_if(things.rbegin(), things.rend(), [&](auto& thing) { return thing.text == field; });
    if (label == things.rend()) throw std::runtime_error("No field is called " + std::string(field));
    TapAt(label->box.Centre() - Engine::Vec2{0, 14}); // the label may stand above the text
    // Selecting everything first makes the typed text replace the old one.
    Press(Engine::Key::SelectAll);
    Type(text);
}

void AppStage::FillLogin(const std::string& email, const std::string& password) {
    if (!AdvanceUntil([this] { return Sees(Says("I already have an account")); }))
        throw std::runtime_error("No get-started screen:\n" + Describe());
    Advance(1);
    Tap(Says("I already have an account"));
    Advance(1);
    Fill(Says("Email"), email);
    Fill(Says("Password"), password);
}

// At 812 the stage's screen stays as it is. At 667 it becomes 750 by 1334 with 40 units kept out
// of the safe area; 900 gives a plain 750 by 1800.
void TakeScreen(Engine::TestStage& phone, int height) {
    if (height == 812) return;
    auto shape = Engine::ScreenShape::Plain({750, 2.f * float(height)});
    if (height == 667) shape.safeArea = {0, 0, 750, 1334 - 40};
    phone.device.display.screen.Set(shape);
}

} // namespace Tavro
