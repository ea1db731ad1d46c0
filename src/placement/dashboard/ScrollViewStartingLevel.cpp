#include "placement/dashboard/ScrollViewStartingLevel.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/TutorialTracker.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "lesson/FlowTutorialController.h"
#include "placement/dashboard/StartingLevelViewDashboard.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {
namespace {

constexpr float roomAtTheEnd = 80; ///< for the hint below the button
constexpr float secondsBeforeHandOver = 0.3f;

} // namespace

void ScrollViewStartingLevel::Look(Build b) {
    goalsContainer = LookOfPage(b, roomAtTheEnd);
}

void ScrollViewStartingLevel::OnCreated() {
    ScrollViewBase::OnCreated();
    localizationContext->uiLanguage.Changes(life, [this](auto&) {
        if (view) CreateContent();
    });
}

Handle<Node> ScrollViewStartingLevel::GoalImage() const {
    return view ? view->GoalImage() : nullptr;
}

Handle<ButtonText> ScrollViewStartingLevel::ContinueButton() const {
    return view ? Handle<ButtonText>(view->ContinueButton()) : nullptr;
}

// ---- Content

void ScrollViewStartingLevel::CreateItems(Data next) {
    data = std::move(next);
    CreateContent();
}

void ScrollViewStartingLevel::CreateContent() {
    handingOver = Tween();
    tutorialController->RemoveOldTips();
    goalsContainer->DestroyChildren();
    Build content(*goalsContainer);
    if (data.version == 1)
        view = content.Add<StartingLevelViewDashboard>();
    else
        view = content.Add<StartingLevelViewDashboardV2>();
    view->SetData({.page = StartingLevelPage(data.dashboard, data.state, data.version, data.selectedId),
                   .version = data.version,
                   .picture = data.dashboard ? data.dashboard->dashboardImage : nullptr,
                   .onStartCourse = data.onStartExercise,
                   .onStartPostFlow = data.onStartPostFlow});
    if (IsHandOverDue()) return PrepareHandOver();

    view->ShowHint();
    if (data.version < 8 && tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::DashboardTutorial))
        tavroAnalytics->ShowTutorial(TutorialType::DashboardTutorial);
    bool hasBegun = data.state && data.state->step > 0;
    if (hasBegun)
        ScrollTo(view->GetCourseRect(view->Page().current));
    else
        SetScrollPos(1);
}

void ScrollViewStartingLevel::ScrollTo(Node& target) {
    Page().RebuildLayout();
    ScrollToMiddle(target);
}

// ---- From the part just done to the next

bool ScrollViewStartingLevel::IsHandOverDue() const {
    int done = view->Page().justDone;
    return done != handedOver && view->LessonButton(done);
}

void ScrollViewStartingLevel::PrepareHandOver() {
    auto& old = *view->LessonButton(view->Page().justDone);
    old.SetStateActive();
    if (auto* next = view->LessonButton(view->Page().current)) next->SetStateLocked();
    ScrollTo(old.node);
    HandOver();
}

void ScrollViewStartingLevel::OnReady() {
    ready = true;
    HandOver();
}

void ScrollViewStartingLevel::HandOver() {
    if (!ready || !view || !IsHandOverDue()) return;
    handedOver = view->Page().justDone;
    Node& next = view->GetCourseRect(view->Page().current);
    Sequence story = ScrollViewBase::HandOver(*view->LessonButton(handedOver), next);
    story.PrependInterval(secondsBeforeHandOver);
    story.Call([this] { view->ShowHint(); });
    handingOver = Play(story);
}

} // namespace Tavro::UI
