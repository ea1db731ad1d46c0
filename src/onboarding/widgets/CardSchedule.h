/*
 * Declares a card that sums up a study schedule in three labels and stays hidden until SetData
 * gets one.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "model/service/QuestionnaireLeaves.h"
#include "ui/View.h"

namespace Tavro::UI {

/// The chosen plan in short. Without one it isn't there.
class CardSchedule : public View {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireStudySchedule> studySchedule;
    };
    void SetData(const Data& data);

private:
    static constexpr Logger log = LogFactory::Create<CardSchedule>();
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    // Look sets these three and SetData writes through them, so it must come after Look.
    Handle<Label> monthsText;
    Handle<Label> sessionsText;
    Handle<Label> minutesPerSessionText;
};

} // namespace Tavro::UI
