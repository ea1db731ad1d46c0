/*
 * Turns the exercises of one day into a column of lesson buttons below the day's heading. SetData
 * works out from the current step and the lesson's status whether a button is active, completed or
 * locked. Lesson later finds a button again by its step.
 */
#include "dashboard/personalised/SkillBasedWeekOneDashboardItemGroupComponent.h"

#include "core/text/TagReplacer.h"
#include "dashboard/shared/DayHeading.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/layout/LinearGroup.h"
#include "lesson/screens/SkillAreas.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;
using Group = SkillBasedWeekOneDashboardItemGroupComponent;

static constexpr float titleToItems = 8;

void Group::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, DayHeading::above, 0, 0}, .spacing = titleToItems});
    title = b.Add<DayHeading>();
    buttonParent =
        b.Column({.padding = Edges::Sides(Space::cardMargin, 0), .gap = SkillBasedLessonButton::gap});
}

void Group::SetData(Data next) {
    title->SetData(next.itemGroup->id, next.itemGroup->title.OrEmpty());
    std::vector<Ref<WeekOneDashboardItem>> items;
    // Other kinds of items are dropped here, because the loop below reads `exerciseFlow` without a
    // check.
    std::ranges::copy_if(next.itemGroup->items, std::back_inserter(items), [](auto& item) {
        return item->itemType == WeekOneDashboardItemItemType::ExerciseFlow;
    });

    for (auto& item : items) {
        auto& lesson = item->exerciseFlow->lesson;
        auto& area = lesson->skillArea;
        std::string name = TagReplacer::Strip().Replace(lesson->title.OrEmpty());
        // Having no area at all is a different case from NotDefined. A lesson without an area
        // shows its own name as the title and no description, while NotDefined marks a revision.
        bool isRevision = area == SkillArea::NotDefined;
        bool active = item->step == next.currentStep;
        // A revision counts as completed once the current step has passed it: with step 4 current,
        // a revision at step 3 is done and one at step 5 isn't.
        bool completed = lesson->status == LessonStatus::Completed ||
                         (isRevision && item->step < next.currentStep); // it has no status of its own
        // A lesson is locked when it is neither active nor completed and hasn't been started, so
        // one in progress stays open even off the current step. The last button is found among the
        // filtered items, so dropped ones don't count. Each button gets its own copy of the start
        // function and the lesson.
        Build(*buttonParent)
            .Add<SkillBasedLessonButton>()
            .SetData({.title = area ? localizationContext->GetString(SkillAreaName(*area)) : name,
                      .description = isRevision ? localizationContext->GetString("What you learned so far")
                                     : area     ? name
                                                : "",
                      .icon = SkillAreaIcon(area.Or(SkillArea::NotDefined)),
                      .step = item->step,
                      .completed = completed,
                      .locked = !active && !completed && lesson->status == LessonStatus::NotStarted,
                      .activeLesson = active,
                      .lessonStarted = lesson->status == LessonStatus::InProgress,
                      .useSparkle = area == SkillArea::RoleplayBot,
                      .leadsOn = item != items.back(),
                      .onClick = [start = next.onStartExercise, lesson] { start(lesson); }});
    }
}

SkillBasedLessonButton* Group::Lesson(int step) const {
    // Searches the buttons that SetData has made, so before that there is nothing to find.
    auto lessons = buttonParent->GetInChildren<SkillBasedLessonButton>();
    auto found = std::ranges::find(lessons, step, &SkillBasedLessonButton::Step);
    return found == lessons.end() ? nullptr : *found;
}

} // namespace Tavro::UI
