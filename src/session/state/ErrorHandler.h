#pragma once

#include "core/log/Logger.h"
#include "core/util/BoundAction.h"

#include <exception>
#include <string>

namespace Tavro {

/// The last resort of a scene that couldn't start.
class ErrorHandler {
public:
    /// Tells the learner that something went wrong. The boot scene sets it.
    BoundAction<> showPopup;
    /// What leads out of the scene that failed.
    BoundAction<> errorAction;

    void DoErrorAction(const std::string& actionName, const std::exception_ptr& error) const;

private:
    static constexpr Logger log = LogFactory::Create<ErrorHandler>();
};

} // namespace Tavro
