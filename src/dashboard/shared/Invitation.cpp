/*
 * Scrolls a card into view, waits until it has been drawn in sight, and then points a tooltip at
 * it. Drawing fires `drawn`, which sets `seen`, and the routine that `Extend` starts waits for
 * `seen` before it shows the hint.
 */
#include "dashboard/shared/Invitation.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"
#include "lesson/FlowTutorialController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

static constexpr float belowTop = 0.8f; // what comes before it stands above
static constexpr float secondsUntilHint = 1;
static constexpr float besideHint = 1.5f;

Invitation::Invitation(Node& rect) : rect(rect) {}

void Invitation::OnCreated() {
    // Nothing here sets it back to false: a card that was in sight once counts as seen for later
    // calls of `Extend`, too.
    drawn.Subscribe(life, [this] { seen.Set(true); });
}

/// A page is made long before it slides in. Then only the card's shadow reaches into sight.
void Invitation::Draw(Painter& painter) const {
    if (!painter.Visible().Intersect(node.rect.Box()).Empty()) drawn.Fire();
}

void Invitation::Extend(Handle<ScrollArea> scrollRect) {
    extending = ShowOnceSeen(scrollRect);
}

Routine Invitation::ShowOnceSeen(Handle<ScrollArea> scrollRect) {
    co_await EndOfFrame();
    if (scrollRect) ScrollBelowTop(*scrollRect, node, belowTop);
    co_await First<bool>(seen, [](bool inSight) { return inSight; });
    co_await Seconds(secondsUntilHint);
    Show();
}

void Invitation::Show() {
    Show(begun ? localizationContext->GetString("Continue") : localizationContext->GetString("Let's go"));
}

void Invitation::Show(std::string text) {
    // The node has to have a `ButtonBase`. While that can't be pressed, nothing happens at all,
    // and older tips stay where they are.
    if (!node.Get<ButtonBase>()->Interactable()) return;
    tutorialController->RemoveOldTips();
    tutorialController->ShowTooltipRight({.text = std::move(text),
                                          .target = rect,
                                          .offset = {besideHint, 0},
                                          .showPrimaryClickIndicator = true});
}

} // namespace Tavro::UI
