#pragma once

#include "model/service/QuestionnaireContents.h"
#include "model/service/QuestionnaireRules.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/QuestionnaireQuestion.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
