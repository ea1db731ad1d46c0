#pragma once

#include "core/localisation/MissingTranslationsSink.h"
#include "core/localisation/MoCatalogue.h"
#include "core/log/Logger.h"
#include "core/text/CompositeFormat.h"

namespace Tavro {

/// One language's texts, by their English source. A text without a translation is its own.
class Translations {
public:
    void Load(MoCatalogue loaded) { catalogue = std::move(loaded); }

    std::string Translate(std::string_view source) const;
    /// With the holes filled. A translation whose holes don't fit gives way to its source.
    std::string Translate(std::string_view source, std::span<const FormatArgument> arguments) const;

private:
    static constexpr Logger log = LogFactory::Create<Translations>();

    MoCatalogue catalogue;
    Engine::Inject<MissingTranslationsSink> missing;
};

} // namespace Tavro
