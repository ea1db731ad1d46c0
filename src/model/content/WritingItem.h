#pragma once

#include "model/content/Shared.h"
#include "model/service/WritingAnalysis.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/WritingItem.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
