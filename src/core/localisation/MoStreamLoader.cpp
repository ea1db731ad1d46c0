/*
 * Finds a language's catalogue by its file name, such as "de.mo", and stores new ones under that
 * name. Load prefers the copy in the data folder and turns to the assets when reading or parsing
 * it fails. Save writes the copy that later loads pick up.
 */
#include "core/localisation/MoStreamLoader.h"

namespace Tavro {

namespace {

std::string FileName(std::string_view language) {
    return std::string(language) + ".mo";
}

// A failed read counts as different, so Save goes on to write.
bool Holds(const Engine::Files& files, std::string_view name, std::string_view bytes) {
    try {
        return files.Read(name) == bytes;
    } catch (const std::exception&) {
        return false;
    }
}

} // namespace

MoCatalogue MoStreamLoader::Load(std::string_view language) const {
    const auto name = FileName(language);
    try {
        log.Verbose("Reading {file}", name);
        if (auto downloaded = files->Read(name)) return MoCatalogue(std::move(*downloaded));
    } catch (const std::exception& error) {
        log.Warning("The downloaded {file} can't be used: {reason}", name, error.what());
    }

    const auto asset = "strings/" + name;
    log.Debug("Loading {asset}", asset);
    auto shipped = assets->Read(asset);
    if (!shipped) throw CatalogueError("There is no " + asset);
    return MoCatalogue(std::move(*shipped));
}

void MoStreamLoader::Save(std::string_view language, std::string bytes) {
    const auto name = FileName(language);
    // Parsed only for its errors: a bad catalogue raises here, before the stored one is touched.
    MoCatalogue{bytes};
    if (Holds(*files, name, bytes)) return; // some disks write slowly, and the first page waits
    log.Verbose("Writing {file}", name);
    try {
        files->Write(name, bytes);
    } catch (const std::exception& error) {
        log.Warning("The new {file} can't be kept: {reason}", name, error.what());
    }
}

} // namespace Tavro
