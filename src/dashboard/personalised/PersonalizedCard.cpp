/*
 * Shows one item of a practice day as completed, current or locked. Show passes the state on to
 * the base class; whether the badge can then be tapped decides if the card gets room for a hint
 * and an invitation.
 */
#include "dashboard/personalised/PersonalizedCard.h"

#include "core/text/TagReplacer.h"
#include "dashboard/shared/CardLook.h"
#include "dashboard/shared/Invitation.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonBase.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float lockedPicture = 0.6f;
constexpr float roomForHint = 54;
constexpr Edges hint{14, 66, 273, 12};

} // namespace

void PersonalizedCard::Look(Build b) {
    SimpleItemDashboard::Look(b);
    CourseMainInfoRect().rect.Fill(hint);
}

void PersonalizedCard::Show(State state) {
    onClick = std::move(state.onClick);
    // A completed card isn't locked, even when another one is current.
    bool locked = !state.current && !state.completed;
    imageContainerFetched->endAlpha = locked ? lockedPicture : 1;
    UpdateState(state.completed, locked, state.image, TagReplacer::Strip().Replace(state.name.OrEmpty()));
    // Has to come before the test below, as IsAvailable reads this very flag.
    if (!onClick) badgeGroup->SetInteractable(false);
    if (!IsAvailable()) return;
    MakeRoomForHint();
    invitation->begun = state.begun;
    invitation->Extend(state.scrollRect);
}

bool PersonalizedCard::IsAvailable() const {
    return badgeGroup->Interactable();
}

void PersonalizedCard::MakeRoomForHint() {
    plate->SetStyle(Plate::activeCard);
    courseName->SetStyle(CardLook::name.Lines(2));
    courseName->node.Parent()->Get<VerticalGroup>()->SetPadding({0, 0, 0, roomForHint});
}

void PersonalizedCard::OnClickCourse() {
    SimpleItemDashboard::OnClickCourse();
    // Called through a local copy, since the member would be destroyed along with the card while
    // it still runs.
    if (auto click = onClick) click(); // it may destroy the card
}

} // namespace Tavro::UI
