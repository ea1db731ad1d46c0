/*
 * Declares the card for a weekly goal: Look creates the labels and the bar that the handles refer
 * to, and SetData writes to them, so it needs Look to have run.
 */
#pragma once

#include "engine/inject/Inject.h"
#include "model/service/PersonalizedDashboard.h"
#include "ui/View.h"

namespace Tavro {
class LocalizationContext;
}

namespace Tavro::UI {

class ProgressBase;

/// How many days of this week's goal are done.
class WeeklyGoal : public View {
public:
    void SetData(const Model::Ref<Model::WeeklyGoal>& goal);

private:
    void Look(Build b) override;

    Handle<Label> title;
    Handle<Label> count;
    Handle<Label> description;
    Handle<ProgressBase> progressBar;
    Handle<Label> goalComplete;
    Inject<LocalizationContext> localizationContext;
};

} // namespace Tavro::UI
