#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/net/HttpClient.h"
#include "engine/reactive/Stream.h"

#include <string>
#include <string_view>

namespace Tavro {

/// Downloads catalogues.
class LocalizationFetcher {
public:
    /// The file at this address. Any answer but a good one is an error.
    Engine::Stream<std::string> GetLocalization(std::string_view url, double longestSilence) const;

private:
    static constexpr Logger log = LogFactory::Create<LocalizationFetcher>();

    Engine::Inject<Engine::HttpClient> http;
};

} // namespace Tavro
