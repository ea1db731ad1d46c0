#pragma once

#include "ui/View.h"

#include <array>

namespace Tavro::UI {

/// Stands in for what isn't loaded yet, and keeps touches away from it. Its bars go before the texts come.
class ScreenSkeleton : public View {
public:
    enum class Style { Lesson = 0, Exercise = 1, GradedText = 2 };
    void SetData(Style style);

    void Show();
    void Hide(std::function<void()> onGone = nullptr);

private:
    struct Page {
        Handle<Node> ground; ///< hides the texts
        Handle<Engine::Group> bars;
    };

    void Look(Build b) override;
    Build Bars(Style of, Build page);

    Handle<Engine::Group> canvasgroup;
    std::array<Page, 3> pages;
    Style style = Style::Lesson;
    TweenSlot fade;
};

} // namespace Tavro::UI
