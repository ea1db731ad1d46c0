/*
 * Builds a strip with an icon and a text that rises into place, stays a while and fades out as it
 * rises further. SetData fills the strip and hides it, so it comes before ShowAndAnimate, which
 * plays the movement. Touches are blocked only from the start of the movement until the strip
 * begins to leave.
 */
#include "ui/widgets/Snackbar.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

#include <array>
#include <stdexcept>

namespace Tavro::UI {
namespace {

constexpr float leastHeight = 48;
constexpr float disc = 32;
constexpr float animationYOffset = 20;
constexpr float visibleTime = 3;
constexpr float fadeDuration = 0.3f;

struct StripStyle {
    Colour disc;
    const char* icon;
    Colour iconColour;
};
// Indexed by the value of SnackbarType, so the order must match it. The first entry has no icon.
constexpr std::array<StripStyle, 5> styles{{
    {},
    {Colours::blue, Icons::right, Colours::white},
    {Colours::green, Icons::right, Colours::white},
    {Colours::sun, Icons::warning, Colours::ink},
    {Colours::red, Icons::warning, Colours::white},
}};

} // namespace

void Snackbar::Look(Build b) {
    node.rect.SetSize({Space::cardWidth, leastHeight});
    canvasGroup = node.Add<Engine::Group>(0.f);
    canvasGroup->blocksTouches = false;
    Build strip =
        b.Row({.width = Space::cardWidth, .plate = Plate::message, .padding = {8, 4, 20, 4}, .gap = 12});
    strip.Target().GetOrAdd<LayoutElement>().SetMinHeight(leastHeight);
    iconBackground = strip.Sized(disc, disc).Disc(Colours::blue);
    icon = Build(iconBackground->node).Icon(Icons::right, Colours::white, 20);
    snackbarText = strip.Text(Type::smallBold);
}

void Snackbar::SetData(std::string_view markup, SnackbarType type) {
    // A type beyond the table throws std::out_of_range before anything is changed.
    const StripStyle& style = styles.at(size_t(type));
    snackbarText->SetText(markup);
    // The icon is built inside the disc's node, so both vanish together when the style has none.
    iconBackground->node.SetActive(style.icon);
    if (style.icon) {
        iconBackground->SetFill(style.disc);
        icon->SetName(style.icon);
        icon->SetTint(style.iconColour);
    }
    canvasGroup->SetAlpha(0);
    canvasGroup->blocksTouches = false;
}

Sequence Snackbar::ShowAndAnimate(Vec2 target) {
    node.rect.SetPosition({target.x, target.y - animationYOffset});
    canvasGroup->blocksTouches = true;
    Sequence show;
    // For a target of 100 the strip goes from 80 to 100 in 0.3 seconds, rests until 3.3 and
    // reaches 120 at 3.6. Each Join runs beside the move appended before it.
    show.Append(DOMoveY(node, target.y, fadeDuration));
    show.Join(DOFade(*canvasGroup, 1, fadeDuration));
    show.Interval(visibleTime);
    show.Call([this] { canvasGroup->blocksTouches = false; });
    show.Append(DOMoveY(node, target.y + animationYOffset, fadeDuration));
    show.Join(DOFade(*canvasGroup, 0, fadeDuration));
    // The sequence is already playing when the caller gets it.
    displaySequence = Play(show);
    return show;
}

Sequence Snackbar::ShowAndAnimate(const Node& initialPosition, Vec2 anchoredOffset) {
    // Only the height is taken from the other node, converted by way of the canvas; x comes from
    // the offset alone.
    float y = node.rect.PositionAt(initialPosition.rect.ToCanvas(Vec2{})).y;
    return ShowAndAnimate(Vec2{0, y} + anchoredOffset);
}

} // namespace Tavro::UI
