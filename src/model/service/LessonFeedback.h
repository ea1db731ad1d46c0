#pragma once

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/LessonFeedback.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
