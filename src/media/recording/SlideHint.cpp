/*
 * Fills a row with an icon and a caption, then adds a group to the row's target and returns it, so
 * that the caller can steer the hint.
 */
#include "media/recording/SlideHint.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

Engine::Group& SlideHint(Build place, std::string_view markup) {
    Build row = place.Row();
    row.Icon(Icons::slideToCancel, Colours::slate, 18);
    row.Text(Type::captionBold.In(Colours::slate), markup);
    auto& group = row.Target().Add<Engine::Group>();
    // The hint must not catch touches, as it is shown while a finger slides.
    group.blocksTouches = false;
    return group;
}

} // namespace Tavro::UI
