#pragma once

#include "engine/device/Store.h"

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

namespace Engine {

class Console;
class Files;

/// Keeps the values in memory and writes them all to one file, on a thread of its own. Where the file can't
/// be read or written for now, it is tried again; nothing takes its place unread.
class FileStore : public Store {
public:
    FileStore(Files& files, std::string fileName, Console& console);
    ~FileStore() override;

    void Load() override;
    std::optional<Value> Get(std::string_view key) const override;
    void Set(std::string_view key, Value value) override;
    void Remove(std::string_view key) override;
    void Clear() override;
    void Flush() override;

private:
    /// Without a value: it was removed.
    using Values = std::map<std::string, std::optional<Value>, std::less<>>;

    static Values Parse(std::string_view text);
    static std::string Format(const Values& values);
    /// With the lock. Says why it can't; empty once it has worked.
    std::string ReadFile();
    void Change(std::string_view key, std::optional<Value> value);
    void Changed();
    void WriteChanges();
    /// Says why it can't.
    std::string Write(const std::string& text);

    Files& files;
    std::string fileName;
    Console& console;

    mutable std::mutex mutex;
    std::condition_variable signal;
    Values values;
    bool wasRead = false;
    int version = 0;
    int tried = 0; ///< to write
    bool closing = false;
    std::thread writer;
};

} // namespace Engine
