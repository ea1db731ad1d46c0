#pragma once

#include "model/content/Shared.h"
#include "model/content/SpeechResponse.h"
#include "model/service/Levels.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/StartingLevelState.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
