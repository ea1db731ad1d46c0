#pragma once

#include "engine/inject/Container.h"
#include "engine/layout/LayoutNeeds.h"
#include "engine/reactive/Alive.h"
#include "engine/scene/Component.h"
#include "engine/scene/Rectangle.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {

class Painter;
class Stage;

/// One thing in the scene: a box with children and components. Later children are drawn above earlier ones.
class Node final : public Trackable {
public:
    /// What a node keeps when it moves to another parent.
    enum class Keep {
        Layout, ///< anchors, position and size, now in the new parent
        Place   ///< where it is on the screen, and its size
    };
    enum class Change {
        Place,
        Size, ///< or the size that it needs
        Look,
        Children
    };

    Node(Stage& stage, std::string name);

    Stage& stage;
    std::string name;
    Rectangle rect{*this};

    // ---- Tree

    Node* Parent() const { return parent; }
    size_t ChildCount() const { return children.size(); }
    Node& Child(size_t index) const { return *children.at(index); }
    /// A copy, so that the tree may change meanwhile.
    std::vector<Node*> Children() const;
    Node& AddChild(std::string name = {});
    void SetParent(Node& newParent, Keep keep);

    size_t SiblingIndex() const;
    /// The order among siblings; what is too large means last.
    void SetSiblingIndex(size_t index);
    void MoveToFront() { SetSiblingIndex(size_t(-1)); }
    void MoveToBack() { SetSiblingIndex(0); }

    /// The first descendant of that name, nearest level first; null without one.
    Node* FindChild(std::string_view name) const;
    /// Whether this node is `other` or stands below it.
    bool IsWithin(const Node& other) const;

    // ---- Activity

    void SetActive(bool active);
    bool ActiveSelf() const { return activeSelf; }
    bool ActiveInTree() const { return activeInTree; }

    /// Takes the node out of the tree at once: handles to it are empty, its subscriptions and routines have
    /// ended. It is deleted at the end of the frame, so this is safe from any of its own callbacks.
    void Destroy();
    void DestroyChildren();

    // ---- Layout

    /// Lays out what changed here and below at once, not only at the end of the frame, and tells who has a
    /// new size. The node itself keeps its place in the groups above it until then.
    void RebuildLayout();

    // ---- Components

    /// Makes a component here; its `Inject` members fill themselves from the stage's container.
    template<class C, class... Args>
    C& Add(Args&&... args) {
        Component::Making making(*this);
        Container::Scope scope(MakingContainer());
        auto made = std::make_unique<C>(std::forward<Args>(args)...);
        C& component = *made;
        Attach(std::move(made));
        return component;
    }

    /// The first component that is a `C`, which may be an interface.
    template<class C>
    C* Get() const {
        for (auto& component : components) {
            if (auto* found = dynamic_cast<C*>(component.get())) return found;
        }
        return nullptr;
    }
    template<class C>
    C& GetOrAdd() {
        C* found = Get<C>();
        return found ? *found : Add<C>();
    }
    /// Here or in the nearest ancestor that has one.
    template<class C>
    C* GetInParents() const {
        for (const Node* node = this; node; node = node->parent) {
            if (auto* found = node->Get<C>()) return found;
        }
        return nullptr;
    }
    /// Here or below, in drawing order.
    template<class C>
    std::vector<C*> GetInChildren(bool withInactive = false) const {
        std::vector<C*> found;
        Collect(found, withInactive);
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    /// A new child of `into` that looks as this node does now, with all that is below it. Only visible
    /// components and those for layout are copied, none that do something.
    Node& CloneLook(Node& into) const;

    // ---- For the stage and the components

    void Draw(Painter& painter) const;
    /// Says that the next picture or layout differs.
    void Changed(Change change);

private:
    friend class Stage;
    friend class Component;
    friend class Layouter;

    template<class C>
    void Collect(std::vector<C*>& found, bool withInactive) const {
        if (!withInactive && !activeSelf) return;
        for (auto& component : components) {
            if (auto* match = dynamic_cast<C*>(component.get())) found.push_back(match);
        }
        for (auto& child : children)
            child->Collect(found, withInactive);
    }

    Container& MakingContainer() const;
    void Attach(std::unique_ptr<Component> component);
    std::unique_ptr<Node> Detach();
    void RefreshActive();
    void Die();
    /// All below at once, so that what ends with one of them can't destroy another and change the tree.
    void MarkDead();
    void EndLives();
    void TellDestroyed();
    /// The box of everything drawn here and below, from the parent's lower left corner. Kept until something
    /// moves.
    const Rect& Reach() const;
    void ForgetReach();
    std::vector<Handle<Component>> ComponentHandles() const;

    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
    std::vector<std::unique_ptr<Component>> components;
    LayoutState layout;
    mutable std::optional<Rect> reach;
    bool activeSelf = true;
    bool activeInTree = false;
    bool dead = false;
    Alive<Node> alive;
};

} // namespace Engine
