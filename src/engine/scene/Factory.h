#pragma once

#include "engine/scene/Node.h"

namespace Engine {

/// Makes copies of a template: components with their look, each injected anew.
///
///     Inject<Factory<PopupGeneric>> popups;
///     PopupGeneric& popup = popups->Create(canvas);
template<class T>
class Factory {
public:
    explicit Factory(std::function<T&(Node&)> make) : make(std::move(make)) {}
    T& Create(Node& parent) const { return make(parent); }

private:
    std::function<T&(Node&)> make;
};

/// Binds a template, so that `Inject<Factory<T>, "id">` finds it. Templates of one component differ in what
/// its constructor is given, or in the class that is `Made`.
template<class T, class Made = T, class... Args>
void BindTemplate(Container& container, std::string id = {}, Args... args) {
    container.Bind<Factory<T>>(std::move(id)).To(std::make_shared<Factory<T>>([=](Node& parent) -> T& {
        return parent.AddChild(ShortTypeName<Made>()).template Add<Made>(args...);
    }));
}

} // namespace Engine
