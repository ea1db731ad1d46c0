#pragma once

#include "engine/device/Clock.h"
#include "model/record/Ref.h"

#include <string>
#include <string_view>

namespace Tavro::Model {
struct QuestionnaireStateRequest;
struct QuestionnaireStudySchedule;
} // namespace Tavro::Model

namespace Tavro {

// The answers that a tester's account gets who skips the questionnaire.

/// One of the plans that testers can choose from: 0 or 1.
struct StudySchedulePreset {
    std::string description;
    Model::Ref<Model::QuestionnaireStudySchedule> schedule;
};
StudySchedulePreset GetStudySchedule(int studySchedule);

/// Completes `prepared`, the answers that are the same for all. Throws for a text that isn't such a record.
Model::Ref<Model::QuestionnaireStateRequest>
FinishQuestionnaire(std::string_view prepared, const std::string& email, const std::string& firstName,
                    int studySchedule, const Engine::Clock& clock);

} // namespace Tavro
