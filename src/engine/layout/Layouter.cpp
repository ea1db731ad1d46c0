/*
 * Lays out a branch of the node tree and then tells its components about new sizes. Mark leaves
 * flags in each node's layout state, and Run repeats Visit and Tell while the top is touched.
 * Visit goes down the touched or resized nodes and calls LayOut where no group above does the
 * placing. There Measure gathers needs from the leaves up and Place hands out room from the top
 * down, first horizontally, then vertically. While that goes on, `current` and `pass` let Mark
 * tell changes made by the layout itself from those that come from elsewhere.
 */
#include "engine/layout/Layouter.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/scene/Node.h"

namespace Engine {
namespace {

/// One of the three needs, of which the highest priority decides.
class Decision {
public:
    // A negative need says nothing. The first real one is taken whatever its priority: 50 at
    // priority 0, then 30 at priority 1, gives 30, and another 40 at priority 1 makes it 40.
    void Hear(float need, int itsPriority) {
        if (need < 0 || (value >= 0 && itsPriority < priority)) return;
        value = value >= 0 && itsPriority == priority ? std::max(value, need) : need;
        priority = itsPriority;
    }
    float Result() const { return std::max(0.f, value); }

private:
    float value = -1;
    int priority = 0;
};

} // namespace

// Gives the first answer that counts as true, in component order, else null or false. The cast
// needs `hasLayoutSay` to be set on nothing but LayoutParts.
template<class Found>
auto Layouter::FindPart(const Node& node, Found found) -> decltype(found(std::declval<LayoutPart&>())) {
    for (auto& component : node.components) {
        if (!component->hasLayoutSay || !component->active) continue;
        if (auto result = found(static_cast<LayoutPart&>(*component))) return result;
    }
    return {};
}

LayoutGroup* Layouter::GroupOf(const Node& node) {
    return FindPart(node, [](LayoutPart& part) { return part.AsGroup(); });
}

bool Layouter::TakesPart(const Node& node) {
    return node.activeInTree && !FindPart(node, [](LayoutPart& part) { return part.OutsideLayout(); });
}

void Layouter::Mark(Node& node) {
    Node* n = &node;
    // `current` is among the ancestors here, so the loop below is sure to end at it.
    if (current && n->IsWithin(*current)) {
        // Set by this very layout: what its passes have yet to do takes it in, except that heights follow
        // widths.
        for (;; n = n->parent) {
            if (pass == Axis::Horizontal) {
                auto& vertical = n->layout.Along(Axis::Vertical);
                vertical.measured = vertical.placed = false;
            }
            if (n == current) break;
            n->layout.touched = true;
        }
        // A change to `current` itself also matters to a group above it, so marking goes on from
        // the parent.
        if (&node != current || !node.parent || !GroupOf(*node.parent)) return;
        n = node.parent;
    }
    // Every ancestor is touched so that Visit finds its way down, but answers are dropped only as
    // far as groups reach. For a label in a row in a plain panel, label and row are measured anew
    // and the panel is only touched.
    for (bool grouped = true; n; n = n->parent) {
        n->layout.touched = true;
        if (!grouped) continue;
        for (Axis axis : axes) {
            auto& along = n->layout.Along(axis);
            along.measured = along.placed = false;
        }
        grouped = n->parent && GroupOf(*n->parent);
    }
}

bool Layouter::Waiting(const Node& top) {
    return top.layout.touched;
}

void Layouter::Run(Node& top) {
    // Whoever hears of a new size may change others. Those who never come to rest go on in the next frame.
    int rounds = 0;
    // After eight rounds `touched` may still be set, and then Waiting goes on answering true.
    do {
        Visit(top, true);
        Tell(top);
    } while (top.layout.touched && ++rounds < 8);
}

void Layouter::Visit(Node& node, bool first) {
    if (!node.activeInTree) return;
    LayoutState& state = node.layout;
    Vec2 size = node.rect.Size();
    // Skips the whole branch, which works because Mark touches all ancestors of what it marks.
    if (!state.touched && size == state.size) return;

    bool resized = size != state.size;
    // Cleared before the layout, so that a mark made from here on isn't lost.
    state.touched = false;
    // A group's items were already placed by the layout above. `first` is asked first because the
    // top may have no parent.
    if (first || !GroupOf(*node.parent) || !TakesPart(node)) {
        if (size.x != state.size.x) { // another width may need another height
            auto& vertical = state.Along(Axis::Vertical);
            vertical.measured = vertical.placed = false;
        }
        Attempt([&] { LayOut(node); });
    }
    state.size = node.rect.Size();
    state.untold = true;
    if (state.size != size || resized) {
        // Where children stand follows from their parent's size.
        node.ForgetReach();
        for (auto& child : node.children)
            child->reach.reset();
    }
    // Only now, since this node's layout may have set its children's sizes, which they notice by
    // comparing with their recorded ones.
    for (auto& child : node.children)
        Visit(*child, false);
}

void Layouter::LayOut(Node& node) {
    // Others don't need to be measured: nobody would use the answer.
    if (!FindPart(node, [](LayoutPart& part) { return part.AsGroup() || part.AsFitter(); })) return;
    // Resets `current` on every way out, exceptions included. Otherwise Mark would take later
    // changes for the layout's own.
    struct Now {
        Node*& current;
        ~Now() { current = nullptr; }
    } now{current = &node};
    // A second turn reuses the horizontal needs but places again, as the width differs from
    // `placedFor`. It repeats only while the width grows.
    do {
        for (Axis axis : axes) {
            pass = axis;
            Measure(node, axis);
            Place(node, axis);
        }
    } while (HasWidened(node));
}

/// A fitter did it, after the node's parts were placed: their height is to be measured anew.
bool Layouter::HasWidened(Node& node) {
    bool widened = node.rect.Width() > node.layout.Along(Axis::Horizontal).placedFor;
    auto& vertical = node.layout.Along(Axis::Vertical);
    if (widened) vertical.measured = vertical.placed = false;
    return widened;
}

const LayoutNeeds& Layouter::Measure(Node& node, Axis axis) {
    auto& state = node.layout.Along(axis);
    if (state.measured) return state.needs;

    // Items come first, because a group's own needs are made from theirs.
    if (LayoutGroup* group = GroupOf(node)) {
        group->Gather();
        for (Node* item : group->Items())
            Measure(*item, axis);
    }
    Decision min, preferred, flexible;
    ContentFitter* fitter = nullptr;
    for (auto& component : node.components) {
        if (!component->hasLayoutSay || !component->active) continue;
        auto& part = static_cast<LayoutPart&>(*component);
        LayoutNeeds needs = part.Needs(axis);
        int priority = part.LayoutPriority();
        min.Hear(needs.min, priority);
        preferred.Hear(needs.preferred, priority);
        flexible.Hear(needs.flexible, priority);
        if (auto* found = part.AsFitter()) fitter = found;
    }
    // Preferred is never below min: 80 and 50 become 80 and 80.
    state.needs = {min.Result(), std::max(min.Result(), preferred.Result()), flexible.Result()};
    state.measured = true;
    if (fitter) fitter->Fit(axis, state.needs);
    return state.needs;
}

void Layouter::Place(Node& node, Axis axis) {
    auto& state = node.layout.Along(axis);
    float length = Along(node.rect.Size(), axis);
    if (state.placed && state.placedFor == length) return;
    state.placed = true;
    // Recorded even without a group, since HasWidened compares with it.
    state.placedFor = length;
    LayoutGroup* group = GroupOf(node);
    if (!group) return;
    group->Place(axis);
    for (Node* item : group->Items())
        Place(*item, axis);
}

void Layouter::Tell(Node& node) {
    // Visit sets `untold` on each node it passes, so a node without it has nothing to tell below.
    if (!node.activeInTree || !node.layout.untold) return;
    node.layout.untold = false;
    Vec2 size = node.rect.Size();
    auto isNew = [&](const Component& component) { return component.active && component.toldSize != size; };
    if (std::any_of(node.components.begin(), node.components.end(), [&](auto& c) { return isNew(*c); })) {
        // OnResized may remove components, so each is looked up and asked again just before its
        // turn.
        for (auto& component : node.ComponentHandles()) {
            if (!component || !isNew(*component)) continue;
            // Noted before the call, so a component that fails isn't told the same size again.
            component->toldSize = size;
            Attempt([&] { component->OnResized(); });
        }
    }
    for (Node* child : node.Children())
        Tell(*child);
}

} // namespace Engine
