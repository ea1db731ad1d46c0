/*
 * Lays out one page of basic controls at fixed places, with several of them put into a state worth
 * seeing: a filled name, a password marked as wrong, a switch turned off and another that can't be
 * used. Each control is built and set up in a single statement or the few that follow, and no
 * handler is attached. Where a field has both data and text, the data goes in first.
 */
#include "devtools/playground/Pages.h"
#include "engine/text/Label.h"
#include "ui/controls/IconBadges.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/controls/RatingBar.h"
#include "ui/controls/Switch.h"
#include "ui/controls/TextArea.h"

namespace Tavro::UI::Playground {

void Parts(Build page) {
    page.At(20, 48, 335, 35).Text(Type::title, "Piezas");
    page.At(20, 96, 155, 54).Add<InputFieldPrimaryGeneric>().SetData({.label = "Nombre"});
    auto& name = page.At(200, 96, 155, 54).Add<InputFieldPrimaryGeneric>();
    name.SetData({.label = "Nombre"});
    name.SetText("Lucía");

    auto& password = page.At(20, 170, 335, 54).Add<InputFieldPrimaryPassword>();
    password.SetData({.label = "Contraseña"});
    password.SetText("mango");
    password.SetError(true);

    auto& note = page.At(20, 250, 335, 120).Add<TextAreaPrimary>();
    note.SetPlaceholder("Cuéntanos qué podemos mejorar");

    page.At(20, 390, 335, 56).Add<SwitchBasicText>().SetData({.text = "Efectos de sonido"});
    page.At(20, 460, 52, 32).Add<SwitchBasic>();
    page.At(92, 460, 52, 32).Add<SwitchBasic>().SetToggled(false);
    page.At(164, 460, 52, 32).Add<SwitchBasic>().SetInteractable(false);

    const char* days[] = {"Lunes", "Martes", "Miércoles", "Jueves"};
    Build week = page.At(20, 510, 335, 44).Row({.gap = 8});
    // Compares pointers, not words: just the entry that is days[1], "Martes", starts selected.
    for (const char* day : days)
        week.Add<IconBadgeToggle>().SetData({.text = day, .initialState = day == days[1]});

    // Goes in through the click handler, as a tap would, with 4 as its argument.
    page.At(20, 575, 220, 68).Add<RatingBar>().HandleStarButtonClick(4);
    page.At(20, 665, 88, 88).Add<IconBadgeCompleteTick>();
    page.At(130, 665, 88, 88).Add<IconSeal>();
    page.At(240, 665, 88, 88).Add<IconSeal>("medal");
}

} // namespace Tavro::UI::Playground
