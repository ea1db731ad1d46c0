/*
 * Leads the learner through what recording needs: first the permission, then, on a desktop, a
 * microphone. AskPermissionIfNeeded shows either the explaining screen, which goes on to the
 * system's question, or a popup that leads to the settings.
 * CheckRecordingDevicesAndIfReadyToRecord answers false without permission, true when ready and
 * nothing while a popup is open; afterDevicePopup then holds what to do once a microphone is
 * chosen. OnMicrophoneOff uses the same popups when the microphone fails. The handle devicePopup
 * keeps track of the open one, so that they don't pile up.
 */
#include "media/recording/MicrophonePermissions.h"

#include "engine/text/Markup.h"
#include "ui/Tell.h"
#include "ui/overlays/PopupButtonList.h"
#include "ui/overlays/PopupGeneric.h"

namespace Tavro::UI {

using Access = MicrophoneRequest::MicrophoneAccess;

bool MicrophonePermissions::IsRecordingAllowed() const {
    return microphoneRequest->IsPermittedToRecord();
}

// ---- Permission

void MicrophonePermissions::AskPermissionIfNeeded(Handle<Node> parent,
                                                  std::function<void()> screenContinueAction,
                                                  std::function<void()> screenCancelAction) {
    Access access = microphoneRequest->GetMicrophoneAccess();
    // Neither action is called here; the caller can simply go on.
    if (access == Access::AccessGiven) return;
    log.Information("Recstuff: AccessGiven False");
    // The popup only points to the settings, so the two actions passed in are dropped in this
    // case.
    if (access == Access::NoAccess)
        ShowPermissionPopup();
    else
        ShowPermissionScreen(parent, std::move(screenContinueAction), std::move(screenCancelAction));
}

void MicrophonePermissions::ShowPermissionScreen(Handle<Node> parent, std::function<void()> continueAction,
                                                 std::function<void()> cancelAction) {
    // The callbacks are made before Show returns the node they have to destroy. They share this
    // handle, which is filled afterwards and turns null once the node is gone.
    auto screen = std::make_shared<Handle<Node>>();
    auto close = [screen] {
        if (*screen) (*screen)->Destroy();
    };
    // Shared and captured by value, so the screen's callbacks don't depend on this object.
    auto request = microphoneRequest.Shared();
    *screen = accessScreen->Show(
        parent ? *parent : popupCanvas->Parent(),
        [=] {
            close();
            // The action is handed on to the request instead of being called right away, as the
            // system's answer is still to come.
            request->RequestMicrophone(continueAction, nullptr);
        },
        [=] {
            close();
            Tell(cancelAction);
        });
}

void MicrophonePermissions::ShowPermissionPopup() {
    PopupGeneric& popup = popups->Create(popupCanvas->Parent());
    auto hide = [&popup] { popup.Hide(); };
    PopupGeneric::Data data;
    data.titleText = localizationContext->GetString("Allow access to microphone");
    data.contentText =
        localizationContext->GetString("Go to iOS Settings and enable Microphone access to Tavro.");
    data.buttonText = localizationContext->GetString("Go to Settings");
    data.onOk = [request = microphoneRequest.Shared()] { request->TryOpenSettings(); };
    data.secondButtonText = localizationContext->GetString("Not now");
    data.secondButtonAction = hide;
    data.onClose = hide;
    popup.SetData(std::move(data));
    popup.Show();
}

// ---- Devices

std::optional<bool> MicrophonePermissions::CheckRecordingDevicesAndIfReadyToRecord(
    std::function<void()> onSkipClicked, std::function<void()> onReturnToDashboardClicked,
    std::function<void()> onMicrophoneSelected) {
    if (!IsRecordingAllowed()) return false;
    log.Information("Recstuff: - AccessGiven");

    // The devices may have changed while the learner is asked about them. Whoever waits for that goes on as
    // soon as there is nothing more to ask.
    std::function<void()> waiting;
    // An open popup shows an outdated list. It is replaced, and the callback that waited for it is
    // kept.
    if (devicePopup) {
        devicePopup->Destroy();
        waiting = std::move(afterDevicePopup);
    }
    if (!CanShowMicrophoneAmountPopups()) {
        // Only the earlier callback is told. The present caller learns from the result that it can
        // go on, so onMicrophoneSelected isn't called.
        Tell(waiting);
        return true;
    }
    // A new callback takes the place of the one that waited, which stays only if none was given.
    // This must be set before the popup is made, because ShowMicSelectionPopup copies it into each
    // option.
    afterDevicePopup = onMicrophoneSelected ? std::move(onMicrophoneSelected) : std::move(waiting);
    if (microphone->Devices().empty())
        ShowNoMicrophonesDetectedPopup(std::move(onSkipClicked), std::move(onReturnToDashboardClicked));
    else
        ShowMicSelectionPopup();
    // Not decided yet: the popup's callbacks carry on from here.
    return std::nullopt;
}

bool MicrophonePermissions::CanShowMicrophoneAmountPopups() const {
    // A desktop asks when MicrophoneSelect isn't set, and also when it is but no device is listed.
    return platform->IsDesktop() && (!recorder->MicrophoneSelect() || microphone->Devices().empty());
}

void MicrophonePermissions::OnMicrophoneOff(std::function<void()> onSkipClicked,
                                            std::function<void()> onReturnToDashboardClicked) {
    // A popup that is already open stays, together with the callback that waits for it.
    if (recorder->IsPutAway() || recorder->CheckDevices() || devicePopup) return;
    size_t listed = microphone->Devices().size();
    if (listed && recorder->MicrophoneName().empty()) return; // the next recording takes another
    // Nobody waits for a choice here. A callback left from an earlier check would otherwise be
    // copied into the options and run.
    afterDevicePopup = nullptr;
    // With a single device listed there is no other to switch to, so choosing would be pointless.
    if (listed > 1 && platform->IsDesktop())
        ShowMicSelectionPopup();
    else
        ShowNoMicrophonesDetectedPopup(std::move(onSkipClicked), std::move(onReturnToDashboardClicked));
}

void MicrophonePermissions::ShowNoMicrophonesDetectedPopup(std::function<void()> onSkipClicked,
                                                           std::function<void()> onReturnToDashboardClicked) {
    PopupGeneric& popup = popups->Create(popupCanvas->Parent());
    // Wraps an action so that the popup is hidden before it runs. An empty action just hides it.
    auto hideAfter = [&popup](std::function<void()> action) {
        return [&popup, action] {
            popup.Hide();
            Tell(action);
        };
    };
    PopupGeneric::Data data;
    devicePopup = popup.node;
    data.titleText = localizationContext->GetString("No microphone");
    data.contentText =
        localizationContext->GetString("No microphone detected skip speaking items or return to dashboard.");
    data.buttonText = localizationContext->GetString("Skip");
    data.onOk = hideAfter(std::move(onSkipClicked));
    data.secondButtonText = localizationContext->GetString("Return to dashboard");
    data.secondButtonAction = hideAfter(std::move(onReturnToDashboardClicked));
    // What another program has taken may be free again.
    if (!microphone->Devices().empty()) data.onClose = hideAfter(nullptr);
    popup.SetData(std::move(data));
    popup.Show();
}

void MicrophonePermissions::ShowMicSelectionPopup() {
    PopupButtonList& popup = listPopups->Create(popupCanvas->Parent());
    devicePopup = popup.node;
    PopupButtonList::Data data;
    data.text = localizationContext->GetString("Select microphone");
    data.showDimmer = true;
    for (auto& device : microphone->Devices()) {
        // Each option carries its own copy of the device name and of the callback, so later
        // changes to afterDevicePopup don't reach an open popup.
        auto choose = [recorder = recorder.Shared(), &popup, device, then = afterDevicePopup] {
            recorder->SetMicrophoneName(device);
            // It runs with the old one; the next recording starts it anew.
            recorder->StopConstantRecording();
            popup.node.Destroy();
            Tell(then);
        };
        // Escaped for display only, as a name may contain signs that the label would read as
        // markup. The recorder gets the name unchanged.
        data.onOptions.push_back({EscapeMarkup(device), choose});
    }
    popup.SetData(std::move(data));
    popup.Show();
}

} // namespace Tavro::UI
