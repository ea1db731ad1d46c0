#pragma once

#include "engine/scene/Node.h"

#include <map>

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

/// All templates of a container by name, so that a test can make each.
struct Templates {
    std::map<std::string, std::function<void(Node& parent)>> make;
};

/// Binds a template, so that `Inject<Factory<T>, "id">` finds it. Templates of one component differ in what
/// its constructor is given, or in the class that is `Made`.
template<class T, class Made = T, class... Args>
void BindTemplate(Container& container, std::string id = {}, Args... args) {
    auto factory = std::make_shared<Factory<T>>([=](Node& parent) -> T& {
        return parent.AddChild(ShortTypeName<Made>()).template Add<Made>(args...);
    });
    if (!container.Find<Templates>()) container.Bind<Templates>().One();
    container.Get<Templates>()->make[TypeName<T>() + " " + id] = [factory](Node& parent) {
        factory->Create(parent);
    };
    container.Bind<Factory<T>>(std::move(id)).To(std::move(factory));
}

} // namespace Engine
