#pragma once

#include "dashboard/shared/SimpleItemDashboard.h"
#include "engine/layout/ScrollArea.h"
#include "engine/reactive/Property.h"

namespace Tavro {
class LocalizationContext;
}

namespace Tavro::UI {

class FlowTutorialController;

/// A card among those of a practice day, which are done one after the other. The current one brings itself
/// into view and invites to tap it.
class PersonalizedCard : public SimpleItemDashboard {
public:
    PersonalizedCard();
    ~PersonalizedCard() override;

    /// A tap on it starts something.
    bool IsAvailable() const;
    void OnClickCourse() override;
    void ShowHint();
    /// It comes only with `ShowHint`: the page tells something else first.
    void HoldHintBack() { focusing = Routine(); }

protected:
    struct State {
        Model::Text name;
        Model::Ref<Model::Image> image;
        bool completed = false;
        bool current = false;
        bool begun = false;
        Handle<ScrollArea> scrollRect;
        std::function<void()> onClick; ///< without it, the card can't be tapped
    };
    void Show(State next);

private:
    void Look(Build b) override;
    /// Comes only while the card is in sight.
    void Draw(Painter&) const override { drawn.Fire(); }
    void MakeRoomForHint();
    Routine Focus();

    Inject<FlowTutorialController> tutorialController;
    Inject<LocalizationContext> localizationContext;

    State state;
    Event<> drawn;
    Property<bool> seen;
    RoutineSlot focusing;
};

} // namespace Tavro::UI
