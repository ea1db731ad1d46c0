#pragma once

#include "core/log/Logger.h"
#include "engine/device/Files.h"
#include "engine/inject/Inject.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>

namespace Tavro {

/// Hears of every text that was asked for and isn't in the catalogue, each time it is asked for.
class MissingTranslationsSink {
public:
    virtual ~MissingTranslationsSink() = default;
    virtual void AddTemplate(std::string_view source) = 0;
};

/// Keeps the texts for whoever asks, each once.
class MissingTranslationsSinkImpl : public MissingTranslationsSink {
public:
    void AddTemplate(std::string_view source) override { templates.emplace(source); }
    /// Those that came since the last call.
    std::set<std::string, std::less<>> Take() { return std::exchange(templates, {}); }

private:
    std::set<std::string, std::less<>> templates;
};

/// For runs on a desktop: collects the texts for the translators in the data folder's "en.json".
class MissingTranslationsSinkPlatform : public MissingTranslationsSink {
public:
    MissingTranslationsSinkPlatform();
    void AddTemplate(std::string_view source) override;

private:
    static constexpr Logger log = LogFactory::Create<MissingTranslationsSinkPlatform>();

    void Save() const;

    Engine::Inject<Engine::Files> files;
    std::map<std::string, std::string, std::less<>> values;
};

} // namespace Tavro
