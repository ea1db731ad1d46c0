#pragma once

#include "engine/draw/Colour.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/Engine.h"

namespace Engine {
class Icon;
class Label;
class Shape;
} // namespace Engine

namespace Tavro::UI {

/// The colour of a plate, text or icon, whichever it is, with the one animation that changes it.
/// Empty until it is given a part, and again when that is gone.
class Tint {
public:
    Tint() = default;
    Tint& operator=(Shape& plate);
    Tint& operator=(Label& text);
    Tint& operator=(Icon& icon);

    explicit operator bool() const { return bool(part); }
    Node& PartNode() const { return part->node; }
    void Set(Colour colour);
    Tween To(Colour colour, float seconds) const;

    TweenSlot change;

private:
    template<class T>
    Tint& Take(T& target, Colour (T::*get)() const, void (T::*set)(Colour));

    Handle<Component> part;
    std::function<Colour()> get;
    std::function<void(Colour)> set;
};

} // namespace Tavro::UI
