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
    /// `dress` adds what this template has beyond the component itself.
    explicit Factory(std::function<void(T&)> dress = nullptr) : dress(std::move(dress)) {}

    T& Create(Node& parent) const {
        T& made = parent.AddChild(TypeName<T>()).template Add<T>();
        if (dress) dress(made);
        return made;
    }

private:
    std::function<void(T&)> dress;
};

/// Binds a template, so that `Inject<Factory<T>, "id">` finds it.
template<class T>
void BindTemplate(Container& container, std::string id = {}, std::function<void(T&)> dress = nullptr) {
    container.Bind<Factory<T>>(std::move(id)).To(std::make_shared<Factory<T>>(std::move(dress)));
}

} // namespace Engine
