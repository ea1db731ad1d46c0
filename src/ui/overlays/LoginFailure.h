#pragma once

#include "engine/scene/Factory.h"
#include "ui/overlays/FailurePopup.h"

namespace Tavro::UI {

/// Says why a login failed, wherever it was tried: a wrong password is news, anything else an error.
class LoginFailure {
public:
    void Show(const std::string& requestName, const std::exception_ptr& exception);

private:
    Inject<Factory<PopupGeneric>> popups;
    Inject<FailurePopup> failurePopup;
    Inject<LocalizationContext> localizationContext;
    Inject<PopupCanvas> popupCanvas;
};

} // namespace Tavro::UI
