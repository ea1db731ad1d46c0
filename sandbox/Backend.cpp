#include "Backend.h"

namespace Tavro::SandboxParts {

Backend::Backend(const std::filesystem::path& dataFolder, const std::filesystem::path& stateFile)
    : dataFolder(dataFolder), library(dataFolder), accounts(dataFolder, stateFile) {}

} // namespace Tavro::SandboxParts
