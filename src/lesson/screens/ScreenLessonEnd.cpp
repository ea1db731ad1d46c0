/*
 * Ends a lesson with a summary, the ticked lists of what it covered and a button to go on. SetData
 * fills the texts, adds a card for each list that has points, and starts the celebration and a
 * delayed sound. The button goes through OnCompleteLesson, which drops the sound before it calls
 * back. The practice day page only translates its data into the same form.
 */
#include "lesson/screens/ScreenLessonEnd.h"

#include "lesson/screens/Celebration.h"
#include "lesson/screens/LessonSummary.h"
#include "ui/widgets/BulletPointList.h"

namespace Tavro::UI {

void ScreenLessonEnd::Look(Build b) {
    SetPage(celebrationPage);
    summary = b.Inset({}).Add<LessonSummary>();
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenLessonEnd::SetData(Data next) {
    onClickedContinue = std::move(next.onClickedContinue);
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = [this] { OnCompleteLesson(); }});
    auto& progress = next.progress;
    // Without progress the detail is empty, and the summary then hides that line.
    summary->SetTexts({.name = next.courseName,
                       .title = localizationContext->GetString("{0} complete", next.lessonName),
                       .detail = progress ? localizationContext->GetString(
                                                "Lesson {0}/{1}", progress->numerator, progress->denominator)
                                          : ""});
    // The cards are appended to what the summary already holds, so a second SetData on the same
    // page would add them again.
    if (auto& splash = next.sessionSplash) {
        AddList(splash->review, localizationContext->GetString("Review"));
        AddList(splash->news, localizationContext->GetString("New"));
    }
    constexpr float badgeDelay = 0.5f;
    summary->Celebrate(badgeDelay);
    delayedLessonCompleteSound = PlayLessonComplete();
}

void ScreenLessonEnd::AddList(const Model::List<Model::Text>& points, std::string heading) {
    if (points.empty()) return;
    BulletPointList::Data data{.title = std::move(heading), .done = true};
    // Here the review and the new points are all marked as done, as the lesson is over.
    for (auto& point : points)
        data.points.push_back(ReplaceTags(point.OrEmpty(), {}, true));
    Build(summary->Lists()).Add<BulletPointList>(BulletPointList::Ground::Card).SetData(std::move(data));
}

Routine ScreenLessonEnd::PlayLessonComplete() {
    constexpr float soundDelay = 0.9f;
    co_await Seconds(soundDelay);
    audioEffectController->PlayLessonComplete();
}

void ScreenLessonEnd::OnCompleteLesson() {
    delayedLessonCompleteSound = Routine();
    // Calls a copy, because the callback may replace onClickedContinue or remove this page while
    // it runs.
    if (auto callback = onClickedContinue) callback();
}

// ---- ScreenLessonEndPD

void ScreenLessonEndPD::SetData(Data next) {
    // The day takes the place of the course's name and the day's lessons that of the progress. Day
    // 2 with lesson 3 of 5 gives "Practice day 2" above the title and "Lesson 3/5" below it.
    ScreenLessonEnd::SetData(
        {.courseName = localizationContext->GetString("Practice day {0}", next.practiceDay),
         .lessonName = std::move(next.lessonName),
         .progress = Model::Make(Model::Progress{next.lessonNumber, next.lessonNumberMax}),
         .onClickedContinue = std::move(next.onClickedContinue),
         .sessionSplash = std::move(next.sessionSplash)});
}

} // namespace Tavro::UI
