#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

namespace Tavro::SandboxParts {

using Json = nlohmann::json;

/// Reads a data file; comments are allowed. A fault names the file.
Json ReadJson(const std::filesystem::path& file);

/// A call that the backend refuses: becomes the status and the error body.
struct Refusal : std::runtime_error {
    Refusal(int status, const std::string& message) : std::runtime_error(message), status(status) {}
    int status;
};

/// Reads what a client sent. Refuses deep nesting, which would overflow the stack when it is written again.
Json ParseSent(const std::string& text);

} // namespace Tavro::SandboxParts
