#pragma once

#include "model/content/ItemResults.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/WritingAnalysis.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
