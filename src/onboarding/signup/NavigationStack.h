#pragma once

#include "ui/screens/Screen.h"

#include <vector>

namespace Tavro::UI {

/// The screens that a learner left on the way forward.
class NavigationStack {
public:
    void Push(Handle<Screen> screen) { screens.push_back(screen); }
    Handle<Screen> Pop() {
        Handle<Screen> last = Peek();
        screens.pop_back();
        return last;
    }
    Handle<Screen> Peek() const { return screens.back(); }
    bool IsEmpty() const { return screens.empty(); }
    void Clear() { screens.clear(); }

private:
    std::vector<Handle<Screen>> screens;
};

} // namespace Tavro::UI
