/*
 * Turns a chain of calls into nodes below one parent. `At`, `Pin`, `Inset`, `Sized` and `Named`
 * make no node: they return a copy that remembers a place or a name for the next part. The making
 * methods then add a node with `Make`, give it components, and mostly end in `Settle`, which
 * applies the remembered place or a default. Those that hold others return a fresh `Build` on the
 * new node, without place or name.
 */
#include "ui/theme/Build.h"

#include "core/localisation/LocalizeBehaviour.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {
namespace {

/// Asks the row or column around a node for all the width there is.
void TakeWidth(Node& node) {
    // Keeps the vertical share that may be set already.
    auto& element = node.GetOrAdd<LayoutElement>();
    element.SetFlexible({1, element.Flexible().y});
}

} // namespace

// ---- Where the next part stands

Build Build::Next(Placing next, bool givesHeight) const {
    // Works on a copy, so the builder it was called on can be used again and a name given before
    // is kept.
    Build copy = *this;
    copy.place = std::move(next);
    copy.heightGiven = givesHeight;
    return copy;
}

Build Build::Named(std::string next) const {
    Build copy = *this;
    copy.name = std::move(next);
    return copy;
}

Build Build::At(float x, float y, float width, float height, Hold hold) const {
    auto stand = [=](Node& made) {
        // The pivot at the upper edge lets the part grow downwards from `y`. A column or row may
        // have brought its own fitter by now, hence the question.
        if (height == 0) {
            made.rect.SetPivot({0.5f, 1});
            if (!made.Get<ContentFitter>()) made.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
        }
        made.Add<Held>(Engine::Rect{x, y, width, height}, hold);
    };
    return Next(stand, height > 0);
}

Build Build::Pin(Vec2 point, Vec2 size, Vec2 offset) const {
    return Next([=](Node& made) {
        // Anchor and pivot are the same point: {1, 1} without an offset lays the part's upper
        // right corner on that of the node.
        made.rect.SetAnchors(point);
        made.rect.SetPivot(point);
        made.rect.SetSizeDelta(size);
        made.rect.SetPosition(offset);
    });
}

Build Build::Inset(Edges edges) const {
    return Next([=](Node& made) { made.rect.Fill(edges); });
}

Build Build::Sized(float width, float height) const {
    return Next([=](Node& made) {
        made.rect.SetSize({width, height});
        // Equal minimum and preferred sizes and no flexible share keep a row or column from
        // shrinking or stretching the part.
        made.GetOrAdd<LayoutElement>()
            .SetMin({width, height})
            .SetPreferred({width, height})
            .SetFlexible({0, 0});
    });
}

// ---- Making

bool Build::InGroup() const {
    return node->Get<LayoutGroup>() != nullptr;
}

Node& Build::Make(std::string kind) const {
    return node->AddChild(name.empty() ? std::move(kind) : name);
}

// A remembered place wins. Without one, a part in a row or column is left to that group, and one
// made with `fills` false keeps its own size.
void Build::Settle(Node& made, bool fills) const {
    if (place)
        place(made);
    else if (fills && !InGroup())
        made.rect.Fill();
}

// ---- Parts that hold others

Build Build::Box() const {
    Node& made = Make("Box");
    Settle(made, true);
    return Build(made);
}

Build Build::Plate(const BoxStyle& style) const {
    return Build(Fill(style).node);
}

Build Build::Pile(Axis axis, const Stack& stack) const {
    bool column = axis == Axis::Vertical;
    Node& made = Make(column ? "Column" : "Row");
    if (stack.plate) made.Add<Shape>(*stack.plate);
    LinearStyle style{.padding = stack.padding,
                      .spacing = stack.gap,
                      .align = stack.align.value_or(column ? Align::UpperLeft : Align::MiddleLeft)};
    if (column)
        made.Add<VerticalGroup>(style);
    else
        made.Add<HorizontalGroup>(style);

    if (stack.width > 0 || stack.height > 0) {
        // -1 marks the side that wasn't given: a width of 311 alone prefers {311, -1}.
        auto length = [](float wanted) { return wanted > 0 ? wanted : -1; };
        made.rect.SetSize({stack.width, stack.height});
        made.Add<LayoutElement>().SetPreferred({length(stack.width), length(stack.height)});
    }
    // In a group the width comes as a flexible share, and elsewhere from anchors along the
    // parent's whole upper edge. A remembered place sets it itself in `Settle`.
    if (stack.width == 0) {
        if (InGroup())
            TakeWidth(made);
        else if (!place)
            made.rect.SetAnchors({0, 1}, {1, 1});
    }
    // Fits the height to the parts unless the stack or the place has fixed it; a second rule for
    // the same side would compete with that.
    if (stack.height == 0 && !heightGiven) {
        if (stack.width == 0) made.rect.SetPivot({0.5f, 1});
        made.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    }
    // Comes after `SetSize`, whose zero width it replaces: between anchors at 0 and 1, a delta of
    // 0 is exactly the parent's width.
    if (stack.width == 0 && !place) made.rect.SetSizeDelta({0, stack.height});
    Settle(made, false);
    return Build(made);
}

Build Build::Column(const Stack& stack) const {
    return Pile(Axis::Vertical, stack);
}

Build Build::Row(const Stack& stack) const {
    return Pile(Axis::Horizontal, stack);
}

Build Build::Scroll(const Stack& stack) const {
    Node& window = Make("Scroll");
    window.Add<Mask>();
    auto& area = window.Add<ScrollArea>();
    Settle(window, true);
    // Place and name went to the window. The content begins with a fresh builder, so without a
    // width it spans the window, and without a height it grows with its parts and can scroll.
    Build content = Build(window).Named("Content").Column(stack);
    area.SetContent(content);
    return content;
}

// ---- Parts

Label& Build::Text(const Type& type, std::string_view markup) const {
    Node& made = Make("Text");
    auto& label = made.Add<Label>(markup, type);
    // Only in a column: in a row, a text that took all the width would push its neighbours aside.
    if (node->Get<VerticalGroup>()) TakeWidth(made);
    if (!place && !InGroup()) label.SetPlace(TextPlace::Middle);
    Settle(made, true);
    return label;
}

Label& Build::Translated(const Type& type, std::string_view source) const {
    Label& label = Text(type);
    label.node.Add<LocalizeBehaviour>(std::string(source));
    return label;
}

Engine::Icon& Build::Icon(std::string glyph, Colour colour, float size) const {
    Node& made = Make("Icon");
    // Without a size the icon gets no layout wish and, outside a group, fills its node or takes
    // the given place.
    if (size > 0) {
        made.rect.SetSize({size, size});
        made.Add<LayoutElement>().SetPreferred({size, size});
    }
    auto& icon = made.Add<Engine::Icon>(std::move(glyph), colour, size);
    Settle(made, true);
    return icon;
}

Engine::Picture& Build::Art(std::string_view drawing, Fit fit) const {
    Node& made = Make(std::string(drawing));
    auto image = node->stage.container.Get<UI::Art>()->Get(drawing);
    auto& picture = made.Add<Engine::Picture>(std::move(image), fit);
    Settle(made, true);
    return picture;
}

Engine::Picture& Build::Picture(Fit fit, Corners corners) const {
    Node& made = Make("Picture");
    auto& picture = made.Add<Engine::Picture>(nullptr, fit);
    picture.SetRounding(corners);
    Settle(made, true);
    return picture;
}

Shape& Build::Fill(const BoxStyle& style) const {
    Node& made = Make("Plate");
    auto& shape = made.Add<Shape>(style);
    Settle(made, true);
    return shape;
}

Meter& Build::Bar(Colour fill, Colour track) const {
    // Thickness 0 is what makes a meter a bar, in its look as in its name.
    return Ring(fill, track, 0);
}

Meter& Build::Ring(Colour fill, Colour track, float thickness) const {
    Node& made = Make(thickness > 0 ? "Ring" : "Bar");
    auto& meter = made.Add<Meter>(Meter::Look{.fill = fill, .track = track, .ring = thickness});
    Settle(made, true);
    return meter;
}

void Build::Spring() const {
    Node& made = Make("Spring");
    bool column = node->Get<VerticalGroup>();
    // Stretches only along the group's direction, {0, 1} in a column and {1, 0} otherwise. It
    // never calls `Settle`, so a remembered place has no effect here.
    made.Add<LayoutElement>().SetPreferred({0, 0}).SetFlexible(column ? Vec2{0, 1} : Vec2{1, 0});
}

} // namespace Tavro::UI
