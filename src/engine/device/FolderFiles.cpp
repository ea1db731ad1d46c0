/*
 * Reads the shipped assets from a row of folders and keeps the app's data below one root. Names
 * pass through `Inside`, which refuses those that lead out. A write goes to a hidden file beside
 * the target, is forced to disk and then renamed over it, so that a reader meets the old bytes or
 * the new ones. A run that broke off may leave such a file behind; the constructor clears it away
 * and `List` leaves it out.
 */
#include "engine/device/FolderFiles.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <system_error>

#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace Engine {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view unfinished = ".unfinished-";

fs::path Inside(const fs::path& root, std::string_view name) {
    fs::path path(name);
    // An absolute name would replace the root when joined, and a zero byte would cut the name
    // short for the system. ".." counts as a whole part: "a..b" passes, "a/../b" doesn't.
    bool leadsOut = path.is_absolute() || name.find('\0') != name.npos || std::ranges::count(path, "..") > 0;
    if (leadsOut) throw std::invalid_argument("Not a name inside the folder: " + std::string(name));
    return root / path;
}

// Reads `errno`, so a caller has to keep the failing call's value there until now.
[[noreturn]] void Fail(const char* what, const fs::path& path) {
    throw std::runtime_error(std::string("Can't ") + what + " " + path.string() + ": " +
                             std::strerror(errno));
}

std::optional<std::string> ReadWhole(const fs::path& path) {
    std::error_code error;
    auto type = fs::status(path, error).type();
    // A folder counts as no file. Other trouble, such as a missing right, goes on to the opening
    // below and raises.
    if (type == fs::file_type::not_found || type == fs::file_type::directory) return std::nullopt;
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) Fail("read", path);
    std::string bytes(size_t(file.tellg()), '\0');
    file.seekg(0);
    if (!file.read(bytes.data(), std::streamsize(bytes.size()))) Fail("read", path);
    return bytes;
}

void WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) throw std::system_error(errno, std::generic_category());
        bytes.remove_prefix(size_t(written));
    }
    // Comes before the renaming, or a loss of power could leave the new name with half its bytes.
    if (::fsync(file) != 0) throw std::system_error(errno, std::generic_category());
}

/// Until then, a loss of power brings back the old file.
void KeepNames(const fs::path& folder) {
    int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    ::fsync(file);
    ::close(file);
}

} // namespace

std::string FolderAssets::Path(std::string_view name) const {
    std::error_code error;
    for (auto& folder : folders) {
        fs::path path = Inside(folder, name);
        if (fs::exists(path, error)) return path;
    }
    if (folders.empty()) return {};
    // Found nowhere: says where it would lie in the first folder, and `Read` then finds nothing
    // there.
    return Inside(folders.front(), name);
}

std::vector<fs::path> FolderAssets::Shipped() {
    std::unique_ptr<char, decltype(&SDL_free)> base(SDL_GetBasePath(), SDL_free);
    // SDL's path ends in a separator, which the first step up merely drops, so the five rounds
    // below reach three folders above the program's. Nearer ones come first and win.
    fs::path folder = base ? base.get() : ".";
    std::vector<fs::path> found;
    // Tests stand in a folder of their own below the build's, which lies in the source's.
    for (int i = 0; i < 5; ++i, folder = folder.parent_path()) {
        std::error_code error;
        if (fs::is_directory(folder / "assets", error)) found.push_back(folder / "assets");
    }
    return found;
}

std::optional<std::string> FolderAssets::Read(std::string_view name) const {
    return ReadWhole(Path(name));
}

FolderFiles::FolderFiles(fs::path root) : root(std::move(root)) {
    std::vector<fs::path> leftovers;
    std::error_code error;
    // Collects first and removes afterwards, as removing would disturb the walk. A root that isn't
    // there yet yields no entries.
    for (fs::recursive_directory_iterator at(this->root, error), end; at != end; at.increment(error))
        if (at->path().filename().native().starts_with(unfinished)) leftovers.push_back(at->path());
    for (auto& path : leftovers)
        fs::remove(path, error);
}

std::string FolderFiles::Path(std::string_view name) const {
    return Inside(root, name);
}

bool FolderFiles::Exists(std::string_view name) const {
    std::error_code error;
    return fs::exists(Path(name), error);
}

std::optional<std::string> FolderFiles::Read(std::string_view name) const {
    return ReadWhole(Path(name));
}

void FolderFiles::Write(std::string_view name, std::string_view bytes) {
    fs::path path = Path(name);
    if (!fs::exists(root)) {
        fs::create_directories(root);
        fs::permissions(root, fs::perms::owner_all);
    }
    fs::create_directories(path.parent_path());

    // mkstemp makes the file readable by its owner alone.
    std::string beside = (path.parent_path() / unfinished).string() + "XXXXXX";
    // Fills in the six X in place. The file lies in the target's folder because a rename works
    // just within one file system.
    int file = ::mkstemp(beside.data());
    if (file < 0) Fail("write", path);
    try {
        WriteAll(file, bytes);
    } catch (const std::system_error& error) {
        ::close(file);
        ::unlink(beside.c_str());
        // Closing and unlinking may have changed `errno`, which `Fail` reports.
        errno = error.code().value();
        Fail("write", path);
    }
    ::close(file);
    if (::rename(beside.c_str(), path.c_str()) != 0) {
        int reason = errno;
        ::unlink(beside.c_str());
        errno = reason;
        Fail("write", path);
    }
    KeepNames(path.parent_path());
}

void FolderFiles::Remove(std::string_view name) {
    std::error_code error;
    fs::remove_all(Path(name), error);
}

std::vector<std::string> FolderFiles::List(std::string_view folder) const {
    std::vector<std::string> names;
    std::error_code error;
    // A missing folder gives an empty list.
    for (auto& entry : fs::directory_iterator(Path(folder), error)) {
        std::string name = entry.path().filename().string();
        if (entry.is_regular_file(error) && !name.starts_with(unfinished)) names.push_back(std::move(name));
    }
    std::ranges::sort(names);
    return names;
}

} // namespace Engine
