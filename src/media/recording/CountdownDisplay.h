#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// One large number that comes up and goes.
class CountdownDisplay : public View {
public:
    void DisplayNumber(int number, float fadeInDuration, float visibleInterval, float fadeOutDuration);

private:
    void Look(Build b) override;

    Handle<Label> text;
    TweenSlot sequence;
};

} // namespace Tavro::UI
