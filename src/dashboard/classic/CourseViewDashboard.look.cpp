#include "dashboard/classic/CourseViewDashboard.h"
#include "dashboard/classic/ProgressionWorm.h"
#include "dashboard/shared/CardLook.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float width = Space::cardWidth;
constexpr float textWidth = 295;
constexpr Vec2 hint{30, -39}; ///< clear of the longest name

} // namespace

void CourseViewDashboard::Look(Build b) {
    node.rect.SetSize(CardLook::size);
    plate = b.Fill(Plate::card);
    // While the card opens, its lower part must not cover the next one.
    Build inside = b.Named("Inside").Box();
    inside.Target().Add<Mask>();
    LookOfPicture(inside);
    LookOfBadge(inside);
    LookOfDetails(inside);
    mainInfoRect = b.Pin({0, 1}, CardLook::size, hint).Named("MainInfo").Box();
}

void CourseViewDashboard::LookOfPicture(Build b) {
    Build window = b.Pin({0, 1}, CardLook::size).Named("Picture").Box();
    maskRect = window;
    mask = window.Target().Add<Mask>(Corners::All(Radius::card));
    imageContainerFetched = window.Pin({0.5f, 1}, {width, CardLook::pictureHeight}, {0, CardLook::pictureUp})
                                .Add<ImageContainerFetched>();
    gradient = window.Fill({.gradient = CardLook::fade}).node.Add<Engine::Group>();
}

void CourseViewDashboard::LookOfBadge(Build b) {
    Build closed = b.Pin({0, 1}, CardLook::size).Named("Badge").Box();
    badgeGroup = closed.Target().Add<Engine::Group>();
    Build texts = CardLook::Texts(closed);
    courseName = texts.Text(CardLook::name);
    lessonProgress = texts.Text(Type::small.In(Colours::slate));
    courseCompletedTickmark = CardLook::Tick(b);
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
