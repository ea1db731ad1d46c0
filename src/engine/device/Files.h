#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// What the app is shipped with, by names such as "art/logo.svg". Safe on any thread.
class Assets {
public:
    virtual ~Assets() = default;

    /// The bytes, or nothing when there is no such asset.
    virtual std::optional<std::string> Read(std::string_view name) const = 0;
    /// Where the asset lies, for libraries that open files themselves.
    virtual std::string Path(std::string_view name) const = 0;
};

/// The app's own data folder, which only its user can read. Names are relative and may hold folders; one
/// that leads outside raises std::invalid_argument. Safe on any thread; keep it off the main thread.
class Files {
public:
    virtual ~Files() = default;

    virtual bool Exists(std::string_view name) const = 0;
    /// The bytes, or nothing when there is no such file; raises std::runtime_error when it can't be read.
    virtual std::optional<std::string> Read(std::string_view name) const = 0;
    /// Puts the file in place as a whole or raises std::runtime_error and leaves the old one.
    virtual void Write(std::string_view name, std::string_view bytes) = 0;
    /// Removes a file, or a folder with all that is in it.
    virtual void Remove(std::string_view name) = 0;
    /// The names of the files in a folder, in order.
    virtual std::vector<std::string> List(std::string_view folder) const = 0;
    /// Where the file lies or would lie, for libraries that open files themselves.
    virtual std::string Path(std::string_view name) const = 0;
};

} // namespace Engine
