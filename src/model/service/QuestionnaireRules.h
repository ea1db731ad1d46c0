#pragma once

#include "model/service/Levels.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/QuestionnaireRules.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
