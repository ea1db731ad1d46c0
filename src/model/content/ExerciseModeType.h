#pragma once

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/ExerciseModeType.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
