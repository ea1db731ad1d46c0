/*
 * Gives shapes, labels and icons one way to have their colour read, set and animated. Each
 * assignment goes through `Take`, which keeps the part and binds its own getter and setter; `Set`
 * and `To` then work without knowing its type.
 */
#include "ui/Tint.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

template<class T>
Tint& Tint::Take(T& target, Colour (T::*getter)() const, void (T::*setter)(Colour)) {
    part = target;
    get = [&target, getter] { return (target.*getter)(); };
    set = [&target, setter](Colour colour) { (target.*setter)(colour); };
    return *this;
}

Tint& Tint::operator=(Shape& plate) {
    return Take(plate, &Shape::Fill, &Shape::SetFill);
}
Tint& Tint::operator=(Label& text) {
    return Take(text, &Label::Tint, &Label::SetTint);
}
Tint& Tint::operator=(Icon& icon) {
    return Take(icon, &Icon::Tint, &Icon::SetTint);
}

void Tint::Set(Colour colour) {
    change = Tween();
    if (part) set(colour);
}

// Unlike `Set`, this needs a part to be there.
Tween Tint::To(Colour colour, float seconds) const {
    return Engine::To<Colour>(*part, get, set, colour, seconds);
}

} // namespace Tavro::UI
