#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/services/Learner.h"
#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Introduces the first week.
class WeekOneDashboardTextBlock : public View {
public:
    void SetData(const Model::Ref<Model::DashboardText>& preInfo);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Inject<SignedInLearner> signedIn;
    Handle<Label> title;
    Handle<Label> paragraph;
};

} // namespace Tavro::UI
