/*
 * Shows tappable words in one panel and tappable phrases in another, each with a translation, and
 * plays a tap on both. Each panel hands its group a list made by say and a tooltip made by the
 * page. TouchWord relies on where the panels stand, so moving them means changing its places too.
 */
#include "devtools/playground/Pages.h"
#include "engine/input/Input.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/roleplay/HighlightedClickableTextGroup.h"

namespace Tavro::UI::Playground {

void UsefulWords(Build page) {
    auto say = [](const char* text, const char* translation) {
        // The audio is an empty object and not a null reference, so the groups have something to
        // hold for each text.
        return Make(Model::TranslatableTextWithAudio{
            .text = text, .translation = translation, .audio = Make(Model::Audio{})});
    };
    // Each call makes a new tooltip, so the words and the phrases do not share one. It is added to
    // the page and not to a panel, and is set up with the page before any group receives it.
    auto tooltip = [&]() -> NlpWritingCorrectionTooltip& {
        auto& made = page.Add<NlpWritingCorrectionTooltip>();
        made.SetData(page);
        return made;
    };
    Build panel = page.At(20, 200, 335, 0).Column({.plate = Plate::textPanel, .padding = Edges::All(20)});
    panel.Add<HighlightedClickableTextGroup>().SetData(
        {.words = {say("onion", "cebolla"), say("garlic", "ajo"), say("bread", "pan"), say("soup", "sopa"),
                   say("wooden spoon", "cuchara de madera"), say("oil", "aceite")},
         .tooltip = tooltip()});
    Build below = page.At(20, 400, 335, 0).Column({.plate = Plate::textPanel, .padding = Edges::All(20)});
    below.Add<HighlightedClickablePhrases>().SetData(
        {.phrases = {say("What do we need?", "¿Qué necesitamos?"),
                     say("I would rather buy the vegetables at the market.",
                         "Prefiero comprar las verduras en el mercado."),
                     say("See you at seven!", "¡Nos vemos a las siete!")},
         .tooltip = tooltip()});
}

void TouchWord(Input& input) {
    // Places count from the middle of the page with y upwards. The first is 242 below the top
    // edge, inside the panel that starts at 200, and the second is 431 below it, inside the one
    // that starts at 400.
    for (Vec2 place : {Vec2{-130, 812 / 2 - 242}, Vec2{-100, 812 / 2 - 431}}) {
        input.Down(1, place);
        input.Up(1, place);
    }
}

} // namespace Tavro::UI::Playground
