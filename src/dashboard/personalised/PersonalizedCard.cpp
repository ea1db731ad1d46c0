#include "dashboard/personalised/PersonalizedCard.h"

#include "core/localisation/LocalizationContext.h"
#include "core/text/TagReplacer.h"
#include "dashboard/shared/CardLook.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "lesson/FlowTutorialController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonBase.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float lockedPicture = 0.6f;
constexpr float roomForHint = 54;
constexpr Edges hint{14, 66, 273, 12};
constexpr float besideHint = 1.5f;
constexpr float belowTop = 0.8f; ///< where the current card comes to stand
constexpr float secondsUntilHint = 1;

} // namespace

PersonalizedCard::PersonalizedCard() = default;
PersonalizedCard::~PersonalizedCard() = default;

void PersonalizedCard::Look(Build b) {
    SimpleItemDashboard::Look(b);
    CourseMainInfoRect().rect.Fill(hint);
    drawn.Subscribe(life, [this] { seen.Set(true); });
}

void PersonalizedCard::Show(State next) {
    state = std::move(next);
    bool locked = !state.current && !state.completed;
    imageContainerFetched->endAlpha = locked ? lockedPicture : 1;
    UpdateState(state.completed, locked, state.image, TagReplacer::Strip().Replace(state.name.OrEmpty()));
    if (!state.onClick) badgeGroup->SetInteractable(false);
    if (!IsAvailable()) return;
    MakeRoomForHint();
    focusing = Focus();
}

bool PersonalizedCard::IsAvailable() const {
    return badgeGroup->Interactable();
}

void PersonalizedCard::MakeRoomForHint() {
    plate->SetStyle(Plate::activeCard);
    courseName->SetStyle(CardLook::name.Lines(2));
    courseName->node.Parent()->Get<VerticalGroup>()->SetPadding({0, 0, 0, roomForHint});
}

Routine PersonalizedCard::Focus() {
    co_await EndOfFrame();
    if (state.scrollRect) ScrollBelowTop(*state.scrollRect, node, belowTop);
    // The page is made long before it slides in.
    co_await First<bool>(seen, [](bool inSight) { return inSight; });
    co_await Seconds(secondsUntilHint);
    ShowHint();
}

void PersonalizedCard::ShowHint() {
    tutorialController->RemoveOldTips();
    tutorialController->ShowTooltipRight({.text = state.begun ? localizationContext->GetString("Continue")
                                                              : localizationContext->GetString("Let's go"),
                                          .target = CourseMainInfoRect(),
                                          .offset = {besideHint, 0},
                                          .showPrimaryClickIndicator = true});
}

void PersonalizedCard::OnClickCourse() {
    SimpleItemDashboard::OnClickCourse();
    if (auto click = state.onClick) click(); // it may destroy the card
}

} // namespace Tavro::UI
