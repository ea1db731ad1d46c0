#pragma once

#include "placement/screens/ScreenStartingLevelBase.h"

namespace Tavro::UI {

/// Asks something.
class ScreenStartingLevelInfoOptions : public ScreenStartingLevelBase {
protected:
    void BuildFoot(Build foot) override;
    virtual void OnOption(size_t index) { Choose(data.question.options[index]); }
};

/// The same below a picture.
class ScreenStartingLevelImageOptions : public ScreenStartingLevelInfoOptions {
    Header HeaderKind() const override { return Header::Picture; }
};

/// The same below a small drawing.
class ScreenStartingLevelIconOptions : public ScreenStartingLevelInfoOptions {
    Header HeaderKind() const override { return Header::Icon; }
};

} // namespace Tavro::UI
