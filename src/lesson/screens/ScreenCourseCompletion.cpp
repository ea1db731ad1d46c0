/*
 * Shows that a course is finished, with a celebration, the course's name, the lesson count and a
 * button to go on. Look builds the parts empty, and SetData fills them and starts the badge and
 * the sound, each with its own delay.
 */
#include "lesson/screens/ScreenCourseCompletion.h"

#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "lesson/screens/Celebration.h"

namespace Tavro::UI {

void ScreenCourseCompletion::Look(Build b) {
    SetPage(celebrationPage);
    // The badge sits near the drawing's lower edge and hangs over it: its rim of 100 ends at 92 +
    // 216 + 50 = 358, above the texts at 384.
    celebration = b.At(37.5f, 92, 300, 220, Hold::Top).Add<Celebration>("course-complete", Vec2{150, 216});
    Build all = b.At(32, 384, 311, 163, Hold::Top).Box().Column({.gap = 4});
    all.Target().Add<ShrinkToFit>();
    courseName = all.Text(Type::bodyBold.In(Colours::blue).Centred());
    Build texts = all.Column({.gap = 8});
    texts.Translated(Type::title.Centred(), Tr("You completed the course!"));
    lessonProgress = texts.Text(Type::small.In(Colours::slate).Centred());
    texts.Translated(Type::body.In(Colours::slate).Centred(),
                     Tr("Great work. Everything you learned here comes back in your next lessons."));
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenCourseCompletion::SetData(Data next) {
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = next.onClickedContinue});
    courseName->SetPlainText(next.courseName);
    // Progress is read without a check, so callers must pass one. With 12 of 12 the line reads
    // "Lesson 12/12".
    lessonProgress->SetText(localizationContext->GetString("Lesson {0}/{1}", next.progress->numerator,
                                                           next.progress->denominator));
    constexpr float badgeDelay = 0.5f;
    celebration->Begin(badgeDelay);
    PlayCourseComplete();
}

Routine ScreenCourseCompletion::PlayCourseComplete() {
    constexpr float soundDelay = 1.2f;
    // The badge starts after 0.5 seconds, so the sound follows it by 0.7.
    co_await Seconds(soundDelay);
    audioEffectController->PlayCourseComplete();
}

} // namespace Tavro::UI
