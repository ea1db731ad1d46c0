/*
 * Tells whether the app may record from two sources, a stored mark that the learner was asked and
 * the system's live permission, and records each answer to a request in the store before it runs
 * the matching callback.
 */
#include "media/recording/MicrophoneRequest.h"

namespace Tavro::UI {

/// Whether the learner was ever asked; what they answered may have changed since.
constexpr auto micPref = "micPermission";

static void SetPermission(Store& store, bool granted) {
    store.Set(micPref, int(granted));
    LogFactory::Create<MicrophoneRequest>().Information(
        "{answer}: {value}", granted ? "access granted" : "access denied", int(granted));
}

MicrophoneRequest::MicrophoneAccess MicrophoneRequest::GetMicrophoneAccess() const {
    // The mark is tested first, so a permission already granted in the system still reads as
    // Undefined until RequestMicrophone has stored an answer.
    if (!store->Has(micPref)) return MicrophoneAccess::Undefined;
    return permissions->Granted(Permission::Microphone) ? MicrophoneAccess::AccessGiven
                                                        : MicrophoneAccess::NoAccess;
}

void MicrophoneRequest::RequestMicrophone(std::function<void()> granted, std::function<void()> denied) {
    auto answer = [store = store.Shared(), granted, denied](bool isGranted) {
        SetPermission(*store, isGranted);
        if (auto& callback = isGranted ? granted : denied) callback();
    };
    // With the permission already there, `granted` runs before this method returns, so callers
    // must be ready for that.
    if (permissions->Granted(Permission::Microphone)) return answer(true);
    permissions->Request(Permission::Microphone,
                         [answer](PermissionAnswer given) { answer(given == PermissionAnswer::Granted); });
}

void MicrophoneRequest::TryOpenSettings() {
    browser->OpenAppSettings();
}

} // namespace Tavro::UI
