/*
 * Logs and stores each new configuration, and reads the id and the country from the one held, with
 * empty values while there is none.
 */
#include "session/state/ConfigState.h"

#include "model/service/ClientConfig.h"

namespace Tavro {

void ConfigState::SetResponse(const ResponseRef& newResponse) {
    log.Debug("Set Config response: \n{response}", ToString(newResponse));
    response.Set(newResponse);
}

Uuid ConfigState::ConfigUuid() const {
    return response.Get() ? response.Get()->uuid : Uuid();
}

Model::Text ConfigState::Country() const {
    return response.Get() ? response.Get()->country : Model::Text();
}

} // namespace Tavro
