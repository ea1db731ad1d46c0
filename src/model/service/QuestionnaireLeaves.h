#pragma once

#include "model/service/QuestionnaireRules.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/QuestionnaireLeaves.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
