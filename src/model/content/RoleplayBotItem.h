#pragma once

#include "model/content/Shared.h"
#include "model/service/RoleplayBot.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/RoleplayBotItem.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
