#pragma once

namespace Engine {
class Node;
}

namespace Tavro::UI {

/// Where learners choose when to be reminded of their practice. Without it the settings have no such row.
class RemindersScreen {
public:
    virtual ~RemindersScreen() = default;
    /// Over `parent`, once.
    virtual void Show(Engine::Node& parent) = 0;
};

} // namespace Tavro::UI
