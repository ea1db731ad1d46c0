/*
 * Slides two sections sideways, one in view at x 0 and the other a full width away: the left one
 * at -width, the right one at +width. SetData puts both in place at once, and a toggle then starts
 * OnSectionSwitch, which animates from wherever things stand and ends by calling Place for the
 * section that left. One tween slot holds the whole switch, so a new one replaces the old together
 * with its pending final step.
 */
#include "ui/widgets/HorizontalSectionSwitcher.h"

#include "engine/draw/Group.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float switchSeconds = 0.4f;
constexpr Easing switchEase = Easing::OutBack;
constexpr float hideItemsFadeInSeconds = 0.4f;
constexpr float hideItemsMoveOutSeconds = 0.2f;
constexpr float hidingItemsOffset = 10;
constexpr float belowToggle = 2;

void TakeTouches(Node& side, bool take) {
    side.GetOrAdd<Engine::Group>().blocksTouches = take;
}

} // namespace

void HorizontalSectionSwitcher::Look(Build b) {
    sides = b.Named("Sections").Box();
    left.side = Build(*sides).Named("Left").Box();
    right.side = Build(*sides).Named("Right").Box();
    toggle = b.Pin({0.5f, 1}, {Space::cardWidth, LineToggle::height}).Add<LineToggle>();
}

// Call this while the items rest at their proper position, which is remembered as home, and before
// SetData, which hides those of the section out of view.
void HorizontalSectionSwitcher::SetHideItems(Node& leftItems, Node& rightItems) {
    left.hideItems = leftItems.GetOrAdd<Engine::Group>();
    left.home = leftItems.rect.Position().x;
    right.hideItems = rightItems.GetOrAdd<Engine::Group>();
    right.home = rightItems.rect.Position().x;
}

void HorizontalSectionSwitcher::SetData(Data next) {
    data = std::move(next);
    toggle->SetData({.leftText = data.leftText,
                     .rightText = data.rightText,
                     .onToggled = [this](bool toLeft) { OnSectionSwitch(toLeft); },
                     .toggleAnimationDuration = switchSeconds,
                     .toggleAnimationEase = switchEase,
                     .startFromLeft = data.startFromLeft});
    toggle->node.SetActive(!data.shouldHideToggle);
    sides->rect.Fill({.top = data.shouldHideToggle ? 0 : LineToggle::height + belowToggle});

    // Ends a switch still under way, whose last step would otherwise move a section after it was
    // placed here.
    slide = Tween();
    float width = node.rect.Width();
    Place(left, data.startFromLeft ? 0 : -width);
    Place(right, data.startFromLeft ? width : 0);
}

void HorizontalSectionSwitcher::Place(const Section& section, float x) {
    // The exact comparison works because callers pass either a literal 0 or a full width. The node
    // therefore needs its width before SetData.
    bool inView = x == 0;
    section.side->rect.SetX(x);
    section.side->SetActive(inView);
    TakeTouches(*section.side, inView);
    if (!section.hideItems) return;
    section.hideItems->SetAlpha(inView ? 1 : 0);
    section.hideItems->node.rect.SetX(section.home);
}

/// A switch back on the way takes over from where all stands.
void HorizontalSectionSwitcher::OnSectionSwitch(bool toLeft) {
    const Section& arriving = toLeft ? left : right;
    const Section& leaving = toLeft ? right : left;
    float away = toLeft ? node.rect.Width() : -node.rect.Width();
    arriving.side->SetActive(true);
    TakeTouches(*arriving.side, true);
    // The leaving section stays visible while it slides, so its touches are taken away at once.
    TakeTouches(*leaving.side, false);

    Sequence change;
    change.Insert(0, DOMoveX(*arriving.side, 0, switchSeconds).Ease(switchEase));
    change.Insert(0, DOMoveX(*leaving.side, away, switchSeconds).Ease(switchEase));
    if (arriving.hideItems) {
        Node& items = arriving.hideItems->node;
        // After an interrupted switch these items may stand up to 10 off their home, so they move
        // back before they fade in at 0.4 seconds.
        change.Insert(0, DOMoveX(items, arriving.home, hideItemsMoveOutSeconds));
        change.Insert(switchSeconds, DOFade(*arriving.hideItems, 1, hideItemsFadeInSeconds));
    }
    if (leaving.hideItems) {
        Node& items = leaving.hideItems->node;
        change.Insert(0, DOMoveX(items, leaving.home + hidingItemsOffset, hideItemsMoveOutSeconds));
    }
    // Only now is the leaving section switched off and its items made transparent and put back
    // home, ready for their next arrival.
    change.CallAt(switchSeconds, [&leaving, away] { Place(leaving, away); });
    Change(slide, change);
    // Works on a copy, so the callback may call SetData and replace `data` while it runs.
    if (auto started = data.onSectionSwitchStart) started(toLeft, switchSeconds);
}

} // namespace Tavro::UI
