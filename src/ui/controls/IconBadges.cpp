/*
 * Builds round badges as small trees of nodes and later changes them through the handles kept
 * while building, so Look has to run before data or an animation arrives. The complete tick is
 * built in its finished state; DOAnimation winds it back to nothing and plays it forward. In the
 * toggle, a press travels from pointer down to pointer up to Toggle, which shows the new state and
 * then reports it. SetData goes straight to SetToggleState and reports nothing.
 */
#include "ui/controls/IconBadges.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Unicode.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float ringSize = 88;
constexpr float ringThickness = 5;
constexpr float doneDiscSize = 72;
constexpr float strokeThickness = 3.6f;
constexpr float longStroke = 34;
constexpr float shortStroke = 15;
constexpr Vec2 corner{-6, -12};

constexpr float namedDisc = 40;
constexpr float letteredDisc = 36;
constexpr float discToName = 6;
constexpr Type dayName = Type::caption.In(Colours::slate).Centred();

/// A line that grows from `from` along `degrees`.
Node& Stroke(Build disc, Vec2 from, float degrees) {
    Node& stroke = disc.Fill({.fill = Colours::white}).node;
    stroke.rect.SetAnchors({0.5f, 0.5f});
    stroke.rect.SetPivot({0, 0.5f});
    stroke.rect.SetPosition(from);
    stroke.rect.SetRotation(degrees);
    return stroke;
}

} // namespace

// ---- IconBadgeCompleteTick

void IconBadgeCompleteTick::Look(Build b) {
    node.rect.SetSize({ringSize, ringSize});
    node.Add<LayoutElement>().SetPreferred({ringSize, ringSize});
    progressBackground = b.Ring(Colours::green, Colours::clear, ringThickness);
    progressBackground->SetAmount(1);
    Build disc = b.Pin({0.5f, 0.5f}, {doneDiscSize, doneDiscSize}).Plate(Plate::Round(Colours::green));
    background = disc.Target().Add<Engine::Group>();

    // One line without lifting the pen: down to the corner, then up to the left.
    constexpr float diagonal = 0.7071f;
    // The tip lies 34 * 0.7071, about 24, from the corner on both axes: from (-6, -12) to about
    // (18, 12). The long line starts there and runs back at -135 degrees.
    Vec2 tip = corner + Vec2{longStroke, longStroke} * diagonal;
    iconCompleteTickLong = Stroke(disc, tip, -135);
    // Starts half a thickness, 1.8, to the upper left of the corner, at about (-7.3, -10.7), on
    // the edge of the long line. That one runs 1.8 past the corner, so the two meet in a square
    // end without overlapping.
    iconCompleteTickShort = Stroke(disc, corner - Vec2{1, -1} * (strokeThickness * diagonal / 2), 135);
    iconCompleteTickLong->rect.SetSize({longStroke + strokeThickness / 2, strokeThickness});
    iconCompleteTickShort->rect.SetSize({shortStroke, strokeThickness});
}

void IconBadgeCompleteTick::DOAnimation(float delay) {
    const AnimationParams& p = *animationParams;
    float fullLong = longStroke + strokeThickness / 2;
    // Cleared here and not by the sequence, or the finished badge would be seen until the delay is
    // over.
    progressBackground->SetAmount(0);
    background->SetAlpha(0);
    iconCompleteTickLong->rect.SetWidth(0);
    iconCompleteTickShort->rect.SetWidth(0);

    Sequence badge;
    // Each part is inserted at 0 and placed in time by its own delay; the delay of the call then
    // moves the whole.
    badge.Insert(0,
                 To(*progressBackground, &Meter::Amount, &Meter::SetAmount, 1, p.completeTickProgressDuration)
                     .Delay(p.completeTickProgressDelay)
                     .Ease(p.completeTickProgressEasing));
    badge.Insert(0, DOFade(*background, 1, p.completeTickBackgroundDuration)
                        .Delay(p.completeTickBackgroundDelay)
                        .Ease(p.completeTickBackgroundEasing));
    badge.Insert(0, DOWidth(*iconCompleteTickLong, fullLong, p.completeTickLongLineDuration)
                        .Delay(p.completeTickLongLineDelay)
                        .Ease(p.completeTickLongLineEasing));
    badge.Insert(0, DOWidth(*iconCompleteTickShort, shortStroke, p.completeTickShortLineDuration)
                        .Delay(p.completeTickShortLineDelay)
                        .Ease(p.completeTickShortLineEasing));
    sequence = Play(badge.Delay(delay));
}

// ---- IconBadgeToggle

void IconBadgeToggle::Look(Build b) {
    bool isNamed = kind == Template::Name;
    float toggleSize = isNamed ? namedDisc : letteredDisc;
    Vec2 size =
        isNamed ? Vec2{Space::touch, toggleSize + discToName + dayName.line} : Vec2{toggleSize, toggleSize};
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    node.Add<TouchArea>();
    Build disc = b.Pin({0.5f, 1}, {toggleSize, toggleSize}).Plate(Plate::Round(Colours::stone));
    label = isNamed ? b.Pin({0.5f, 0}, {Space::touch, dayName.line}).Text(dayName)
                    : disc.Text(Type::smallBold.In(Colours::slate).Centred());
    Build chosen = disc.Plate(Plate::Round(Colours::blue));
    chosen.Icon(Icons::right, Colours::white, toggleSize * 0.55f);
    background = chosen;
    background->SetActive(false);
}

void IconBadgeToggle::SetData(Data next) {
    // Cut by code points, as cutting bytes could split a letter. "Monday" becomes "Mon" or "M"; a
    // shorter text stays whole.
    std::u32string letters = Unicode::Decode(next.text);
    label->SetPlainText(Unicode::Encode(letters.substr(0, kind == Template::Name ? 3 : 1)));
    onToggle = std::move(next.onToggle);
    SetToggleState(next.initialState);
}

void IconBadgeToggle::OnPointerUp(Pointer& pointer) {
    // The exchange clears isDown even when a drag prevents the switch, so that one press counts
    // once at most. OnPointerExit clears it earlier.
    if (std::exchange(isDown, false) && !pointer.dragging) Toggle(!isToggled);
}

// The state changes first, so that the callback already finds it in IsToggled. Asking for the
// state it has is reported as well.
void IconBadgeToggle::Toggle(bool toggled) {
    SetToggleState(toggled);
    if (auto callback = onToggle) callback(toggled);
}

void IconBadgeToggle::SetToggleState(bool toggled) {
    isToggled = toggled;
    background->SetActive(toggled);
    if (kind == Template::Name) label->SetStyle(toggled ? dayName.Bold().In(Colours::blue) : dayName);
}

// ---- IconSeal

void IconSeal::Look(Build b) {
    node.rect.SetSize({ringSize, ringSize});
    node.Add<LayoutElement>().SetPreferred({ringSize, ringSize});
    // Only the pointer is kept, so the name has to live until the view is built, as a literal
    // does.
    b.Art(drawing);
}

} // namespace Tavro::UI
