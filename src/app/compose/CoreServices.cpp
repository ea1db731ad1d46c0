#include "app/compose/CoreServices.h"

#include "core/analytics/TavroAnalyticsFirebase.h"
#include "core/device/ExternalUrls.h"
#include "core/device/GooglePlayServicesCheck.h"
#include "core/device/KeyboardHeightHandler.h"
#include "core/device/RequestStoreReview.h"
#include "core/localisation/BindTexts.h"
#include "core/log/DebugLogPanelSink.h"
#include "core/log/PlatformSink.h"
#include "core/preferences/TutorialTracker.h"
#include "core/services/BrazeHandler.h"
#include "core/services/MobileAttribution.h"
#include "core/services/NotificationRegistration.h"
#include "core/services/ServiceRecorder.h"
#include "core/services/TavroCrashlytics.h"
#include "core/services/TavroEventAnalytics.h"
#include "engine/device/Console.h"
#include "engine/device/Files.h"
#include "engine/device/Platform.h"

namespace Tavro {

namespace {

// Declared only to name the logger's category, so it needs no definition.
struct LoggingInstaller;
const Logger log = LogFactory::Create<LoggingInstaller>();

void BindLogging(Engine::Container& container, const BuildSettings& settings) {
    auto& console = *container.Get<Engine::Console>();
    Logging::Sinks sinks{std::make_shared<PlatformSink>(console)};
    // Either condition is enough. A production build with the debug flag still logs verbosely and
    // has the panel, though its console is turned off below; without the flag it has one sink and
    // logs errors only.
    bool verbose = settings.isDebugMode || settings.IsStageBuild();
    if (verbose) {
        auto panel = std::make_shared<DebugLogPanelSink>(console, *container.Get<Engine::Clock>());
        // The same panel is bound and used as a sink, so whoever asks the container for it sees
        // the lines that were logged.
        container.Bind<DebugLogPanelSink>().To(panel);
        sinks.push_back(panel);
    }
    // It has to stand before anything else is made, and ends with the container.
    container.Bind<Logging>().To(
        std::make_shared<Logging>(verbose ? LogLevel::Verbose : LogLevel::Error, std::move(sinks)));
    if (settings.BuildVariant() == BuildSettings::Variant::Production) console.SetEnabled(false);
    log.Debug("Logging initialized");
}

void BindOutsideServices(Engine::Container& container) {
    // NOTE: stands for services that no phone has here.
    container.Bind<OutsideServices, ServiceRecorder>().One<ServiceRecorder>();
    // The binding is kept in a variable so that its start hook can be added further down, for
    // phones only.
    auto crashes = container.Bind<TavroCrashlytics>().One();
    container.Bind<BrazeHandler>().One().OnStart([](auto& handler) { handler.Start(); });
    container.Bind<TavroEventAnalytics>().One();

    // A desktop has none of these services: it logs what others would hear.
    auto& platform = *container.Get<Engine::Platform>();
    if (platform.IsDesktop()) {
        container.Bind<TavroAnalytics>().One<TavroAnalyticsLogging>();
        container.Bind<MobileAttribution>().One<MobileAttributionEditor>();
        container.Bind<RequestStoreReview>().One<RequestStoreReviewEditor>();
        container.Bind<NotificationRegistration>().One<NotificationRegistrationNop>();
        // Leaving here keeps the phone bindings below from being added on top of the desktop ones,
        // and crash reporting from being initialized.
        return;
    }
    crashes.OnStart([](auto& reporter) { reporter.Initialize(); });
    container.Bind<TavroAnalytics>().One<TavroAnalyticsFirebase>();
    container.Bind<MobileAttribution>().One<MobileAttributionAppsFlyer>().OnStart(
        [](auto& attribution) { attribution.Start(); });
    container.Bind<RequestStoreReview>().One<RequestStoreReviewPlatform>();
    // Desktops have left already, so whatever isn't Android is taken for iOS.
    if (platform.IsAndroid())
        container.Bind<NotificationRegistration>().One<NotificationRegistrationAndroid>();
    else
        container.Bind<NotificationRegistration>().One<NotificationRegistrationIos>();
}

} // namespace

void BindCoreServices(Engine::Container& container) {
    auto settings = std::make_shared<BuildSettings>(
        BuildSettings::Load(*container.Get<Engine::Assets>(), *container.Get<Engine::Console>()));
    // Bound as a shared object, which lets OpenApp replace the backend address in it before the
    // start.
    container.Bind<BuildSettings>().To(settings);
    BindLogging(container, *settings);

    container.Bind<UserPreferences>().One();
    container.Bind<TutorialTracker>().One();
    BindTexts(container);
    BindOutsideServices(container);

    container.Bind<ExternalUrls>().One();
    container.Bind<GooglePlayServicesCheck>().One();
    container.Bind<KeyboardHeightHandler>().One();
}

} // namespace Tavro
