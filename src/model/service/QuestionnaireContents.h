#pragma once

#include "model/service/QuestionnaireContentOptions.h"
#include "model/service/QuestionnaireLeaves.h"
#include "model/service/QuestionnaireRules.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/QuestionnaireContents.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
