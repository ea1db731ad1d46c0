/*
 * Shows one fixed page in place of the questions. StartQuestionnaire builds it on the first call,
 * sets the header for it and moves to it; no answer is read or stored.
 */
#include "onboarding/questionnaire/QuestionnaireNotice.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/theme/Art.h"
#include "ui/widgets/Header.h"

namespace Tavro::UI {

void ScreenQuestionnaireNotice::Look(Build b) {
    b.At(67.5f, 140, 240, 240, Hold::Top)
        .Picture(Fit::Cover, Corners::All(Radius::sheet))
        .Show(node.stage.container.Get<UI::Art>()->Get("lesson-book"));
    Build texts = b.At(32, 412, 311, 0, Hold::Top).Column({.gap = 8});
    texts.Translated(Type::title, Tr("This part isn't ready yet"));
    texts.Translated(Type::body.In(Colours::slate),
                     Tr("Soon you'll tell us here what you want to learn. If you have an account that has "
                        "answered the questions, go back and log in."));
}

void QuestionnaireNotice::StartQuestionnaire(bool) {
    // Made once and kept: a later start finds the handle set and shows the same page again.
    if (!page) {
        page = Build(data.sceneContainer->node).Add<ScreenQuestionnaireNotice>();
        data.sceneContainer->SetAsChild(page->node);
    }
    data.header->ShowWholeHeader(true);
    data.header->Buttons().ShowBack(true);
    data.header->Progress().Show(false);
    // A second start while the page is already showing must not move to it again.
    if (data.slidingScreenContainer->ActiveScreen() != Handle<Screen>(page)) data.moveToScreen(*page);
}

} // namespace Tavro::UI
