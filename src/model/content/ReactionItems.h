#pragma once

#include "model/content/ChoiceItems.h"
#include "model/content/Shared.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/ReactionItems.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
