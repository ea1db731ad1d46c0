#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

class ImageContainerFetched;

/// The top of a dashboard's page, a column: a picture, and over its lower edge the sheet that carries all
/// that follows.
struct SheetUnderPicture {
    explicit SheetUnderPicture(Build page);

    ImageContainerFetched& picture;
    Build sheet; ///< a column for texts
};

} // namespace Tavro::UI
