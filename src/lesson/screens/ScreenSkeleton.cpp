#include "lesson/screens/ScreenSkeleton.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/Waiting.h"

namespace Tavro::UI {
namespace {

constexpr float fadeSeconds = 0.3f;
constexpr float bar = 12;
constexpr auto barOnNight = Colours::white.WithAlpha(0.14f);
constexpr float shimmerOnNight = 0.15f;

} // namespace

void ScreenSkeleton::Look(Build b) {
    node.rect.Fill();
    canvasgroup = node.Add<Engine::Group>(0.f);

    // In the places of the splash's title, lists and button.
    Build night = b.Named("Lesson").Box();
    lesson = night;
    Build texts = night.At(0, 384, 375, 428, Hold::Rising).Plate({.fill = Colours::night});
    texts.At(32, 14, 120, bar).Disc(barOnNight);
    texts.At(32, 40, 180, 24).Disc(barOnNight);
    for (float top : {93.f, 163.f})
        texts.At(54, top, 70, bar).Disc(barOnNight);
    for (float top : {120.f, 190.f, 220.f})
        texts.At(74, top, 200, bar).Disc(barOnNight);
    night.At(32, 700, 311, 52, Hold::Bottom).Disc(barOnNight);
    Build light = texts.Box();
    light.Target().Add<Engine::Group>(shimmerOnNight);
    light.Add<SkeletonShimmer>();

    // In those of an exercise: picture, sentence, answer.
    Build page = b.Named("Exercise").Plate(Plate::page);
    exercise = page;
    page.At(98.5f, 138.5f, 178, 178, Hold::Centre).Disc(Colours::track);
    page.At(82, 340.5f, 211, bar, Hold::Centre).Disc(Colours::track);
    page.At(122, 394.5f, 131, bar, Hold::Centre).Disc(Colours::track);
    page.At(32, 700, 311, 52, Hold::Bottom).Disc(Colours::track);
    page.Add<SkeletonShimmer>();

    // In those of a graded text: title, score, panel, advice.
    Build result = b.Named("GradedText").Plate(Plate::page);
    gradedText = result;
    gradedText->Add<Mask>(); // it slides beside another page
    result.At(20, 123, 170, bar, Hold::Top).Disc(Colours::track);
    result.At(20, 154, 230, bar, Hold::Top).Disc(Colours::track);
    result.At(20, 182, 335, 40, Hold::Top).Disc(Colours::track);
    Build panel = result.At(20, 266, 335, 240, Hold::Top).Plate(Plate::textPanel);
    for (int line = 0; line < 6; ++line)
        panel.At(20, 34 + line * Type::graded.line, line < 5 ? 295 - line % 3 * 24 : 130, bar)
            .Disc(Colours::track);
    result.At(56, 538, 230, bar, Hold::Top).Disc(Colours::track);
    result.Add<SkeletonShimmer>();
    SetData(Style::Lesson);
    node.SetActive(false);
}

void ScreenSkeleton::SetData(Style style) {
    lesson->SetActive(style == Style::Lesson);
    exercise->SetActive(style == Style::Exercise);
    gradedText->SetActive(style == Style::GradedText);
}

void ScreenSkeleton::Show() {
    fade = Tween();
    node.SetActive(true);
    canvasgroup->SetAlpha(1);
    canvasgroup->blocksTouches = true;
}

void ScreenSkeleton::Hide(std::function<void()> onGone) {
    canvasgroup->blocksTouches = false;
    Change(fade, DOFade(*canvasgroup, 0, fadeSeconds).OnComplete([this, onGone = std::move(onGone)] {
        node.SetActive(false);
        if (onGone) onGone();
    }));
}

} // namespace Tavro::UI
