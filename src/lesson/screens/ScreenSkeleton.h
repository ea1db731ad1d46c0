#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Stands in for what isn't loaded yet, and keeps touches away from it.
class ScreenSkeleton : public View {
public:
    enum class Style { Lesson = 0, Exercise = 1, GradedText = 2 };
    void SetData(Style style);

    void Show();
    void Hide(std::function<void()> onGone = nullptr);

private:
    void Look(Build b) override;

    Handle<Engine::Group> canvasgroup;
    Handle<Node> lesson;
    Handle<Node> exercise;
    Handle<Node> gradedText;
    TweenSlot fade;
};

} // namespace Tavro::UI
