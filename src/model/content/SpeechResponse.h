#pragma once

#include "model/content/Shared.h"
#include "model/content/SpeechRequest.h"
#include "model/service/RoleplayBotTranscription.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/SpeechResponse.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
