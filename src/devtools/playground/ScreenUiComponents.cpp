/*
 * Fills one column with the main kinds of button, with and without an icon. Look makes only the
 * empty column, and OnFirstFrame then has the injected factories create the buttons in it, so Look
 * must have set viewport before.
 */
#include "devtools/playground/ScreenUiComponents.h"

namespace Tavro::UI::Playground {

void ScreenUiComponents::Look(Build b) {
    viewport = b.At(Space::textMargin, 112, Space::textWidth, 0, Hold::Top).Column({.gap = Space::options});
}

void ScreenUiComponents::OnFirstFrame() {
    // Returns the button so the caller can go on changing it, as the first one below needs to be
    // switched off. The icon buttons need nothing more, so their helper returns nothing.
    auto text = [&](ButtonType type, const char* label) -> ButtonText& {
        ButtonText& button = buttonTextFactory->Create(*viewport);
        button.SetData({.text = label, .type = type});
        return button;
    };
    auto textIcon = [&](ButtonType type, const char* label, const char* icon) {
        buttonTextIconFactory->Create(*viewport).SetData({.text = label, .type = type, .icon = icon});
    };
    text(ButtonType::Basic, "Todavía no").SetInteractable(false);
    textIcon(ButtonType::Basic, "Escuchar otra vez", Icons::listen);
    text(ButtonType::Primary, "Crear mi cuenta");
    textIcon(ButtonType::Primary, "Intentar de nuevo", Icons::tryAgain);
    text(ButtonType::Secondary, "Cambiar mi meta");
}

} // namespace Tavro::UI::Playground
