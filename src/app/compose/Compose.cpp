#include "app/compose/Compose.h"

#include "app/compose/CoreServices.h"
#include "client/BindClient.h"
#include "media/BindMedia.h"
#include "session/BindSession.h"
#include "ui/BindToolkit.h"

namespace Tavro {

void Compose(Engine::Container& container) {
    BindCoreServices(container);
    BindClient(container);
    BindSession(container);
    UI::BindToolkit(container);
    UI::BindMedia(container);
}

} // namespace Tavro
