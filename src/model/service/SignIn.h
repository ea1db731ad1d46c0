#pragma once

#include "model/service/User.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/SignIn.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
