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

/// Keeps the values in memory and writes them all to one file, on a thread of its own.
class FileStore : public Store {
public:
    FileStore(Files& files, std::string fileName, Console& console);
    ~FileStore() override;

    std::optional<Value> Get(std::string_view key) const override;
    void Set(std::string_view key, Value value) override;
    void Remove(std::string_view key) override;
    void Clear() override;
    void Flush() override;

private:
    using Values = std::map<std::string, Value, std::less<>>;

    static Values Parse(std::string_view text);
    static std::string Format(const Values& values);
    void Changed();
    void WriteChanges();

    Files& files;
    std::string fileName;
    Console& console;

    mutable std::mutex mutex;
    std::condition_variable signal;
    Values values;
    int version = 0;
    int written = 0;
    bool closing = false;
    std::thread writer;
};

} // namespace Engine
