#include "session/ConfigFetcher.h"

#include "client/ClientInfo.h"
#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/settings/BuildSettings.h"
#include "engine/device/Platform.h"
#include "model/record/Text.h"

namespace Tavro {

Engine::Stream<Model::Ref<Model::ConfigResponse>> ConfigFetcher::Fetch() {
    Api::ConfigParameters device{
        .version = settings->VersionLong(),
        .manufacturer = "Apple", // on every platform: the backend knows no other
        .model = platform->Model(),
        .osLanguage = ClientInfo::LanguageName(*platform),
    };
    return requests->Create("config", client->Create().ConfigApi().GetConfigWithHttpInfoAsync(device))
        .OnValue([](auto& configuration) {
            if (!configuration) Model::ThrowAbsent("configuration");
        });
}

} // namespace Tavro
