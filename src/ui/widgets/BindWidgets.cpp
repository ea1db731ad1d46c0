#include "ui/widgets/BindWidgets.h"

#include "engine/scene/Factory.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

void BindWidgets(Container& container) {
    container.Bind<TopBarSkip>().One();
    BindTemplate<ProgressPrimaryHorizontal>(container);
    BindTemplate<ProgressPrimaryCircular>(container);
    BindTemplate<ProgressBarWithPercentages>(container);
    BindTemplate<TopBarProgress>(container);
    BindTemplate<ImageContainerFetched>(container);
    BindTemplate<ImageContainerFetchedWithPlaceholder>(container);
}

} // namespace Tavro::UI
