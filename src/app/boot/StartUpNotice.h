#pragma once

#include <exception>

namespace Tavro {

/// Why the app can't start.
enum class StartUpNotice { ServiceOut, UpdateApp, GenericError, Retry };

/// What to tell about a failure on the way.
StartUpNotice NoticeFor(const std::exception_ptr& error);

} // namespace Tavro
