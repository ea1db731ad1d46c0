#pragma once

#include "placement/screens/ScreenStartingLevelBase.h"

namespace Tavro::UI {

/// Tells something. One button leads on.
class ScreenStartingLevelInfoPrimary : public ScreenStartingLevelBase {
protected:
    void BuildFoot(Build foot) override;
};

/// The same below a picture.
class ScreenStartingLevelImagePrimary : public ScreenStartingLevelInfoPrimary {
    Header HeaderKind() const override { return Header::Picture; }
};

/// The same below a small drawing.
class ScreenStartingLevelIconPrimary : public ScreenStartingLevelInfoPrimary {
    Header HeaderKind() const override { return Header::Icon; }
};

} // namespace Tavro::UI
