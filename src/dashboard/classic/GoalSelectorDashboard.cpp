#include "dashboard/classic/GoalSelectorDashboard.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/classic/GoalSelectorIndicator.h"
#include "dashboard/classic/GoalSelectorItem.h"
#include "dashboard/classic/GoalSelectorTabButton.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "media/pictures/ImageUrlResolver.h"
#include "session/state/DashboardState.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/Listeners.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float pageWidth = 375;
constexpr float groupHeight = 280;
constexpr float tabGap = 28;
// Where a fling is as good as over, and the share of its time that the learner has to wait for the slide.
constexpr float slowest = 1;
constexpr float shareOfFling = 0.35f;
constexpr float longestDelay = 0.1f;
constexpr float longestSlide = 0.45f;

} // namespace

// ---- Decision

Snap SnapTarget(float position, float speed, float rate, float pitch, int count) {
    auto nearest = [&](float x) {
        float cards = std::clamp(-x / pitch, 0.f, float(std::max(count - 1, 0)));
        return int(std::ceil(cards - 0.5f));
    };
    float pace = std::abs(speed);
    if (pace <= slowest) return {nearest(position), 0, 0};
    float decay = std::log(rate);
    float duration = std::log(slowest / pace) / decay * shareOfFling;
    float distance = std::copysign((slowest - pace) / decay, speed);
    return {nearest(position + distance), std::min(duration, longestDelay), std::min(duration, longestSlide)};
}

// ---- What it shows

void GoalSelectorDashboard::Look(Build b) {
    node.Add<LayoutElement>().SetPreferred({pageWidth, groupHeight});
    b.At(Space::cardMargin, 0, Space::cardWidth, 26).Translated(Type::h2, Tr("Choose your goal"));

    Build tabs = b.At(0, 30, pageWidth, Space::touch).Named("Tabs").Box();
    Build tabRow =
        tabs.Row({.height = Space::touch, .padding = Edges::Sides(Space::cardMargin, 0), .gap = tabGap});
    tabsContent = tabRow;
    tabsArea = ScrollSideways(tabs, tabRow);

    Build strip = b.At(0, 84, pageWidth, 176).Named("Goals").Box();
    // The last card, too, can stand at the left.
    float after = pageWidth - GoalSelectorItem::pitch - Space::cardMargin;
    Build cards = strip.Row({.height = 176, .padding = {Space::cardMargin, 0, after, 0}});
    panelContent = cards;
    scrollRect = ScrollSideways(strip, cards);
    strip.Target().Add<DragListener>().SetData(
        {.onBegin = [this] { StopSlide(); }, .onEnd = [this] { OnReleased(); }});

    indicator = b.At(0, 274, pageWidth, 6).Add<GoalSelectorIndicator>();
}

void GoalSelectorDashboard::SetData(Data next) {
    data = std::move(next);
    for (auto& goal : data.goals)
        if (std::ranges::find(goalGroups, *goal->level) == goalGroups.end())
            goalGroups.push_back(*goal->level);
    CreateTabs();
    CreateContent();
    int active = IndexOf(dashboardState->activeGoal.Get());
    indicator->SetData({.goalCount = int(data.goals.size()), .activeIndex = active});
    MoveToFocus(dashboardState->activeGoal.Get());
}

void GoalSelectorDashboard::CreateTabs() {
    for (auto level : goalGroups) {
        int index = int(tabButtons.size());
        auto& tab = tabButtonFactory->Create(*tabsContent);
        tab.SetData(
            {.tabIndex = index, .level = level, .active = index == 0, .onTabChanged = [this](int chosen) {
                 ChangeCurrentTab(chosen);
             }});
        tabButtons.emplace_back(tab);
    }
}

void GoalSelectorDashboard::CreateContent() {
    for (auto& goal : data.goals) {
        bool active = goal->id == dashboardState->activeGoal.Get();
        auto& item = goalItemFactory->Create(*panelContent);
        item.SetData({.id = goal->id,
                      .title = goal->name.OrEmpty(),
                      .progressText = GoalProgressText(*goal, active),
                      .completed = IsCompleted(*goal),
                      .activeNow = active,
                      .imageUrl = imageUrlResolver->UrlForImage(goal->background),
                      .onImageClicked = [this](int id) { OnImageClicked(id); }});
        goalSelectorItems.emplace_back(item);
    }
}

int GoalSelectorDashboard::IndexOf(int goalId) const {
    auto found = std::ranges::find(data.goals, goalId, [](auto& goal) { return goal->id; });
    return found == data.goals.end() ? -1 : int(found - data.goals.begin());
}

// ---- Taps and flings

void GoalSelectorDashboard::OnImageClicked(int goalId) {
    MoveToFocus(goalId);
    if (goalId == dashboardState->activeGoal.Get())
        goalSelectorItems[size_t(IndexOf(goalId))]->StartActiveNowAnimation();
    else if (auto callback = data.onChangeGoal)
        callback(goalId);
}

void GoalSelectorDashboard::ChangeCurrentTab(int index) {
    UpdateTab(index);
    auto first =
        std::ranges::find(data.goals, goalGroups[size_t(index)], [](auto& goal) { return *goal->level; });
    MoveToFocus((*first)->id);
}

void GoalSelectorDashboard::UpdateTab(int index) {
    for (size_t i = 0; i < tabButtons.size(); ++i)
        tabButtons[i]->SetActive(int(i) == index);
    ShowTab(tabButtons[size_t(index)]->node);
}

/// Learners with goals on many levels have more tabs than fit.
void GoalSelectorDashboard::ShowTab(const Node& tab) {
    const Rectangle& window = tabsArea->Viewport().rect;
    float distance = tab.rect.BoundsIn(window).Centre().x - window.Box().Centre().x;
    float share = NormalizeScrollDistance(*tabsArea, Axis::Horizontal, distance);
    if (share == 0) return;
    tabsArea->Stop();
    float position = std::clamp(tabsArea->Horizontal() + share, 0.f, 1.f);
    tabsSlide = Play(To(*tabsArea, &ScrollArea::Horizontal, &ScrollArea::SetHorizontal, position,
                        animationParams->goalSelectorSlideDuration)
                         .Ease(animationParams->goalSelectorSlideEase));
}

void GoalSelectorDashboard::OnReleased() {
    float speed = -scrollRect->Velocity().x; // the area counts the window's way, not the cards'
    Snap snap = SnapTarget(panelContent->rect.Position().x, speed, scrollRect->deceleration,
                           GoalSelectorItem::pitch, int(data.goals.size()));
    if (data.goals.empty()) return;
    int goalId = data.goals[size_t(snap.index)]->id;
    if (snap.delay <= 0) return MoveToFocus(goalId);
    slide =
        Play(Sequence().Interval(snap.delay).OnComplete([=, this] { MoveToFocus(goalId, snap.duration); }));
}

void GoalSelectorDashboard::MoveToFocus(int goalId, float duration) {
    int index = IndexOf(goalId);
    if (index < 0) return;
    scrollRect->Stop();
    float seconds = duration > 0 ? duration : animationParams->goalSelectorSlideDuration;
    Change(slide, DOMoveX(*panelContent, -GoalSelectorItem::pitch * float(index), seconds)
                      .Ease(animationParams->goalSelectorSlideEase)
                      .OnComplete([this, index] {
                          auto group = std::ranges::find(goalGroups, *data.goals[size_t(index)]->level);
                          UpdateTab(int(group - goalGroups.begin()));
                          indicator->SetActiveGoal(index);
                      }));
}

} // namespace Tavro::UI
