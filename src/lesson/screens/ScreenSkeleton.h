#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Stands in for what isn't loaded yet, and keeps touches away from it.
class ScreenSkeleton : public View {
public:
    enum class Style { Lesson = 0, Exercise = 1 };
    void SetData(Style style);

    void Show();
    void Hide();

private:
    void Look(Build b) override;

    Handle<Engine::Group> canvasgroup;
    Handle<Node> exercise;
    Handle<Node> lesson;
    TweenSlot fade;
};

} // namespace Tavro::UI
