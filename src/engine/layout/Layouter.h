#pragma once

#include "engine/layout/LayoutNeeds.h"

namespace Engine {

class LayoutGroup;
class LayoutPart;
class Node;

/// Keeps the sizes and places of nodes as their layout parts want them, and tells components when their box
/// has another size. Only branches of the tree in which something changed are looked at.
///
/// A node that no group places begins a layout of its own. Each has four passes: horizontal needs,
/// horizontal places, vertical needs, vertical places; so a text knows its width when it tells its height.
class Layouter {
public:
    /// The node's size, its needs or its children may differ.
    void Mark(Node& node);
    /// Lays out and tells all that was marked at `top` and below.
    void Run(Node& top);
    static bool Waiting(const Node& top);

    /// What all parts of a node say together, with nothing left open.
    const LayoutNeeds& Measure(Node& node, Axis axis);
    /// Whether a group above places the node.
    static bool TakesPart(const Node& node);

private:
    template<class Found>
    static auto FindPart(const Node& node, Found found) -> decltype(found(std::declval<LayoutPart&>()));
    static LayoutGroup* GroupOf(const Node& node);

    void Visit(Node& node, bool first);
    void LayOut(Node& node);
    static bool HasWidened(Node& node);
    void Place(Node& node, Axis axis);
    void Tell(Node& node);

    Node* current = nullptr; // the node whose layout is being made
    Axis pass = Axis::Horizontal;
};

} // namespace Engine
