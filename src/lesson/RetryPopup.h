#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/scene/Factory.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

/// What a learner said or wrote couldn't be judged. They try again, or close this and go on otherwise.
class RetryPopup {
public:
    /// Goes with the run, then without a callback. Only one way out counts.
    void Show(ScreenRun& run, const std::string& text, std::function<void()> onRetry,
              std::function<void()> onClose);
    /// When the request itself has failed.
    void ShowConnectionProblem(ScreenRun& run, std::function<void()> onRetry, std::function<void()> onClose);

private:
    Inject<Factory<PopupGeneric>, "twoButtonPrimaryLink"> popups;
    Inject<PopupCanvas> popupCanvas;
    Inject<LocalizationContext> localizationContext;
};

} // namespace Tavro::UI
