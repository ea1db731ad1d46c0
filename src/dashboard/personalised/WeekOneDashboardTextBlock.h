/*
 * Declares a view that is built from one text and an optional picture; its injected services
 * translate the text, fit the description to the signed-in learner and help to load the picture.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/services/Learner.h"
#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

class ImageUrlResolver;

/// Introduces the first week.
class WeekOneDashboardTextBlock : public View {
public:
    /// Once.
    void SetData(const Model::Ref<Model::DashboardText>& preInfo,
                 const Model::Ref<Model::Image>& headerImage = nullptr);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Inject<SignedInLearner> signedIn;
    Inject<ImageUrlResolver> imageUrlResolver;
};

} // namespace Tavro::UI
