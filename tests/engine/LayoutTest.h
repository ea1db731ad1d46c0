/*
 * Gives layout tests a stage, quick boxes of a given size, and the places of nodes within their
 * parents.
 */
#pragma once

#include "engine/testing/TestStage.h"

#include <gtest/gtest.h>

namespace Engine {

class LayoutTest : public testing::Test {
protected:
    TestStage app;
    // Both references point into `app`, which therefore has to be declared first.
    Stage& stage = app.stage;
    TestDevice& device = app.device;

    Node& Box(Node& parent, Vec2 size) {
        Node& box = parent.AddChild();
        box.rect.SetSize(size);
        return box;
    }
    /// Left, top, width and height in the parent, y down.
    static Rect Place(const Node& node) {
        Rect box = node.rect.BoundsIn(node.Parent()->rect);
        Rect parent = node.Parent()->rect.Box();
        // Tops are subtracted parent first, because y grows upwards in a Rect.
        return {box.x - parent.x, parent.Top() - box.Top(), box.width, box.height};
    }
    static std::vector<Rect> Places(const Node& parent) {
        std::vector<Rect> places;
        for (Node* child : parent.Children())
            places.push_back(Place(*child));
        return places;
    }
};

} // namespace Engine
