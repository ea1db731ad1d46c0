#pragma once

#include "core/util/BoundAction.h"
#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "ui/overlays/PopupError.h"

namespace Tavro::UI {

/// Tells the learner that a request failed.
class FailurePopup {
public:
    /// The usual error when the backend refused it, else that there is no connection. `source` is for
    /// developers. The button tries again where that is possible.
    void ShowFailure(const std::exception_ptr& error, const std::string& source,
                     const std::string& requestName, const BoundAction<>& tryAgain = {});
    /// The usual error, whatever the exception says.
    void ShowError(const std::exception_ptr& error, const std::string& source,
                   const std::string& requestName);
    /// That there is no connection, whatever the error says.
    void ShowNetworkIssue(const std::exception_ptr& error, const std::string& source,
                          const std::string& requestName);

private:
    void Show(PopupError::ErrorType type, const std::exception_ptr& error, const std::string& source,
              const std::string& requestName, const BoundAction<>& tryAgain = {});

    Inject<Factory<PopupError>> popups;
    Inject<LocalizationContext> localizationContext;
    Inject<PopupCanvas> popupCanvas;
};

} // namespace Tavro::UI
