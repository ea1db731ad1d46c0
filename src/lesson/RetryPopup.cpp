#include "lesson/RetryPopup.h"

namespace Tavro::UI {

void RetryPopup::Show(ScreenRun& run, const std::string& text, std::function<void()> onRetry,
                      std::function<void()> onClose) {
    PopupGeneric& popup = popups->Create(popupCanvas->Parent());
    Subscription withRun = run.life.Add([popup = Handle<PopupGeneric>(popup)] {
        if (popup) popup->Hide();
    });
    auto leaveBy = [withRun](std::function<void()> way) {
        return [withRun, way]() mutable {
            if (!withRun.Active()) return;
            auto go = way;
            withRun.End();
            go();
        };
    };
    PopupGeneric::Data data;
    data.titleText = localizationContext->GetString("Error");
    data.contentText = text;
    data.buttonText = localizationContext->GetString("Retry");
    data.onOk = leaveBy(std::move(onRetry));
    data.secondButtonText = localizationContext->GetString("Close");
    data.secondButtonAction = leaveBy(onClose);
    data.onClose = leaveBy(std::move(onClose));
    popup.SetData(std::move(data));
    popup.Show();
}

void RetryPopup::ShowConnectionProblem(ScreenRun& run, std::function<void()> onRetry,
                                       std::function<void()> onClose) {
    Show(run,
         localizationContext->GetString("Please check your internet connection and try again. If the problem "
                                        "persists, please contact our support team."),
         std::move(onRetry), std::move(onClose));
}

} // namespace Tavro::UI
