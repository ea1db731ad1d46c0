#include "dashboard/classic/CourseViewDashboard.h"
#include "dashboard/classic/ProgressionWorm.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float width = Space::cardWidth;
constexpr float closedHeight = 126;
constexpr float textWidth = 295;
constexpr float nameWidth = 176;
constexpr Gradient fromText{Colours::white, Colours::white.WithAlpha(0), 0, 0.5f, 0.74f};

} // namespace

void CourseViewDashboard::Look(Build b) {
    node.rect.SetSize({width, closedHeight});
    plate = b.Fill(Plate::card);
    // While the card opens, its lower part must not cover the next one.
    Build inside = b.Named("Inside").Box();
    inside.Target().Add<Mask>();
    LookOfPicture(inside);
    LookOfBadge(inside);
    LookOfDetails(inside);
    // Narrower than the card, so that a hint at its middle doesn't leave the screen.
    mainInfoRect = b.Pin({0, 1}, {256, closedHeight}).Named("MainInfo").Box();
}

void CourseViewDashboard::LookOfPicture(Build b) {
    Build window = b.Pin({0, 1}, {width, closedHeight}).Named("Picture").Box();
    maskRect = window;
    mask = window.Target().Add<Mask>(Corners::All(Radius::card));
    imageContainerFetched = window.Pin({0.5f, 1}, {width, 176}, {0, 25}).Add<ImageContainerFetched>();
    auto& fade = window.Fill({.gradient = fromText});
    gradient = fade.node.Add<Engine::Group>(0.8f);
}

void CourseViewDashboard::LookOfBadge(Build b) {
    Build closed = b.At(0, 0, width, closedHeight).Named("Badge").Box();
    badgeGroup = closed.Target().Add<Engine::Group>();
    closed.Fill({.corners = Corners::All(Radius::card),
                 .gradient = fromText}); // the picture's own is too weak for texts
    Build texts = closed.At(Space::cardMargin, 0, nameWidth, closedHeight)
                      .Column({.width = nameWidth,
                               .height = closedHeight,
                               .gap = Space::titleToText,
                               .align = Align::MiddleLeft});
    courseName = texts.Text(Type::h2.At(18, 24));
    lessonProgress = texts.Text(Type::small.In(Colours::slate));

    Build tick = b.At(286, 11, 38, 38).Named("Completed").Plate(Plate::Round(Colours::white));
    courseCompletedTickmark = tick;
    tick.Inset(Edges::All(3)).Disc(Colours::green);
    tick.Icon(Icons::right, Colours::white, 20);
}

void CourseViewDashboard::LookOfDetails(Build b) {
    Build open = b.At(Space::cardMargin, 192, textWidth, 0).Named("Details").Column({.width = textWidth});
    detailGroup = open.Target().Add<Engine::Group>(0.f);
    open.Target().Add<SizeListener>().resized.Subscribe(life, [this] { FitTexts(); });

    secondaryCourseName = open.Text(Type::h2);
    courseDescription =
        open.Column({.padding = {0, Space::titleToText, 0, 0}}).Text(Type::small.In(Colours::slate));

    Build lesson = open.Row({.padding = {0, 14, 0, 10}});
    secondaryLessonName = lesson.Text(Type::bodyBold);
    lesson.Spring();
    secondaryLessonProgress = lesson.Text(Type::small.In(Colours::slate));

    // The line is wider than the texts and is cut off by the card.
    progressionWorm =
        open.Sized(textWidth, 24).Box().Inset({-10, 0, -Space::cardMargin, 0}).Add<ProgressionWorm>();
    startYourLesson = open.Column({.padding = {0, 18, 0, 0}}).Add<ButtonText>();
    open.Target().SetActive(false);
}

} // namespace Tavro::UI
