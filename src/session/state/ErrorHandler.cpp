#include "session/state/ErrorHandler.h"

#include "core/log/Logger.h"

namespace Tavro {

static const Logger log = LogFactory::Create<ErrorHandler>();

void ErrorHandler::DoErrorAction(const std::string& actionName, const std::exception_ptr& error) const {
    log.Error("{action} failed: {exception}", actionName, error);
    showPopup();
    errorAction();
}

} // namespace Tavro
