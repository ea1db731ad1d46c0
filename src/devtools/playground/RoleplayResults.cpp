/*
 * Shows the panels that close a roleplay, in the states a learner can meet, and the form for
 * saying what went wrong. Each panel gets SetData first, and the feedback panel then gets its text
 * through SetFeedbackReceived, as a separate later step. TakeRoleplayFeedback plays a tap on such
 * a panel.
 */
#include "devtools/playground/Pages.h"
#include "engine/input/Input.h"
#include "exercises/roleplay/RoleplayBotResultCompletePanel.h"
#include "exercises/roleplay/RoleplayBotResultFeedbackPanel.h"
#include "lesson/screens/FeedbackForm.h"

namespace Tavro::UI::Playground {

void RoleplayResults(Build page) {
    Build panels = page.At(20, 100, 335, 0).Column({.gap = Space::cards});
    panels.Add<RoleplayBotResultCompletePanel>().SetData({});
    // The panel above gets empty data, while this one brings its own title and text, so the two
    // can be compared.
    panels.Add<RoleplayBotResultCompletePanel>().SetData(RoleplayBotResultCompletePanel::Data{
        "¡Buen esfuerzo! Hoy la conexión no nos ayudó", "Lo hiciste bien. Disculpa los problemas técnicos."});
    auto& feedback = panels.Add<RoleplayBotResultFeedbackPanel>();
    feedback.SetData({});
    feedback.SetFeedbackReceived("");
}

void RoleplayFeedback(Build page) {
    auto& panel = page.At(20, 100, 335, 0).Add<RoleplayBotResultFeedbackPanel>();
    panel.SetData({});
    // The text has both double and single asterisks, so the panel has two kinds of emphasis to
    // deal with.
    panel.SetFeedbackReceived(
        "**¡Muy bien!** Pediste lo que faltaba y ofreciste comprar el pan. La próxima vez "
        "prueba *I’ll buy* en lugar de *I buy*.");
}

void TakeRoleplayFeedback(Input& input) {
    // The middle of the page across, and 268 below its top edge: 406 - 268 = 138 upwards from the
    // centre.
    Vec2 button{0, 812 / 2 - 268};
    input.Down(1, button);
    input.Up(1, button);
}

void FormForFeedback(Build page) {
    page.Inset({}).Add<FeedbackForm>().SetData(
        {.title = "Tomamos nota", .description = "¿Quieres contarnos qué salió mal?"});
}

} // namespace Tavro::UI::Playground
