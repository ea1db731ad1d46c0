/*
 * Builds a day's heading and, below it, a column with a card for each exercise or page to read in
 * the group. Look sets up the empty frame; SetData fills it in the order of the items and keeps
 * the card whose step is the current one, so that the layout can lead the learner there through
 * ActiveItem.
 */
#include "dashboard/personalised/WeekOneDashboardItemGroupComponent.h"

#include "dashboard/personalised/PersonalizedDashboardInfoItem.h"
#include "dashboard/personalised/PersonalizedDashboardItem.h"
#include "dashboard/shared/DayHeading.h"
#include "engine/layout/LinearGroup.h"

namespace Tavro::UI {

using namespace Model;

static constexpr float headingToCards = 12;

void WeekOneDashboardItemGroupComponent::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, DayHeading::above, 0, 0}, .spacing = headingToCards});
    title = b.Add<DayHeading>();
    cardParent = b.Column({.padding = Edges::Sides(Space::cardMargin, 0), .gap = Space::cards});
}

void WeekOneDashboardItemGroupComponent::SetData(Data next) {
    title->SetData(next.itemGroup->id, next.itemGroup->title.OrEmpty());
    Build cards(*cardParent);
    for (auto& item : next.itemGroup->items) {
        bool active = item->step == next.currentStep;
        Handle<PersonalizedCard> card;
        if (item->itemType == WeekOneDashboardItemItemType::ExerciseFlow) {
            auto& lesson = item->exerciseFlow->lesson;
            auto& made = cards.Add<PersonalizedDashboardItem>();
            made.SetData({.lesson = lesson,
                          .activeLesson = active,
                          .completed = lesson->status == LessonStatus::Completed,
                          .onStartExercise = next.onStartExercise});
            card = made;
        } else if (item->itemType == WeekOneDashboardItemItemType::InfoFlow) {
            auto& made = cards.Add<PersonalizedDashboardInfoItem>();
            // The item's place alone decides here, not a status: with currentStep 3, step 2 is
            // completed, step 3 active and step 4 neither.
            made.SetData({.item = item->infoFlow,
                          .activeItem = active,
                          .completed = item->step < next.currentStep,
                          .onStartInfoFlow = next.onInfoFlow});
            card = made;
        }
        // An item of another type gets no card, so activeItem stays null even if its step matches.
        if (active) activeItem = card;
    }
}

} // namespace Tavro::UI
