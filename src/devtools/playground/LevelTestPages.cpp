/*
 * Turns items written as JSON into pages of the level test. Each function differs only in its
 * text; ShowItem parses it, has MakePage build the fitting screen and starts that screen.
 */
#include "devtools/playground/Pages.h"
#include "model/record/Record.h"
#include "placement/screens/MakePage.h"

namespace Tavro::UI::Playground {

/// As the backend describes it.
static void ShowItem(Build page, const char* json) {
    auto item = Model::FromJson<Model::StartingLevelItem>(json);
    auto& screen = MakePage(page, {.question = FlowItem(*item), .sltV4 = true});
    // This screen lies inside the gallery's page and is not slid in itself, so it is told here
    // that it has arrived.
    screen.OnAnimatedIn();
}

void LevelQuestion(Build page) {
    // A raw string, so quotes need no escapes; the text must not contain a closing bracket
    // directly followed by a quote.
    ShowItem(page, R"({
        "type": "LevelQuestion", "title": "¿Qué tal la lección?", "styleAttributes": ["showCompletionTick"],
        "description": "Tu respuesta nos ayuda a encontrar tu nivel. No hay respuestas malas.",
        "options": [{"id": 1, "description": "Fue muy fácil"}, {"id": 2, "description": "Justo para mí"},
                    {"id": 3, "description": "Todavía es difícil"}]})");
}

void SectionDone(Build page) {
    ShowItem(page, R"({
        "type": "InfoPrimary", "title": "¡Terminaste el primer día!", "styleAttributes": ["completionScreen"],
        "description": "Tu avance está a salvo.", "options": [{"id": 1, "description": "Continuar"}]})");
}

void FlowPage(Build page) {
    // The description keeps its #SKILL_LIST# marker, and the item brings no list of its own.
    ShowItem(page, R"({
        "type": "InfoOption", "title": "¿Cuánto tiempo tienes hoy?",
        "description": "Estas son las partes:#SKILL_LIST#",
        "options": [{"id": 1, "description": "Media hora o más"}, {"id": 2, "description": "Unos minutos"}]})");
}

} // namespace Tavro::UI::Playground
