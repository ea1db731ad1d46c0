#pragma once

#include "model/content/ItemResults.h"
#include "model/content/SpeechResponse.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/ItemEvents.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
