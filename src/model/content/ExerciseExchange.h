#pragma once

#include "model/content/Envelope.h"
#include "model/content/ItemResults.h"
#include "model/content/Shared.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/ExerciseExchange.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
