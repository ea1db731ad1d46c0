#pragma once

#include "engine/inject/Inject.h"
#include "engine/layout/ScrollArea.h"
#include "engine/reactive/Property.h"
#include "ui/Engine.h"

namespace Tavro {
class LocalizationContext;
}

namespace Tavro::UI {

class FlowTutorialController;

/// The hint at what the learner does next. Stands in the node of that card or row, which has a button.
class Invitation : public Component {
public:
    /// `rect` is where it points.
    explicit Invitation(Node& rect);

    bool begun = false; ///< it says to go on, not to start

    /// Brings the card into view and, once it has been in sight for a moment, shows the hint. Without an
    /// area, the dashboard does the scrolling.
    void Extend(Handle<ScrollArea> scrollRect);
    void HoldBack() { extending = Routine(); }
    /// At once, if the button works.
    void Show();
    void Show(std::string text);

private:
    void OnCreated() override;
    void Draw(Painter& painter) const override;
    Routine ShowOnceSeen(Handle<ScrollArea> scrollRect);

    Handle<Node> rect;
    Event<> drawn;
    Property<bool> seen;
    RoutineSlot extending;

    Inject<FlowTutorialController> tutorialController;
    Inject<LocalizationContext> localizationContext;
};

} // namespace Tavro::UI
