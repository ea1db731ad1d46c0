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
constexpr auto litBarOnNight = Colours::white.WithAlpha(0.3f);

} // namespace

void ScreenSkeleton::Look(Build b) {
    node.rect.Fill();
    canvasgroup = node.Add<Engine::Group>(0.f);

    // In the places of the splash's title and lists. Its picture ends above them.
    Build splash = b.Named("Lesson").Box();
    splash.At(0, 388, 375, 424, Hold::Rising).Plate({.fill = Colours::night});
    // Placed on the page and not in the bars' group, so the button's shape stays until the ground
    // fades.
    splash.At(32, 700, 311, 52, Hold::Bottom).Disc(barOnNight);
    Build texts = Bars(Style::Lesson, splash).At(0, 390, 375, 250, Hold::Rising).Box();
    // Counted from the box at 390, so this bar lies at 398 on the page.
    texts.At(32, 8, 120, bar).Disc(litBarOnNight);
    texts.At(32, 34, 180, 24).Disc(litBarOnNight);
    for (float top : {87.f, 157.f})
        texts.At(54, top, 70, bar).Disc(litBarOnNight);
    for (float top : {114.f, 184.f, 214.f})
        texts.At(74, top, 200, bar).Disc(litBarOnNight);
    texts.Add<SkeletonShimmer>(SkeletonShimmer::Style{.onNight = true});

    // In those of an exercise: picture, sentence, answer.
    Build exercise = b.Named("Exercise").Plate(Plate::page);
    exercise.At(32, 700, 311, 52, Hold::Bottom).Disc(Colours::track);
    Build question = Bars(Style::Exercise, exercise);
    question.At(98.5f, 138.5f, 178, 178, Hold::Centre).Disc(Colours::track);
    question.At(82, 340.5f, 211, bar, Hold::Centre).Disc(Colours::track);
    question.At(122, 394.5f, 131, bar, Hold::Centre).Disc(Colours::track);
    question.Add<SkeletonShimmer>();

    // In those of a graded text: title, score, text, advice.
    Build result = b.Named("GradedText").Plate(Plate::page);
    result.At(20, 266, 335, 240, Hold::Top).Plate(Plate::textPanel);
    Build grade = Bars(Style::GradedText, result);
    grade.At(20, 123, 170, bar, Hold::Top).Disc(Colours::track);
    grade.At(20, 154, 230, bar, Hold::Top).Disc(Colours::track);
    grade.At(20, 182, 335, 40, Hold::Top).Disc(Colours::track);
    for (int line = 0; line < 6; ++line) {
        float width = line < 5 ? 295 - line % 3 * 24 : 130;
        grade.At(40, 300 + line * Type::graded.line, width, bar, Hold::Top).Disc(Colours::track);
    }
    grade.At(56, 538, 230, bar, Hold::Top).Disc(Colours::track);
    grade.Add<SkeletonShimmer>();
    SetData(Style::Lesson);
    node.SetActive(false);
}

/// They have to leave the page before what stands below it appears.
Build ScreenSkeleton::Bars(Style of, Build page) {
    Build box = page.Box();
    box.Target().Add<Mask>(); // it slides beside another page
    pages[size_t(of)] = {page, box.Target().Add<Engine::Group>()};
    return box;
}

void ScreenSkeleton::SetData(Style next) {
    style = next;
    for (auto& page : pages)
        page.ground->SetActive(&page == &pages[size_t(style)]);
}

void ScreenSkeleton::Show() {
    // An unfinished fade works on the same alphas, so its slot is emptied before they go back to
    // 1.
    fade = Tween();
    node.SetActive(true);
    canvasgroup->SetAlpha(1);
    canvasgroup->blocksTouches = true;
    pages[size_t(style)].bars->SetAlpha(1);
}

void ScreenSkeleton::Hide(std::function<void()> onGone) {
    // Touches pass from the first moment of the fade, not after its 0.3 seconds.
    canvasgroup->blocksTouches = false;
    Sequence out;
    // The bars take the first 0.15 seconds, and all the rest the second.
    out.Append(DOFade(*pages[size_t(style)].bars, 0, fadeSeconds / 2));
    out.Append(DOFade(*canvasgroup, 0, fadeSeconds / 2));
    Change(fade, out.OnComplete([this, onGone = std::move(onGone)] {
        // Switched off before the callback, so that a callback that shows the skeleton again isn't
        // undone.
        node.SetActive(false);
        if (onGone) onGone();
    }));
}

} // namespace Tavro::UI
