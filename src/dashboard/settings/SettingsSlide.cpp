/*
 * Moves a page and the node it covers side by side, with touches blocked for as long as the move
 * takes. In has to come before Out, because it notes where the covered node stood.
 */
#include "dashboard/settings/SettingsSlide.h"

#include "ui/UIExtensions.h"

namespace Tavro::UI {

void SettingsSlide::In() {
    coveredX = covered->rect.Position().x;
    node.rect.SetX(-node.rect.Width());
    SlideTo(0, animationParams->dashboardSettingsPanelShowDuration, {});
}

void SettingsSlide::Out(std::function<void()> then) {
    SlideTo(-node.rect.Width(), animationParams->dashboardSettingsPanelSlideOutDuration, std::move(then));
}

void SettingsSlide::SlideTo(float x, float seconds, std::function<void()> then) {
    tavroEventSystem->BlockFor(seconds);
    Sequence all;
    all.Append(DOMoveX(node, x, seconds));
    // With a width of 375 and coveredX at 0, In takes the covered node to 375 and Out, with x at
    // -375, back to 0.
    all.Join(DOMoveX(*covered, coveredX + node.rect.Width() + x, seconds));
    all.OnComplete(std::move(then));
    slide = Play(all);
}

} // namespace Tavro::UI
