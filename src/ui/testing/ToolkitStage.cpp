/*
 * Fills a container with what interface parts inject, so that samples and tests run without a
 * server, real sounds or loaded pictures. `ToolkitStage` does this in its constructor, on top of
 * the device ports of its base class.
 */
#include "ui/testing/ToolkitStage.h"

#include "client/BindClient.h"
#include "core/analytics/TavroAnalyticsLogging.h"
#include "core/device/ExternalUrls.h"
#include "core/device/KeyboardHeightHandler.h"
#include "core/localisation/BindTexts.h"
#include "core/localisation/LocalizationContext.h"
#include "core/localisation/MissingTranslationsSink.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/NotificationRegistration.h"
#include "core/settings/BuildSettings.h"
#include "engine/device/BindDevice.h"
#include "session/BindSession.h"
#include "session/testing/HeldLevelTestState.h"
#include "ui/BindToolkit.h"

namespace Tavro::UI {

void BindForSamples(Container& container, const Device& device) {
    BindDevice(container, device);
    BindTexts(container);
    // Bound under the concrete type too, by which `Flaws` finds it.
    container.Bind<MissingTranslationsSink, MissingTranslationsSinkImpl>().One<MissingTranslationsSinkImpl>();
    container.Bind<BuildSettings>().One();
    // Set before the client is bound. Names under this reserved top-level domain never resolve, so
    // no request reaches a server.
    container.Get<BuildSettings>()->restBaseUrl = "http://backend.invalid";
    BindClient(container);
    BindSession(container);
    HeldLevelTestState::Bind(container);
    container.Bind<UserPreferences>().One();
    container.Bind<KeyboardHeightHandler>().One();
    container.Bind<ExternalUrls>().One();
    container.Bind<NotificationRegistration>().One<NotificationRegistrationNop>();
    container.Bind<TavroAnalytics>().One<TavroAnalyticsLogging>();
    // Both types lead to one object: parts play through the interface, and a test reads the same
    // list through `Sounds()`. The pictures below work likewise.
    container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>();
    container.Bind<ImageLoaderPrioritized, ScriptedPictures>().One<ScriptedPictures>();
    BindToolkit(container);
    // Comes after the bindings, so that whatever the context injects is there.
    container.Get<LocalizationContext>()->SetLanguage(UiLanguage::Es419);
}

ToolkitStage::ToolkitStage() {
    BindForSamples(container, device.ports);
}

} // namespace Tavro::UI
