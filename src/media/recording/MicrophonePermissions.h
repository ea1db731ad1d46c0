#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "engine/audio/Microphone.h"
#include "engine/device/Platform.h"
#include "engine/scene/Factory.h"
#include "media/recording/MicrophoneAccessScreen.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/Recorder.h"
#include "ui/screens/PopupCanvas.h"

#include <optional>

namespace Tavro::UI {

class PopupButtonList;
class PopupGeneric;

/// Sees to it, together with the learner, that the app may record and knows with which microphone.
class MicrophonePermissions {
public:
    /// False without the permission, true when all is ready. Nothing when the learner is asked about devices;
    /// what they choose is called then.
    std::optional<bool>
    CheckRecordingDevicesAndIfReadyToRecord(std::function<void()> onSkipClicked,
                                            std::function<void()> onReturnToDashboardClicked,
                                            std::function<void()> onMicrophoneSelected);
    /// A recording has ended because the microphone can't be opened or is lost. Asks what to do, or which one
    /// to take, unless the app itself has let go of it.
    void OnMicrophoneOff(std::function<void()> onSkipClicked,
                         std::function<void()> onReturnToDashboardClicked);
    /// Whoever refused earlier is led to the settings; the others get an explanation and then the system's
    /// question.
    void AskPermissionIfNeeded(Handle<Node> parent, std::function<void()> screenContinueAction,
                               std::function<void()> screenCancelAction);
    /// Leads to the settings.
    void ShowPermissionPopup();
    bool IsRecordingAllowed() const;

private:
    static constexpr Logger log = LogFactory::Create<MicrophonePermissions>();

    /// Phones choose the microphone themselves.
    bool CanShowMicrophoneAmountPopups() const;
    void ShowPermissionScreen(Handle<Node> parent, std::function<void()> continueAction,
                              std::function<void()> cancelAction);
    void ShowNoMicrophonesDetectedPopup(std::function<void()> onSkipClicked,
                                        std::function<void()> onReturnToDashboardClicked);
    void ShowMicSelectionPopup();

    Inject<Recorder> recorder;
    Inject<MicrophoneRequest> microphoneRequest;
    Inject<Microphone> microphone;
    Inject<Platform> platform;
    Inject<LocalizationContext> localizationContext;
    Inject<PopupCanvas> popupCanvas;
    Inject<MicrophoneAccessScreen> accessScreen;
    Inject<Factory<PopupGeneric>> popups;
    Inject<Factory<PopupButtonList>> listPopups;

    Handle<Node> devicePopup;
    std::function<void()> afterDevicePopup;
};

} // namespace Tavro::UI
