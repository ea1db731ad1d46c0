/*
 * Replaces the two steps that PracticeDay leaves open. The day's title moves up between the
 * greeting's title and its description, and lessons become either the base's cards or rows, as the
 * feature gate says. SetData of the base calls both steps after it has stored the data.
 */
#include "dashboard/personalised/PracticeDayV3.h"

#include "core/text/TagReplacer.h"
#include "dashboard/shared/HeaderOnTiles.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "lesson/screens/SkillAreas.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float dayToLine = 3;

void PracticeDayV3::LookOfGreeting(Build b) {
    Build texts = HeaderOnTiles(b).Column();
    texts.Text(Type::body.In(Colours::slate), GreetingTitle());
    texts.Text(Type::title, DayTitle());
    texts.Column({.padding = {0, dayToLine, 0, 0}})
        .Text(Type::small.In(Colours::slate), GreetingDescription());
}

void PracticeDayV3::AddLesson(Build column, const PersonalizedLesson& lesson, bool active) {
    if (!featureGates.IsPDv6plus()) return PracticeDay::AddLesson(column, lesson, active);

    // The base made the column with the gap for cards; each row sets the same narrower or wider
    // one for rows again.
    column.Target().Get<VerticalGroup>()->SetSpacing(SkillBasedLessonButton::gap);
    // Counts the rows so far, which is this lesson's index, as each lesson adds one child: the
    // third finds 2. It has to be read before the new row is added.
    size_t place = column.Target().ChildCount();
    auto before = data.lessons.begin();
    // The first lesson has nothing before it and is never locked. With done, open, open the second
    // is active and the third is locked.
    bool locked = !active && !std::all_of(before, before + place, [](auto& done) { return IsDone(*done); });
    column.Add<SkillBasedLessonButton>().SetData(
        {.title = TagReplacer::Strip().Replace(lesson->title.OrEmpty()),
         .icon = SkillAreaIcon(lesson->skillArea.Or(Model::SkillArea::NotDefined)),
         .completed = data.dayCompleted || IsDone(*lesson),
         .locked = locked && !data.dayCompleted,
         .activeLesson = active,
         .lessonStarted = active && lesson->status == Model::LessonStatus::InProgress,
         .leadsOn = place + 1 < data.lessons.size(),
         .scrollRect = data.scrollRect,
         .onClick = [start = data.onStartExercise, lesson] {
             if (start) start(lesson);
         }});
}

} // namespace Tavro::UI
