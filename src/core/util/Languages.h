#pragma once

#include "core/util/Enumeration.h"

namespace Tavro {

// The numbers are the backend's own; 0 means that none was given.
enum class StudyLanguage { EnGB = 1, EnUS = 2, Fi = 3 };
enum class UiLanguage { Es419 = 1 };

EnumTable TableOf(StudyLanguage);
EnumTable TableOf(UiLanguage);

} // namespace Tavro
