#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Grey bars in a column, where its next sentence is going to stand.
class SentenceSkeleton : public View {
public:
    void Show();
    /// What comes next takes the place at once, while the bars fade.
    void GiveWay();

private:
    void Look(Build b) override;

    Handle<Engine::Group> bars;
    TweenSlot fade;
};

} // namespace Tavro::UI
