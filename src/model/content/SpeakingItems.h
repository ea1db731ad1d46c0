#pragma once

#include "model/content/Shared.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/SpeakingItems.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
