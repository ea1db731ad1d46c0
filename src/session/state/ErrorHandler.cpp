/*
 * Logs the failure first, then shows the popup, then leaves the failed scene.
 */
#include "session/state/ErrorHandler.h"

namespace Tavro {

void ErrorHandler::DoErrorAction(const std::string& actionName, const std::exception_ptr& error) const {
    log.Error("{action} failed: {exception}", actionName, error);
    showPopup();
    errorAction();
}

} // namespace Tavro
