#pragma once

#include "engine/reactive/Property.h"
#include "ui/View.h"

namespace Engine {
class ScrollArea;
}

namespace Tavro::UI {

/// A column that scrolls where it is higher than its window. At the edges it fades as far as it goes on
/// there, and a thin bar at the right shows how much there is. A column that fits shows no trace of it.
class SoftScroll : public View {
public:
    struct Style {
        Stack column;                   ///< its paddings may leave the window without anything being hidden
        Colour ground = Colours::white; ///< behind the column
        Colour groundAbove = ground;    ///< at its upper edge
        float edge = 36;
        bool bar = true;
        bool bounces = false; ///< gives way to the finger even when all of it is seen
    };
    explicit SoftScroll(const Style& style) : style(style) {}

    /// Where the content is made.
    Build Column() const { return Build(*column); }
    ScrollArea& Area() const { return *area; }
    void ShowBeginning();
    /// Whether nothing is hidden below.
    const Property<bool>& ShowsEnd() const { return showsEnd; }

protected:
    void Look(Build b) override;
    void OnResized() override { Fit(); }

    Handle<Node> column;

private:
    Handle<Engine::Group> Edge(Build b, bool upper) const;
    void Bar(Build b);
    void Fit();

    Style style;
    Handle<ScrollArea> area;
    Handle<Node> marks; ///< the edges and the bar
    Handle<Engine::Group> above;
    Handle<Engine::Group> below;
    Property<bool> showsEnd{true};
};

} // namespace Tavro::UI
