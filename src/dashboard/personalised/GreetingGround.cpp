#include "dashboard/personalised/GreetingGround.h"

#include "dashboard/shared/HeaderOnTiles.h"
#include "dashboard/shared/SheetUnderPicture.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

Build GreetingGround(Build page, const Model::Ref<Model::Image>& picture, const ImageUrlResolver& addresses) {
    if (!picture) return HeaderOnTiles(page);
    SheetUnderPicture header(page);
    if (auto url = addresses.UrlForImage(picture); !url.empty()) header.picture.LoadFromUrl(url);
    return header.sheet;
}

} // namespace Tavro::UI
