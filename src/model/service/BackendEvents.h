#pragma once

#include "model/content/Shared.h"
#include "model/service/Levels.h"
#include "model/service/QuestionnaireQuestion.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/BackendEvents.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
