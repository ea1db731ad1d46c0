#pragma once

#include "model/content/Shared.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/ReactBySpeakingItem.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
