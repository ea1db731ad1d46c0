/*
 * Lays out the smaller widgets by hand on seven pages that do not depend on one another. Each page
 * adds a widget at a fixed place, gives it data and then puts it in the state to be seen. Short
 * local lambdas repeat what differs only in place, text or colour. Places given to At count from
 * the upper left of a page 375 wide, while places given to a moving widget count from the middle
 * with y upwards.
 */
#include "devtools/playground/Pages.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/controls/OptionButton.h"
#include "ui/overlays/Spinner.h"
#include "ui/widgets/AnimatedLogo.h"
#include "ui/widgets/AnimatedTextDots.h"
#include "ui/widgets/BulletPointList.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/Divider.h"
#include "ui/widgets/FlowLayoutGroup.h"
#include "ui/widgets/Header.h"
#include "ui/widgets/HorizontalSectionSwitcher.h"
#include "ui/widgets/ListLabels.h"
#include "ui/widgets/Snackbar.h"
#include "ui/widgets/Sparkle.h"
#include "ui/widgets/SwipeIndicator.h"
#include "ui/widgets/TimePicker.h"
#include "ui/widgets/Waiting.h"

namespace Tavro::UI::Playground {

void ProgressAndMessages(Build page) {
    auto& header = page.Add<Header>();
    // The header gets its data before it is shown and before its progress moves.
    header.SetData({});
    header.ShowWholeHeader(true);
    header.Progress().AnimateProgressTo(0.4f);

    // Two bars of 155 at 20 and 200 end at 175 and 355, which keeps a margin of 20 on both sides
    // of the page.
    auto bar = [&](float x, float progress, Colour colour) {
        auto& made = page.At(x, 130, 155, 8).Add<ProgressPrimaryHorizontal>();
        made.SetColor(colour);
        made.SetProgress(progress);
    };
    bar(20, 0.6f, Colours::barBlue);
    bar(200, 0.4f, Colours::reviewRed);

    page.At(20, 160, 86, 86).Add<ProgressPrimaryCircular>().SetProgress(0.86f);
    // The first circle keeps its own colour and only this one is given another, so both cases are
    // visible.
    auto& second = page.At(124, 160, 86, 86).Add<ProgressPrimaryCircular>();
    second.SetProgress(0.45f);
    second.SetColor(Colours::lightBlue);

    auto& percentages = page.At(32, 270, 311, 40).Add<ProgressBarWithPercentages>();
    percentages.SetProgress(0.5f);

    // Takes y from the top edge and turns it into a distance from the middle: 360 becomes 46 and
    // 640 becomes -234. Each message has a Snackbar of its own, because one strip could show only
    // one text at a time.
    auto message = [&](float y, const char* text, SnackbarType type) {
        auto& strip = page.Add<Snackbar>();
        strip.SetData(text, type);
        strip.ShowAndAnimate(Vec2{0, 812 / 2 - y});
    };
    message(360, "Listo, quedó guardado", SnackbarType::InfoGreen);
    message(418, "Llegaste al límite de tiempo", SnackbarType::Warning);
    message(476, "Lección lista para hoy", SnackbarType::InfoBlue);
    // The others stand 58 apart, but this one is much longer, so it gets a place of its own
    // further down.
    message(640,
            "No pudimos guardar tu grabación. Revisa tu conexión a internet y vuelve a intentarlo en unos "
            "minutos",
            SnackbarType::Error);

    // Three sparkles of 32 and two gaps of 12 fill the 120 exactly. A fourth would need a wider
    // row.
    Build stars = page.At(235, 181, 120, 44).Row({.gap = 12});
    for (auto state : {Sparkle::State::Active, Sparkle::State::Completed, Sparkle::State::Locked})
        stars.Add<Sparkle>(32.f).SetState(state);

    // The hint moves 200 to the right and 60 upwards, over and over.
    page.Add<SwipeIndicator>().ShowLooping({-100, -180}, {100, -120});
}

void Lists(Build page) {
    // A dark ground for the three lists whose marked words have light colours. Their places are
    // relative to this plate, which starts at the page's corner.
    Build night = page.At(0, 0, 375, 330).Plate({.fill = Colours::night});
    auto& review = night.At(54, 70, 289, 0).Add<BulletPointList>();
    // The colour of the example sits as a tag inside the text itself, while reviewColor is handed
    // over as a value of its own.
    review.SetData({.title = "Repaso",
                    .points = {"Pedir algo: <color=#FF9090>Could I have...?</color>"},
                    .review = true,
                    .reviewColor = Colours::reviewRed});
    auto& fresh = night.At(54, 140, 289, 0).Add<BulletPointList>();
    fresh.SetData({.title = "Nuevo",
                   .points = {"Ingredientes: <color=#86B8E6>flour, garlic</color>",
                              "Cantidades: <color=#86B8E6>a little, a few</color>"}});
    auto& done = night.At(54, 240, 289, 0).Add<BulletPointList>();
    // Asks for the animation and then starts it with ShowDone. The card below is done as well, but
    // without either, so it shows the finished state at rest.
    done.SetData({.title = "Repaso", .points = {"Pedir algo"}, .done = true, .doneAnimation = true});
    done.ShowDone();

    auto& card = page.At(20, 350, 335, 0).Add<BulletPointList>(BulletPointList::Ground::Card);
    card.SetData({.title = "Nuevo",
                  .points = {"Ingredientes: flour, garlic", "Cantidades: a little, a few"},
                  .done = true});

    Build texts = page.At(32, 490, 311, 0).Column({.gap = 10});
    texts.Add<LabelBulletpoint>().SetData(
        {.text = "Practicas diez minutos al día, cuando mejor te quede y desde donde quieras"});
    texts.Add<Divider>();
    // The caller gives the number, the label does not count. Adding a point in between means
    // renumbering those after it.
    texts.Add<LabelNumberedPoint>().SetData({.text = "Escucha la frase completa", .number = 1});
    texts.Add<LabelNumberedPoint>().SetData({.text = "Repítela en voz alta", .number = 2});
    // The larger size is tried on both a numbered and a bulleted point, since number and bullet
    // have to go with the text.
    texts.Add<LabelNumberedPoint>().SetData({.text = "En letras más grandes", .number = 3, .fontSize = 24});
    texts.Add<LabelBulletpoint>().SetData({.text = "En letras más grandes", .fontSize = 24});
}

void Pickers(Build page) {
    Build parts = page.At(20, 120, 335, 0).Column({.gap = 40});
    // Two days are chosen and three are wanted, so one more tap reaches the count that doneText
    // speaks of.
    parts.Add<DayPicker>().SetData({.title = "Elige tres días para practicar",
                                    .days = {0, 2},
                                    .targetDayCount = 3,
                                    .doneText = "¡Perfecto! Tres días a la semana"});
    // Five past seven: both parts have a single digit, which shows how the picker writes small
    // numbers.
    parts.Add<TimePicker>().SetData({.title = "¿A qué hora te avisamos?", .initialTime = {7, 5}});
}

void Loading(Build page) {
    Build card = page.At(20, 120, 335, 140).Plate(Plate::card).Box();
    // The mask sits on the card's own node, so the shimmer added inside it later is cut off at the
    // rounded corners.
    card.Target().Add<Mask>(Corners::All(Radius::card));
    // Raised by 20 before each use, so the lines stand at 50, 70 and 90. Each is 12 high, which
    // leaves 8 between them.
    int y = 30;
    for (float width : {180.f, 280.f, 240.f})
        card.At(24, float(y += 20), width, 12).Disc(Colours::track);
    // Added after the lines, since it has to pass over them.
    card.Add<SkeletonShimmer>();

    Label& dots = page.At(32, 300, 311, 30).Text(Type::h2.Centred(), "Preparando tu lección...");
    // Goes on the label's own node, because the dots it animates are the three at the end of that
    // text.
    dots.node.Add<AnimatedTextDots>(AnimatedTextDots::Style{.fontWeight = 600});

    Build ring = page.At(165, 500, 44, 44).Box();
    // Only a quarter of the ring is filled. A full one would look the same at every angle, and its
    // turning could not be seen.
    ring.Ring(Colours::blue, Colours::skyDeep, 4).SetAmount(0.25f);
    ring.Target().Add<SpinnerRotator>();
    // This factory is asked for by name, so the container must have a Spinner factory bound as
    // "spinner" before the page is built.
    page.Target().stage.container.Get<Factory<Spinner>>("spinner")->Create(page).Show(page);
}

void Chips(Build page) {
    const char* words[] = {"I", "would", "like", "a", "little", "garlic", "please"};
    float y = 100;
    // The same seven words in each group, so only the alignment differs. The groups start at 100,
    // 300 and 500, and their height of 160 leaves 40 between them.
    for (Align align : {Align::UpperLeft, Align::UpperCentre, Align::UpperRight}) {
        Node& group = page.At(20, y, 335, 160).Box();
        group.Add<FlowLayoutGroup>(FlowStyle{.spacingX = 8, .spacingY = 8, .align = align});
        for (const char* word : words)
            Build(group).Add<OptionButton>(OptionButton::Template::Stretch).SetData({.text = word});
        y += 200;
    }
}

void LogoCurtain(Build page) {
    auto& logo = page.Add<AnimatedLogo>();
    page.At(32, 700, 311, 52, Hold::Bottom)
        .Add<ButtonText>()
        .SetData({.text = "Abrir", .onPointerClicked = [&logo] {
                      // SetAndAnimate waits in the callback of Inverse, so the second movement
                      // does not begin before the first has reported its end. Both lambdas hold a
                      // reference to the logo, which the page has to keep for as long as the
                      // button can be tapped.
                      logo.Inverse([&logo] { logo.SetAndAnimate(nullptr, 1, 0); });
                  }});
}

void TwoSections(Build page) {
    // Returns the disc and not the text, because the switcher is told below which item of each
    // side to hide. 157.5 centres a disc of 60 on a side 375 wide.
    auto fill = [](Build side, const char* text, Colour colour) -> Node& {
        side.At(32, 24, 311, 0).Text(Type::body.In(Colours::slate), text);
        return side.At(157.5f, 120, 60, 60).Disc(colour).node;
    };
    auto& sections = page.At(0, 100, 375, 300).Add<HorizontalSectionSwitcher>();
    Node& sun = fill(sections.LeftSide(), "Así salió tu conversación.", Colours::sun);
    Node& sky = fill(sections.RightSide(), "Así puede salir. El disco llega al final.", Colours::skyDeep);
    // The left item comes first and the right one second, like the sides themselves. Swapped, each
    // side would be given the other's disc.
    sections.SetHideItems(sun, sky);
    sections.SetData({.leftText = "Tu conversación", .rightText = "Ejemplo"});

    // The toggle alone, without sections to move, and switched off.
    auto& locked = page.At(20, 440, 335, 44).Add<LineToggle>();
    locked.SetData({.leftText = "Tu conversación", .rightText = "Ejemplo"});
    locked.SetInteractable(false);
}

} // namespace Tavro::UI::Playground
