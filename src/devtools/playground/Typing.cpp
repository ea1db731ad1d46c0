/*
 * Shows the gap in "or{ang}e" in each of its states, from empty to revealed, and plays typing into
 * two of them. Gap builds one labelled row and returns its input, on which Gaps then sets the
 * state. TypeIntoGaps relies on the focus that Gaps leaves behind, so it must run after it.
 */
#include "devtools/playground/Pages.h"
#include "engine/input/Input.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "exercises/typing/ChunkInput.h"
#include "exercises/typing/GradedGap.h"

namespace Tavro::UI::Playground {
namespace {

/// "or{ang}e", with its state beside it.
ChunkInput& Gap(Build rows, const char* state, std::function<void()> onSubmit = {}) {
    Build row = rows.Row({.height = Space::touch});
    // A fixed width for the label makes every "or" start at the same place, however long the
    // state's name is.
    row.Text(Type::small.In(Colours::slate), state).node.Add<LayoutElement>().SetPreferredWidth(160);
    Label& before = row.Text(Type::answer, "or");
    auto& gap = row.Add<ChunkInput>(ChunkStyle{.plateHeight = 36, .inside = 3, .outside = 1, .isGap = true});
    row.Text(Type::answer, "e");
    // The least width is measured with the label for "or", whose type is also that of the answer.
    // An empty gap is therefore as wide as "ang" and gives no narrower hint.
    gap.SetData({.longestText = 26,
                 .leastWidth = before.PreferredSizeOf("ang").x,
                 .doOnSubmit = std::move(onSubmit)});
    return gap;
}

} // namespace

void Gaps(Build page) {
    page.At(20, 48, 335, 35).Text(Type::title, "Huecos");
    Build rows = page.At(20, 100, 335, 0).Column({.gap = 8});
    auto& typing = Gap(rows, "Al escribir");
    // This gap has the focus at first, and submitting it passes the focus to the one above. That
    // one must exist already, since the callback holds a reference to it.
    Gap(rows, "Escrito", [&typing] { typing.ActivateInput(); }).ActivateInput();
    Gap(rows, "Vacío");

    // Grades each answer against "ang" and leaves the colouring to the result's marked text: "eng"
    // has a wrong letter and "a" lacks two.
    auto judge = [](const char* answer) { return GradeGap(answer, "ang", {}, 1, false); };
    Gap(rows, "Correcto").ShowCorrectAnswer(judge("ang").marked);
    Gap(rows, "Con mayúscula").ShowCorrectAnswer(judge("Ang").marked);
    Gap(rows, "Con errores").ShowWrongAnswer(judge("eng").marked);
    Gap(rows, "Faltan letras").ShowWrongAnswer(judge("a").marked);
    // Nothing is graded here, the answer itself is handed over.
    Gap(rows, "Revelado").ShowCorrectAnswer("ang", true);

    page.At(32, 560, 311, 48).Add<ChunkInput>().SetData({.longestText = 26});
}

void TypeIntoGaps(Input& input) {
    // "ang" goes into the second gap, Enter moves on to the first, and "an" stays there unsent, so
    // one gap is seen finished and one half typed.
    input.Type("ang");
    input.Press(KeyPress{Key::Enter});
    input.Type("an");
}

} // namespace Tavro::UI::Playground
