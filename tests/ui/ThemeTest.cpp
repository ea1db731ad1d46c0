/*
 * Checks how a layout drawn for a display 812 high, with safe edges of 44 and 34, is carried over
 * to other displays, and how the builder, text styles and animation durations behave. OnScreen is
 * tested as plain arithmetic first, then through a built plate whose display changes under it.
 * Column sizes are read after the stage has advanced, since that is when the layout has been
 * worked out.
 */
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/theme/AnimationSpeedupCheck.h"
#include "ui/theme/Build.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

TEST(Hold, KeepsThingsWhereTheyBelongOnOtherScreens) {
    struct Case {
        const char* what;
        Span drawn;
        Hold hold;
        Span expected;
    };
    // A screen of 667 without safe edges, as old phones have.
    for (auto& c : std::initializer_list<Case>{
             {"title", {180, 70}, Hold::Top, {136, 70}},
             {"main button", {700, 52}, Hold::Bottom, {589, 52}},
             {"answer in the exercise block", {376.5f, 48}, Hold::Centre, {304, 48}},
             {"what would reach the top bar", {100, 60}, Hold::Centre, {38, 49.5f}},
             {"lines of a dialogue above its words", {102, 458}, Hold::TopCentre, {58, 429.5f}},
             {"picture at the top, which gives way", {0, 332.5f}, Hold::TopCentre, {0, 260}},
             {"text below it", {332.5f, 419.5f}, Hold::CentreBottom, {260, 381}},
             {"picture behind the status bar keeps its lower edge", {0, 460}, Hold::Top, {0, 416}},
             {"sheet still reaches 20 below the screen", {352, 480}, Hold::Bottom, {241, 446}},
             {"menu panel", {0, 812}, Hold::TopBottom, {0, 667}},
             {"lists keep their room", {475, 209}, Hold::Rising, {364, 209}},
             {"in a column", {700, 52}, Hold::Column, {700, 52}},
         }) {
        EXPECT_EQ(OnScreen(c.drawn, c.hold, 667, 0, 0), c.expected) << c.what;
        // On the display it was drawn for, no kind of hold may change anything.
        EXPECT_EQ(OnScreen(c.drawn, c.hold, 812, 44, 34), c.drawn) << c.what << " as drawn";
    }
    // The display is 84 higher, and here the top stays while the height grows: 209 + 84 = 293.
    EXPECT_EQ(OnScreen({475, 209}, Hold::Rising, 896, 44, 34), (Span{475, 293}))
        << "and have more on long ones";
}

TEST(Hold, FollowsTheScreen) {
    ToolkitStage stage;
    auto& plate = Build(stage.Root()).At(32, 700, 311, 52, Hold::Bottom).Fill(Plate::card);
    EXPECT_EQ(plate.node.rect.CanvasCentre(), (Vec2{0, 406 - 726}));
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    // The same plate has moved without being built again. Its place is now 589 to 641, whose
    // middle is 615, and canvas coordinates count upwards from the display's middle.
    EXPECT_EQ(plate.node.rect.CanvasCentre(), (Vec2{0, 667 / 2.f - 615}));
}

TEST(Build, AColumnIsAsHighAsItsPartsAndTextsTakeItsWidth) {
    ToolkitStage stage;
    Build column = Build(stage.Root()).Column({.width = 200, .padding = Edges::All(20), .gap = 10});
    Label& first = column.Text(Type::body.Centred(), "Hola");
    Label& second = column.Text(Type::body, "Elegiremos lecciones para ti, cada día");
    Shape& disc = column.Sized(24, 24).Disc(Colours::blue);
    stage.Advance();
    EXPECT_EQ(first.node.rect.Size(), (Vec2{160, 24}));
    // 200 less 20 of padding on both sides leaves 160, in which the longer text needs two lines of
    // 24.
    EXPECT_EQ(second.node.rect.Size(), (Vec2{160, 48}));
    EXPECT_EQ(disc.node.rect.Size(), (Vec2{24, 24}));
    EXPECT_EQ(column.Target().rect.Size(), (Vec2{200, 20 + 24 + 10 + 48 + 10 + 24 + 20}));
}

TEST(Build, AScrolledColumnCanBeDragged) {
    ToolkitStage stage;
    Build content = Build(stage.Root()).Scroll();
    for (int i = 0; i < 60; ++i)
        content.Text(Type::h2, "Línea " + std::to_string(i));
    stage.Advance();
    EXPECT_EQ(content.Target().rect.Size(), (Vec2{375, 60 * 26}));
    EXPECT_TRUE(stage.Sees("Línea 1"));
    stage.DragFrom({0, -200}, {0, 400});
    EXPECT_FALSE(stage.Sees("Línea 1"));
    EXPECT_TRUE(stage.Sees("Línea 40"));
}

TEST(TextStyles, TextsFindTheOnesTheyName) {
    ToolkitStage stage;
    struct Case {
        const char* name;
        TagStyle look;
    };
    for (auto& [name, look] :
         {Case{"SemiBold", {.weight = 600}}, Case{"ReadingBold", {.weight = 600}},
          Case{"Italic", {.italic = true}},
          Case{"Text_Paragraph_Blue__Regular", {.colour = Colours::blue, .weight = 400}}}) {
        auto text = ParseMarkup("<style=" + std::string(name) + ">Hola</style>", StyleSheet::Default());
        EXPECT_EQ(text.text, "Hola") << name;
        TagStyle found = text.runs.at(0).style;
        // The expected looks name no alpha, so the one found is left out of the comparison.
        found.alpha.reset();
        EXPECT_TRUE(found == look) << name;
    }
}

TEST(AnimationSpeedupCheck, ReplacesEveryDuration) {
    ToolkitStage stage;
    auto& check = *stage.container.Get<AnimationSpeedupCheck>();
    EXPECT_EQ(check.UseOrSpeedup(10), 10);
    stage.container.Get<UserPreferences>()->shouldSpeedupAnimations.Set(true);
    EXPECT_EQ(check.UseOrSpeedup(10), 0.25f);
    // Durations are replaced, not capped: one shorter than 0.25 becomes longer.
    EXPECT_EQ(check.UseOrSpeedup(0.1f), 0.25f);
}

} // namespace
} // namespace Tavro::UI
