#pragma once

#include "model/record/Declare.h"
namespace Tavro::Model {

// Where audio, pictures and catalogues come from until a configuration says otherwise.
inline constexpr const char* DefaultContentAddress = "https://content.tavro.example";

#include "model/service/ClientConfig.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
