/*
 * Builds the state that all operations share, and encodes sound clips for answers that carry their
 * audio inline.
 */
#include "Backend.h"

#include "Text.h"

#include <fstream>
#include <sstream>

namespace Tavro::SandboxParts {

// Members are built in the order of the struct, so the clock exists before the accounts, which
// keep a reference to it.
Backend::Backend(const std::filesystem::path& dataFolder, const std::filesystem::path& stateFile)
    : dataFolder(dataFolder), library(dataFolder), accounts(dataFolder, stateFile, clock) {}

std::string Backend::ClipAsBase64(const std::string& voice, const std::string& text) const {
    std::ostringstream clip;
    clip << std::ifstream(dataFolder / "sounds" / Clip{voice, false, text}.File(), std::ios::binary).rdbuf();
    return Base64(clip.str());
}

} // namespace Tavro::SandboxParts
