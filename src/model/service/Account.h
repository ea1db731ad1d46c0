#pragma once

#include "model/service/SignIn.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/Account.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
