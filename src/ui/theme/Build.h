#pragma once

#include "engine/draw/BoxStyle.h"
#include "engine/draw/Painter.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/scene/Node.h"
#include "ui/theme/Hold.h"
#include "ui/theme/Icons.h"
#include "ui/theme/Plates.h"
#include "ui/theme/Type.h"

#include <functional>
#include <optional>
#include <string_view>

namespace Engine {
class Group;
class Icon;
class Label;
class Meter;
class Picture;
class Shape;
} // namespace Engine

namespace Tavro::UI {

/// How a row or column stands and what it stands on. Without a width it takes its parent's, without a height
/// it is as high as its parts.
struct Stack {
    float width = 0;
    float height = 0;
    std::optional<BoxStyle> plate;
    Edges padding;
    float gap = 0;
    std::optional<Align> align; ///< a column's parts begin at its upper left, a row's in its middle left
};

/// Puts a look together, part by part, from back to front and from top to bottom as in the picture. Each call
/// makes a node below this one.
///
///     void Notice::Look(Build b) {
///         dimmer = b.Inset({}).Add<Dimmer>();
///         Build pane = b.Column({.width = 311, .plate = Plate::popup, .gap = 14});
///         title = pane.Text(Type::h2.Centred());
///         button = pane.Add<ButtonText>(ButtonType::Primary);
///     }
///
/// In a row or column the parts get their places from it; texts and buttons take a column's whole width.
/// Elsewhere `At`, `Pin`, `Inset` and `Sized` say where the next part stands: `b.At(...).Text(...)`. Without
/// one, a part fills the node, and components keep the size of their own look, in its middle.
class Build {
public:
    explicit Build(Node& node) : node(&node) {}

    Node& Target() const { return *node; }
    operator Node&() const { return *node; }
    operator Handle<Node>() const { return Handle<Node>(*node); }

    // ---- Where the next part stands

    /// As drawn: from the left and upper edge, on the drawn 375 × 812 screen or in this node. Height 0 is as
    /// high as the part needs. Only `Hold::Column` works in nodes that don't cover the screen.
    Build At(float x, float y, float width, float height, Hold hold = Hold::Column) const;
    /// At a point of this node given in shares, such as {1, 1} for the upper right corner, moved by `offset`.
    Build Pin(Vec2 point, Vec2 size, Vec2 offset = {}) const;
    /// Covers this node less some edges.
    Build Inset(Edges edges) const;
    /// Its size, also in rows and columns.
    Build Sized(float width, float height) const;
    /// Gives the next part a name, by which tests and animations find it.
    Build Named(std::string name) const;

    // ---- Parts that hold others

    Build Box() const;
    Build Plate(const BoxStyle& style) const;
    Build Column(const Stack& stack = {}) const;
    Build Row(const Stack& stack = {}) const;
    /// A column in a window of its own that scrolls up and down.
    Build Scroll(const Stack& stack = {}) const;

    // ---- Parts

    Label& Text(const Type& type, std::string_view markup = {}) const;
    /// An English text, marked with `Tr`, that keeps to the learner's language.
    Label& Translated(const Type& type, std::string_view source) const;
    Engine::Icon& Icon(std::string name, Colour colour, float size = 0) const;
    /// One of the drawings by name.
    Engine::Picture& Art(std::string_view name, Fit fit = Fit::Inside) const;
    /// An empty frame for a picture that comes later.
    Engine::Picture& Picture(Fit fit = Fit::Cover, Corners corners = {}) const;
    Shape& Fill(const BoxStyle& style) const;
    Shape& Disc(Colour fill) const { return Fill(Plate::Round(fill)); }
    Meter& Bar(Colour fill, Colour track = Colours::track) const;
    Meter& Ring(Colour fill, Colour track, float thickness) const;
    /// Room that takes what is left in a row or column.
    void Spring() const;

    /// Any component, with its own look.
    template<class C, class... Args>
    C& Add(Args&&... args) const {
        Node& made = Make(ShortTypeName<C>());
        C& component = made.Add<C>(std::forward<Args>(args)...);
        Settle(made, false);
        return component;
    }

private:
    using Placing = std::function<void(Node&)>;

    Build Next(Placing place, bool givesHeight = true) const;
    Node& Make(std::string name) const;
    /// Brings a new part to its place. Without one, it fills the node if it may.
    void Settle(Node& made, bool fills) const;
    Build Pile(Axis axis, const Stack& stack) const;
    bool InGroup() const;

    Node* node;
    Placing place;
    bool heightGiven = false; ///< by `place`
    std::string name;
};

} // namespace Tavro::UI
