/*
 * Lays out a still page of button samples at fixed coordinates: text buttons by type, icon
 * buttons, then answer options by verdict. Line and Option place the repeated shapes, and Buttons
 * fills in the rows. No sample gets a press handler here, so the page shows looks and states and
 * starts nothing.
 */
#include "devtools/playground/Pages.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconButtonWithSpinner.h"
#include "ui/controls/IconButtons.h"
#include "ui/controls/OptionButton.h"

namespace Tavro::UI::Playground {
namespace {

void Heading(Build page, float y, const char* text) {
    page.At(20, y, 335, 20).Text(Type::small.In(Colours::slate), text);
}

// One type in three columns: own text, a fixed text, and switched off. Columns are 103 wide with
// gaps of 13, so they start at 20, 136 and 252 and end at 355, the right edge of the headings.
void Line(Build page, float y, ButtonType type, const char* text) {
    page.At(20, y, 103, 48).Add<ButtonText>(type).SetData({.text = text});
    page.At(136, y, 103, 48).Add<ButtonText>(type).SetData({.text = "Tócame"});
    auto& off = page.At(252, y, 103, 48).Add<ButtonText>(type);
    off.SetData({.text = "Apagado"});
    off.SetInteractable(false);
}

// Returns the option so that a caller can change it further, as the hidden sample does.
OptionButton& Option(Build page, float x, float y, const char* text, int verdict = OptionButton::None) {
    auto& option = page.At(x, y, 103, 60).Add<OptionButton>();
    option.SetData({.text = text});
    option.SetCorrectness(verdict);
    return option;
}

} // namespace

void Buttons(Build page) {
    page.At(20, 48, 335, 35).Text(Type::title, "Botones");
    // Rows step by 58: a height of 48 and a gap of 10.
    Line(page, 92, ButtonType::Primary, "Empezar");
    Line(page, 150, ButtonType::Basic, "Luego");
    Line(page, 208, ButtonType::Outline, "Entrar");
    Line(page, 266, ButtonType::Secondary, "Salir");
    page.At(20, 320, 103, 44).Add<ButtonText>(ButtonType::LinkDark).SetData({.text = "Más tarde"});
    page.At(136, 320, 103, 44).Add<ButtonText>(ButtonType::LinkBlue).SetData({.text = "Ayuda"});
    page.At(252, 320, 103, 44).Add<ButtonText>(ButtonType::BasicDeleteUser).SetData({.text = "Eliminar"});

    Heading(page, 378, "Con icono: normal, apagado, menú, lento");
    page.At(20, 402, 52, 52).Add<IconButtonBasicLargeListen>();
    // The same icon as its left neighbour, so that the switched-off look can be compared directly.
    page.At(86, 402, 52, 52).Add<IconButtonBasicLargeListen>().SetInteractable(false);
    page.At(152, 402, 52, 52).Add<IconButtonBasicMediumBurger>();
    page.At(218, 402, 52, 52).Add<IconButtonWithSpinner>(IconButtonStyle{.icon = Icons::tryAgain});
    page.At(284, 402, 44, 52).Add<IconButtonBasicSmallBack>();

    Heading(page, 474, "Opciones de respuesta, con su resultado");
    // Option rows step by 70, 60 high with a gap of 10, which puts the wide one below at 640.
    Option(page, 20, 500, "the bread");
    Option(page, 136, 500, "a knife", OptionButton::Correct);
    Option(page, 252, 500, "garlic", OptionButton::Incorrect);
    Option(page, 20, 570, "a spoon", OptionButton::NearlyCorrect);
    Option(page, 136, 570, "a little garlic");
    // Keeps its place in the grid, so the sixth cell tests how a hidden option looks beside the
    // others.
    Option(page, 252, 570, "oculta").SetHidden(true);
    // As wide as three columns with their gaps, 3 × 103 + 2 × 13 = 335, with a text long enough to
    // test the wide template.
    page.At(20, 640, 335, 60)
        .Add<OptionButton>(OptionButton::Template::Wide)
        .SetData({.text = "She is going to buy a little garlic and a few tomatoes at the market"});
}

} // namespace Tavro::UI::Playground
