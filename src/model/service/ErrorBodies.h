#pragma once

#include "model/content/ExerciseExchange.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/ErrorBodies.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
