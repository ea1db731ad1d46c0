/*
 * Exercises small widgets one at a time on a page that covers the stage: pickers, lists, messages,
 * the header and looping animations. A test adds the widget, gives it data, moves the clock or the
 * finger, and compares positions, texts and callbacks. Many end by asking whether the stage still
 * needs a frame, because a widget that is hidden or done must let the display rest. Fake parts of
 * the device, such as its time dialog and clock, are driven directly by the tests.
 */
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/widgets/AnimatedLogo.h"
#include "ui/widgets/AnimatedTextDots.h"
#include "ui/widgets/BulletPointList.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/Header.h"
#include "ui/widgets/KeepsToTop.h"
#include "ui/widgets/ListLabels.h"
#include "ui/widgets/Snackbar.h"
#include "ui/widgets/SwipeIndicator.h"
#include "ui/widgets/TimePicker.h"
#include "ui/widgets/Waiting.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct WidgetsTest : testing::Test {
    ToolkitStage stage;
    Build page{stage.Root()};
};

TEST_F(WidgetsTest, WhatKeepsToTheTopReachesItWhileThePageIsPulledDown) {
    Build scrolled = page.Scroll({});
    // The ground is pinned to the top middle of the scrolled content, 260 high, so it spans 406
    // down to 146 at first.
    Node& ground = scrolled.Sized(375, 2000).Box().Pin({0.5f, 1}, {375, 260}).Box();
    ground.Add<KeepsToTop>();
    stage.Advance();
    auto edges = [&] {
        Rect box = ground.rect.BoundsIn(stage.Root().rect);
        return std::pair(std::lround(box.Top()), std::lround(box.y));
    };
    EXPECT_EQ(edges(), std::pair(406l, 146l));
    // The touch is sent step by step because the edges have to be read while the finger is still
    // down.
    stage.stage.input.Down(0, {0, 0});
    for (float way : {-20.f, -100.f, -300.f}) {
        stage.stage.input.Move(0, {0, way});
        stage.Advance();
    }
    EXPECT_EQ(edges().first, 406);
    // Only the lower edge follows the pull, by more than 100, so the ground is stretched rather
    // than moved.
    EXPECT_LT(edges().second, 46);
    stage.stage.input.Up(0, {0, -300});
    stage.Advance(2);
    EXPECT_EQ(edges(), std::pair(406l, 146l));
}

TEST_F(WidgetsTest, DayPickerTakesNoMoreThanItsTarget) {
    auto& picker = page.Add<DayPicker>();
    std::string told;
    picker.dayValid = [&](bool valid) { told += valid ? "yes " : "no "; };
    picker.SetData({.title = "Elige tres",
                    .days = {0, 2},
                    .targetDayCount = 3,
                    .targetDayCountSelectedCallback = [&] { told += "target "; },
                    .doneText = "Listo",
                    .replaceTagsCallback = [](const std::string& text) { return text + "!"; }});
    stage.Advance(0.1f);
    EXPECT_TRUE(stage.Sees("Elige tres!"));
    // Two of three days are not enough, so validity is told as "no " and the target callback stays
    // silent. The exchange empties the record for the next step.
    EXPECT_EQ(std::exchange(told, ""), "no no ");

    int changes = 0;
    picker.onChanged = [&] { ++changes; };
    auto badges = picker.node.GetInChildren<IconBadgeToggle>();
    stage.Tap("Vie");
    stage.Advance();
    EXPECT_TRUE(stage.Sees("Listo!"));
    // Friday is day 4 and the third one chosen. Validity is told before the target callback, and
    // the done text takes the title's place.
    EXPECT_EQ(std::exchange(told, ""), "yes target ");

    Node& title = picker.node.GetInChildren<Label>()[0]->node;
    float home = title.rect.Position().x;
    badges[5]->Toggle(true);
    stage.Advance(0.1f);
    EXPECT_NE(title.rect.Position().x, home);
    // This comes while the title is still shaking. A shake that took the present position for home
    // would leave the title displaced.
    badges[5]->Toggle(true);
    stage.Advance(0.6f);
    EXPECT_EQ(title.rect.Position().x, home);
    EXPECT_FALSE(badges[5]->IsToggled());
    EXPECT_THAT(picker.Days(), ElementsAre(0, 2, 4));
    EXPECT_EQ(changes, 1) << "one too many is none";
    EXPECT_TRUE(stage.Sees("Listo!"));
}

TEST_F(WidgetsTest, TimePickerAsksThePhone) {
    auto& picker = page.Add<TimePicker>();
    picker.SetData({.title = "¿A qué hora?", .initialTime = {7, 5}});
    stage.Advance();
    stage.Tap("07:05");
    EXPECT_EQ(stage.device.timeDialog.asked.back(), (TimeOfDay{7, 5}));
    // The clock format is switched with the dialog open, and the time chosen next is already
    // written in the new one.
    stage.device.timeDialog.uses24Hours = false;
    stage.device.timeDialog.choose({19, 30});
    stage.Advance();
    EXPECT_TRUE(stage.Sees("07:30 PM"));
    EXPECT_EQ(FormatTime({0, 5}, false), "12:05 AM");

    picker.ShowTimePicker();
    picker.node.Destroy();
    // The dialog answers after its picker is gone. There is nothing to compare: the answer must
    // simply reach no destroyed object.
    stage.device.timeDialog.choose({8, 0});
}

TEST_F(WidgetsTest, ListsMarkReviewAndWhatIsDone) {
    auto& list = page.Add<BulletPointList>();
    BulletPointList::Data data{.title = "Repaso",
                               .points = {"Uno", "Dos"},
                               .doneAnimation = true,
                               .review = true,
                               .reviewColor = Colours::reviewRed};
    list.SetData(data);
    auto bullets = [&] {
        int red = 0;
        for (auto* plate : list.node.GetInChildren<Shape>())
            red += plate->Fill() == Colours::reviewRed;
        return red;
    };
    EXPECT_EQ(bullets(), 2);
    auto* mark = list.node.FindChild("Mark")->Get<Engine::Group>();
    EXPECT_EQ(mark->Alpha(), 0);
    stage.Advance();
    list.ShowDone();
    stage.Advance(0.35f);
    EXPECT_EQ(mark->Alpha(), 1);
    // The mark has to be in its final place as well as fully visible when the animation ends.
    EXPECT_EQ(mark->node.rect.Position().y, 0);

    data.done = true;
    list.SetData(data);
    EXPECT_EQ(bullets(), 0);
    // Setting data again replaces the points; were they added to the old ones, there would be
    // four.
    EXPECT_EQ(list.node.GetInChildren<TalkingPoint>().size(), 2u);
}

TEST_F(WidgetsTest, MarksOfAListAreAsLargeAsItsLetters) {
    auto& point = page.Add<LabelNumberedPoint>();
    point.SetData({.text = "Escucha", .number = 3, .fontSize = 2 * UI::Type::lead.size});
    stage.Advance();
    auto labels = point.node.GetInChildren<Label>();
    auto heightOf = [](const Label& label) {
        // Heights are compared on the canvas, so that any scaling of the two labels counts.
        Rect box = label.CharacterBox(0);
        return label.node.rect.ToCanvas({0, box.Top()}).y - label.node.rect.ToCanvas({0, box.y}).y;
    };
    EXPECT_NEAR(heightOf(*labels.at(0)), heightOf(*labels.at(1)), 0.1f);
    Rect number = labels[0]->node.rect.Box();
    // The number's right edge may touch the text's left edge but not run into it, even at double
    // size.
    EXPECT_LE(labels[0]->node.rect.ToCanvas({number.Right(), 0}).x,
              labels[1]->node.rect.ToCanvas({labels[1]->node.rect.Box().x, 0}).x + 0.1f);
}

TEST_F(WidgetsTest, AMessageTakesTouchesOnlyWhileItIsSeen) {
    int clicks = 0;
    page.Add<ButtonText>().SetData({.text = "Listo", .onPointerClicked = [&] { ++clicks; }});
    auto clicksAfter = [&](float seconds) {
        stage.Advance(seconds);
        // This presses the middle of the display, where the button lies and where the message will
        // cover it.
        stage.stage.input.Down(1, {});
        stage.stage.input.Up(1, {});
        stage.Advance();
        return std::exchange(clicks, 0);
    };
    auto& message = page.Add<Snackbar>();
    message.SetData("Llegaste al límite de tiempo", SnackbarType::Warning);
    EXPECT_EQ(clicksAfter(0), 1);
    message.ShowAndAnimate(Vec2{});
    EXPECT_EQ(clicksAfter(1), 0);
    // About 3.4 seconds after it was shown, the message is gone and lets touches through to the
    // button again.
    EXPECT_EQ(clicksAfter(2.4f), 1);
}

TEST_F(WidgetsTest, AMessageIsAsHighAsItsText) {
    auto& message = page.Add<Snackbar>();
    auto height = [&](std::string_view text) {
        message.SetData(text, SnackbarType::Error);
        stage.Advance();
        return message.node.GetInChildren<Shape>().at(0)->node.rect.Height();
    };
    // One short line gives a height of 48. A long text makes the plate grow, past three lines'
    // worth here, and the same message is used for both.
    EXPECT_EQ(height("Sin conexión"), 48);
    std::string line = "No pudimos guardar tu grabación. ";
    EXPECT_GT(height(line + line + line), 3 * UI::Type::smallBold.line);
}

TEST_F(WidgetsTest, HeaderStandsBelowTheNotch) {
    auto& header = page.Add<Header>();
    int backs = 0;
    header.SetData({[&] { ++backs; }});
    stage.Advance();
    EXPECT_FALSE(stage.Sees("Back"));
    header.ShowWholeHeader(true);
    stage.Advance();
    EXPECT_FLOAT_EQ(header.GetHeight(), 100);
    stage.Tap("Back");
    EXPECT_EQ(backs, 1);

    header.Progress().RestoreCover();
    header.Progress().AnimateProgressTo(0.5f);
    // Progress and cover run at the same time; when both are done, the plate is switched off and
    // no frame is needed.
    header.Progress().AnimateCoverOut();
    stage.Advance(0.6f);
    EXPECT_FALSE(header.node.FindChild("Plate")->ActiveSelf());
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(WidgetsTest, SwipeIndicatorGoesTheWholeWay) {
    auto& indicator = page.Add<SwipeIndicator>();
    indicator.ShowOnce({0, 0}, {100, 0});
    // The indicator stands midway between the two points and is as wide as the distance between
    // them.
    EXPECT_EQ(indicator.node.rect.Position(), Vec2(50, 0));
    EXPECT_EQ(indicator.node.rect.Width(), 100);
    stage.Advance(1.55f);
    EXPECT_EQ(indicator.NormalizedState(), 1);
    stage.Advance(0.8f);
    EXPECT_FALSE(stage.stage.NeedsFrame());

    indicator.ShowLooping({0, 0}, {0, -100});
    // The way leads straight down, which is a turn of -90 from pointing right.
    EXPECT_EQ(indicator.node.rect.Rotation(), -90);
    stage.Advance(2.25f + 0.75f); // in the second round
    EXPECT_EQ(indicator.node.Get<Engine::Group>()->Alpha(), 1);
    EXPECT_GT(indicator.NormalizedState(), 0.5f);
}

TEST_F(WidgetsTest, LogoOpensAndCloses) {
    auto& logo = page.Add<AnimatedLogo>();
    logo.SetAndAnimate(nullptr, 1, 0);
    stage.Advance(1.4f);
    EXPECT_FALSE(logo.node.ActiveSelf());
    // The opened logo has switched itself off, and the same object is used again.
    logo.SetAndAnimate(nullptr, 1, 0);
    int closed = 0;
    // The closing begins before the opening has had any time, and must still end with both halves
    // in one place and a single call.
    logo.Inverse([&] { ++closed; });
    stage.Advance(0.6f);
    EXPECT_EQ(closed, 1);
    auto halves = logo.node.GetInChildren<Picture>();
    EXPECT_EQ(halves[0]->node.rect.CanvasCentre(), halves[1]->node.rect.CanvasCentre());
}

TEST_F(WidgetsTest, DotsHopOnlyWhileTheyAreSeen) {
    Label& label = page.Text(Type::body, "ab");
    label.node.Add<AnimatedTextDots>();
    // The dots are added to the label's own text, so they are characters 2 to 4 and the letters
    // before them keep still.
    EXPECT_EQ(label.Text(), "ab...");
    stage.Advance(0.3f);
    EXPECT_NEAR(label.Look(2).offset.y, 4, 0.3f);
    EXPECT_EQ(label.Look(1).offset.y, 0);
    stage.Advance(2); // it goes on
    EXPECT_TRUE(stage.stage.NeedsFrame());
    label.node.SetActive(false);
    stage.Advance();
    EXPECT_FALSE(stage.stage.NeedsFrame());

    Label& tooShort = page.Text(Type::body, "a b");
    tooShort.node.Add<AnimatedTextDots>();
    stage.Advance();
    // The first label is hidden by now, so only this one could ask for a frame.
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(WidgetsTest, DotsGoOnAfterALongFrame) {
    page.Text(Type::body, "ab").node.Add<AnimatedTextDots>();
    stage.Advance();
    // One frame arrives a whole minute late. The hops missed in between must not all be started at
    // once, so few tweens may be running.
    stage.device.clock.Advance(60);
    stage.stage.Frame();
    EXPECT_LE(stage.stage.motion.TweenCount(), 2u);
}

TEST_F(WidgetsTest, DotsTakeTurnsSoThatOneIsAlwaysUp) {
    Label& label = page.Text(Type::h2, "Leyendo...");
    label.node.Add<AnimatedTextDots>(AnimatedTextDots::InTurns(Type::h2));
    stage.Advance();
    // The dots of this text are characters 7 to 9. A turn takes 0.5 seconds, and after the last
    // dot the first has its turn again.
    for (int up : {7, 8, 9, 7}) {
        stage.Advance(0.25f);
        EXPECT_EQ(label.Look(up).colour, Colours::red);
        EXPECT_GT(label.Look(up).offset.y, 0);
        stage.Advance(0.25f);
        for (int dot : {7, 8, 9}) {
            // At the end of its turn a dot is still at its height of 4 while the others are down,
            // so there is no moment with none raised.
            EXPECT_NEAR(label.Look(dot).offset.y, dot == up ? 4 : 0, 0.3f) << dot << " while " << up;
        }
    }
    EXPECT_EQ(label.Look(9).colour, Colours::ink);
}

TEST_F(WidgetsTest, HiddenShimmersRest) {
    auto& shimmer = page.Add<SkeletonShimmer>();
    auto& ring = page.Box().Target().Add<SpinnerRotator>();
    stage.Advance(2.5f);
    EXPECT_TRUE(stage.stage.NeedsFrame());
    shimmer.node.SetActive(false);
    ring.node.SetActive(false);
    stage.Advance();
    EXPECT_FALSE(stage.stage.NeedsFrame());
    // Only the shimmer is switched on again, so the frame needed now is its doing and not the
    // ring's.
    shimmer.node.SetActive(true);
    stage.Advance();
    EXPECT_TRUE(stage.stage.NeedsFrame());
    // The shimmer stays active here; being beyond the display's side is enough to make it rest.
    page.Target().rect.SetX(Stage::canvasWidth + 1); // as on a page that waits for its turn
    stage.Advance(2);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

} // namespace
} // namespace Tavro::UI
