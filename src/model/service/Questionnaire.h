#pragma once

#include "model/service/Levels.h"
#include "model/service/QuestionnaireLeaves.h"
#include "model/service/QuestionnaireQuestion.h"
#include "model/service/QuestionnaireRules.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/Questionnaire.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
