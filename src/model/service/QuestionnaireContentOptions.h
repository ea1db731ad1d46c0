#pragma once

#include "model/service/QuestionnaireLeaves.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/QuestionnaireContentOptions.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
