#include "lesson/screens/ScreenLessonEnd.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "lesson/screens/Celebration.h"
#include "ui/widgets/BulletPointList.h"

namespace Tavro::UI {
namespace {

constexpr float badgeDelay = 0.5f;
constexpr float soundDelay = 0.9f;
constexpr float roomForShadow = 12;

} // namespace

void ScreenLessonEnd::Look(Build b) {
    SetPage(celebrationPage);
    celebration = b.At(47.5f, 92, 280, 220, Hold::Top).Add<Celebration>("lesson-complete", Vec2{140, 110});
    Build texts = b.At(32, 328, 311, 80, Hold::Top).Box().Column({.gap = 4});
    texts.Target().Add<ShrinkToFit>();
    Build names = texts.Column({.gap = 2});
    courseName = names.Text(Type::bodyBold.In(Colours::blue).Centred());
    lessonCompleteTitle = names.Text(Type::h1.Centred());
    lessonProgress = texts.Text(Type::small.In(Colours::slate).Centred());
    content =
        b.At(0, 430 - roomForShadow, 375, 270, Hold::TopBottom)
            .Scroll({.padding = {Space::cardMargin, roomForShadow, Space::cardMargin, 2 * roomForShadow},
                     .gap = Space::cards});
    b.At(0, 676, 375, 12, Hold::Bottom)
        .Fill({.gradient = Gradient{Colours::white.WithAlpha(0), Colours::white}})
        .solid = false;
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenLessonEnd::SetData(Data next) {
    onClickedContinue = std::move(next.onClickedContinue);
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = [this] { OnCompleteLesson(); }});
    courseName->SetPlainText(next.courseName);
    lessonProgress->node.SetActive(bool(next.progress));
    if (auto& progress = next.progress) {
        lessonProgress->SetText(
            localizationContext->GetString("Lesson {0}/{1}", progress->numerator, progress->denominator));
    }
    lessonCompleteTitle->SetText(localizationContext->GetString("{0} complete", next.lessonName));

    content->DestroyChildren();
    if (auto& splash = next.sessionSplash) {
        AddList(splash->review, localizationContext->GetString("Review"), true);
        AddList(splash->news, localizationContext->GetString("New"), false);
    }
    content->RebuildLayout();

    celebration->Begin(badgeDelay);
    delayedLessonCompleteSound = PlayLessonComplete();
}

void ScreenLessonEnd::AddList(const Model::List<Model::Text>& points, std::string heading, bool review) {
    if (points.empty()) return;
    BulletPointList::Data data{.title = std::move(heading), .done = true, .review = review};
    for (auto& point : points)
        data.points.push_back(ReplaceTags(point.OrEmpty(), {}, true));
    Build(*content).Add<BulletPointList>(BulletPointList::Ground::Card).SetData(std::move(data));
}

Routine ScreenLessonEnd::PlayLessonComplete() {
    co_await Seconds(soundDelay);
    audioEffectController->PlayLessonComplete();
}

void ScreenLessonEnd::OnCompleteLesson() {
    delayedLessonCompleteSound = Routine();
    if (auto callback = onClickedContinue) callback();
}

// ---- ScreenLessonEndPD

void ScreenLessonEndPD::SetData(Data next) {
    ScreenLessonEnd::SetData(
        {.lessonName = std::move(next.lessonName),
         .progress = Model::Make(Model::Progress{next.lessonNumber, next.lessonNumberMax}),
         .onClickedContinue = std::move(next.onClickedContinue),
         .sessionSplash = std::move(next.sessionSplash)});
    courseName->SetText(localizationContext->GetString("Practice day {0}", next.practiceDay));
}

} // namespace Tavro::UI
