#pragma once

#include "model/content/ExerciseExchange.h"
#include "model/content/ItemResults.h"
#include "model/content/Shared.h"
#include "model/service/RoleplayBotTranscription.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/SpeechRequest.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
