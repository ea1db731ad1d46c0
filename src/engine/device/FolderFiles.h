#pragma once

#include "engine/device/Files.h"

#include <filesystem>

namespace Engine {

/// Assets from one or more folders; the first that has a name wins.
class FolderAssets : public Assets {
public:
    explicit FolderAssets(std::vector<std::filesystem::path> folders = Shipped())
        : folders(std::move(folders)) {}

    /// The folders "assets" beside the program and above it, nearest first. A program that was built but not
    /// packed finds what the build made and what lies in the source.
    static std::vector<std::filesystem::path> Shipped();

    std::optional<std::string> Read(std::string_view name) const override;
    std::string Path(std::string_view name) const override;

private:
    std::vector<std::filesystem::path> folders;
};

class FolderFiles : public Files {
public:
    /// The folder is made with the first file. What an earlier run couldn't finish writing is removed.
    explicit FolderFiles(std::filesystem::path root);

    bool Exists(std::string_view name) const override;
    std::optional<std::string> Read(std::string_view name) const override;
    void Write(std::string_view name, std::string_view bytes) override;
    void Remove(std::string_view name) override;
    std::vector<std::string> List(std::string_view folder) const override;
    std::string Path(std::string_view name) const override;

private:
    std::filesystem::path root;
};

} // namespace Engine
