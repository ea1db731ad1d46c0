/*
 * Chooses the ground for the texts at the top of a page: tiles if there is no picture, otherwise a
 * sheet under the picture, which also gets the badge.
 */
#include "dashboard/personalised/GreetingGround.h"

#include "dashboard/shared/HeaderOnTiles.h"
#include "dashboard/shared/SheetUnderPicture.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

/// Tavro's mark, across from the menu button.
static void LookOfBadge(Node& picture) {
    Build badge =
        Build(picture).At(327, 54, 36, 36, Hold::Top).Named("LogoBadge").Plate(Plate::Round(Colours::white));
    badge.Pin({0.5f, 0.5f}, {20, 20}).Art("logo");
}

Build GreetingGround(Build page, const Model::Ref<Model::Image>& picture, const ImageUrlResolver& addresses) {
    if (!picture) return HeaderOnTiles(page);
    SheetUnderPicture header(page);
    // An image without an address loads nothing, but sheet and badge are made all the same.
    if (auto url = addresses.UrlForImage(picture); !url.empty()) header.picture.LoadFromUrl(url);
    LookOfBadge(header.picture.node);
    return header.sheet;
}

} // namespace Tavro::UI
