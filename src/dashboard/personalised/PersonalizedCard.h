#pragma once

#include "dashboard/shared/SimpleItemDashboard.h"
#include "engine/layout/ScrollArea.h"

namespace Tavro::UI {

/// A card among those of a practice day, which are done one after the other. The current one brings itself
/// into view and invites to tap it.
class PersonalizedCard : public SimpleItemDashboard {
public:
    /// A tap on it starts something.
    bool IsAvailable() const;
    void OnClickCourse() override;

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
    void Show(State state);

private:
    void Look(Build b) override;
    void MakeRoomForHint();

    std::function<void()> onClick;
};

} // namespace Tavro::UI
