/*
 * Stacks a garland, three lines of text and a scrolling area in one column, where callers put
 * their own lists through Lists. The garland's scale follows the height the column leaves to it,
 * so low screens shrink the drawing before the lists lose their room.
 */
#include "lesson/screens/LessonSummary.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "lesson/screens/Celebration.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr Vec2 garland{280, 220};
constexpr float aboveGarland = 32;
constexpr float belowGarland = 6;
constexpr float betweenParts = 10;
constexpr Vec2 textBox{Space::textWidth, 80};
constexpr float listsHeight = 270;
constexpr float roomForShadow = 12;

} // namespace

void LessonSummary::Look(Build b) {
    Build page =
        b.At(0, 60, 375, 628, Hold::TopBottom).Column({.gap = betweenParts, .align = Align::UpperCentre});
    Node& place = page.Named("Garland").Box();
    // Asks for 258 in height, 32 + 220 + 6, which the column may cut when the screen is low.
    place.Add<LayoutElement>().SetPreferred({garland.x, aboveGarland + garland.y + belowGarland});
    celebration = Build(place)
                      .Pin({0.5f, 0}, garland, {0, belowGarland})
                      .Add<Celebration>("lesson-complete", garland / 2);
    place.Add<SizeListener>().resized.Subscribe(life, [this] { FitGarland(); });

    Build texts = page.Sized(textBox.x, textBox.y).Box().Column({.gap = 4});
    texts.Target().Add<ShrinkToFit>();
    Build names = texts.Column({.gap = 2});
    name = names.Text(Type::bodyBold.In(Colours::blue).Centred());
    title = names.Text(Type::h1.Centred());
    detail = texts.Text(Type::small.In(Colours::slate).Centred());

    // The bottom padding is 24, twice the height of the fade below, so the last card can be
    // scrolled clear of it.
    lists = page.Scroll({.padding = {Space::cardMargin, roomForShadow, Space::cardMargin, 2 * roomForShadow},
                         .gap = Space::cards});
    // The lists keep at least 270 in height and take what is left over on tall screens.
    lists->Parent()->Add<LayoutElement>().SetMin({375, listsHeight}).SetFlexible({0, 1});
    b.At(0, 676, 375, 12, Hold::Bottom)
        .Fill({.gradient = Gradient{Colours::white.WithAlpha(0), Colours::white}})
        .solid = false;
}

void LessonSummary::FitGarland() {
    float room = celebration->node.Parent()->rect.Height() - belowGarland;
    // A place 258 high leaves 252, and the cap keeps the scale at 1. At 160 the room is 154, so
    // the scale is 0.7.
    celebration->node.rect.SetScale(std::min(1.f, room / garland.y));
}

void LessonSummary::SetTexts(const Texts& texts) {
    name->SetPlainText(texts.name);
    title->SetPlainText(texts.title);
    detail->SetPlainText(texts.detail);
    detail->node.SetActive(!texts.detail.empty());
}

void LessonSummary::Celebrate(float delay) {
    celebration->Begin(delay);
}

} // namespace Tavro::UI
