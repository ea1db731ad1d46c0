#pragma once

#include "core/analytics/TavroAnalytics.h"
#include "core/settings/BuildSettings.h"
#include "session/state/UserInterfaceState.h"
#include "ui/overlays/PopupGeneric.h"

namespace Tavro::UI {

/// Tells the learner that something failed, and the analysts, too.
class PopupError : public PopupGeneric {
public:
    enum class ErrorType { Default = 0, NetworkIssue = 1 };
    static ErrorType TypeOf(const std::exception_ptr& error);

    /// Filled member by member: `data.errorType = PopupError::ErrorType::NetworkIssue`.
    struct Data : PopupGeneric::Data {
        std::string errorSource;
        std::string popupTitle; ///< English; translated here
        std::exception_ptr exception;
        std::optional<ErrorType> errorType; ///< without one, the caller's own texts stand
        std::string requestName;
        std::string requestVariant;
    };
    void SetData(Data next);
    void Show() override;

private:
    void LookOfMore(Build texts) override;
    void FillTexts(Data& next);

    Handle<Label> errorText; ///< for developers
    Inject<const BuildSettings> buildSettings;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<UserInterfaceState> uiState;
    Inject<ActiveScene> activeScene;
};

} // namespace Tavro::UI
