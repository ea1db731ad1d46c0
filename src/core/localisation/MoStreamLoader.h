#pragma once

#include "core/localisation/MoCatalogue.h"
#include "core/log/Logger.h"
#include "engine/device/Files.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Finds the catalogue of a language: the downloaded copy in the data folder, else the one the app ships
/// with.
class MoStreamLoader {
public:
    /// A downloaded copy that can't be read counts as missing. Raises `CatalogueError` when neither can.
    MoCatalogue Load(std::string_view language) const;
    /// Keeps a downloaded catalogue. Raises `CatalogueError` when it can't be read; then, and where there is
    /// no room for it, the old one stays.
    void Save(std::string_view language, std::string bytes);

private:
    static constexpr Logger log = LogFactory::Create<MoStreamLoader>();

    Engine::Inject<Engine::Assets> assets;
    Engine::Inject<Engine::Files> files;
};

} // namespace Tavro
