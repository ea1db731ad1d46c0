/*
 * Fills the result widgets of the level test with fixed texts, one function for each page. Nothing
 * here is computed or kept: the widgets get their data once and run their own animations.
 */
#include "devtools/playground/Pages.h"
#include "engine/draw/Shape.h"
#include "lesson/screens/Celebration.h"
#include "placement/widgets/AnimatedSkillLevelElements.h"
#include "placement/widgets/LogoProgressAnimationController.h"
#include "placement/widgets/PronunciationResultField.h"
#include "placement/widgets/SkillIconGroup.h"

namespace Tavro::UI::Playground {

void SkillLevels(Build page) {
    page.Fill(celebrationPage);
    page.At(20, 184, Space::cardWidth, 0)
        .Add<AnimatedSkillLevelElements>()
        .SetData({{"Vocabulario", "Intermedio alto"},
                  {"Gramática", "Básico"},
                  {"Lectura", "Intermedio"},
                  {"Escritura", "Intermedio"},
                  {"Escucha", "Básico"},
                  {"Habla", "Intermedio"}},
                 "Intermedio", "Este es tu nivel general. Tu programa empieza aquí y llega hasta avanzado.");
}

void LogoProgress(Build page) {
    // The upper logo is started with an empty callback for its end, the lower one is marked as
    // done at once, so the page shows the progress beside its final state.
    page.At(32, 140, Space::textWidth, 184).Add<LogoProgressAnimationController>().SetData([] {});
    page.At(32, 400, Space::textWidth, 50).Add<LogoProgressAnimationController>().MarkAsDone();
}

void TestedSkills(Build page) {
    Build column = page.At(32, 120, Space::textWidth, 0).Column({.width = Space::textWidth, .gap = 12});
    column.Add<SkillIconGroup>().SetData(
        {"Vocabulary", "Grammar", "Reading", "Writing", "Listening", "Speaking"});
    // An empty box as a spacer: with the column's gap of 12 on both sides, 12 + 20 + 12 leaves 44
    // before the first result.
    column.Sized(Space::textWidth, 20).Box();
    column.Add<PronunciationResultField>().SetData({"z", "Lo dices muy bien"});
    column.Add<PronunciationResultField>().SetData(
        {"th", "Todavía se confunde con otro sonido, y es normal"});
}

} // namespace Tavro::UI::Playground
