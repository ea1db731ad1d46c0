#pragma once

#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "ui/View.h"

namespace Tavro {
class LocalizationContext;
}

namespace Tavro::UI {

class AudioEffectController;
class FlowTutorialController;
class ProgramViewItemV3WeekRow;
class TooltipLeft;

/// A level of the programme: a path of weeks that leads down to the level's badge.
class ProgramViewItemV3 : public View {
public:
    struct Data {
        Model::Ref<Model::UserProgramItemV3> userProgramItem;
        int activePracticeWeek = 0; ///< of the whole programme
        std::function<void()> onOpenPopover;
    };
    void SetData(Data next);

    // As in `ProgramViewV3`.
    Handle<Node> ScrollFocusPoint() const { return scrollFocusPoint; }
    Tween PlayWeekCompletion();
    Tween PlayLevelCompletion();

private:
    void Look(Build b) override;
    /// In the path, from its top.
    float PlaceOf(int week) const;
    void AddWeeks();
    void ShowWeekTooltip();
    void AddBadge();
    float ScrollFocusPlace() const;
    void BeginWeekCompletion();
    bool HasSectionTrophy() const;

    Inject<AudioEffectController> audioEffectController;
    Inject<FlowTutorialController> tutorialController;
    Inject<LocalizationContext> localizationContext;
    Inject<Factory<TooltipLeft>> tooltipLeftFactory;

    Handle<Node> path;
    Handle<Label> weeksText;
    Handle<Node> badge;
    Handle<Engine::Picture> emptyImage; ///< until the level is completed
    Handle<Engine::Picture> levelImage; ///< from then on
    Handle<Label> levelText;
    Handle<ProgramViewItemV3WeekRow> currentlyActiveWeek;
    Handle<TooltipLeft> weekTooltip;
    Handle<Node> scrollFocusPoint;
    Data data;
};

} // namespace Tavro::UI
