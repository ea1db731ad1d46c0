#pragma once

#include "model/service/RoleplayBot.h"
#include "model/service/RoleplayBotTranscription.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/RoleplayBotUsage.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
