#include "ui/widgets/BindWidgets.h"

#include "engine/inject/Container.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

void BindWidgets(Container& container) {
    container.Bind<TopBarSkip>().One();
}

} // namespace Tavro::UI
