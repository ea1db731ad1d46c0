/*
 * Keeps a map in memory under one lock and lets a thread of its own write it out as text. A change
 * raises `version` and wakes that thread, which formats the map, writes without the lock and then
 * sets `tried`, on which `Flush` waits. Until the old file has been read, changes stay in memory
 * to be merged with it, and nothing is written over it, unless `Clear` gives its content up.
 */
#include "engine/device/FileStore.h"

#include "engine/device/Console.h"
#include "engine/device/Files.h"
#include "engine/text/Ascii.h"

#include <charconv>
#include <chrono>

namespace Engine {

namespace {

constexpr auto untilNextTry = std::chrono::seconds(5);

// A line of the file is a letter for the type, the key and the value, with tabs between.
std::string Escape(std::string_view text) {
    std::string result;
    for (char c : text) {
        if (c == '\\')
            result += "\\\\";
        else if (c == '\n')
            result += "\\n";
        else if (c == '\t')
            result += "\\t";
        else
            result += c;
    }
    return result;
}

std::string Unescape(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // A lone backslash at the very end stays as it is; before a character other than n or t it
        // just drops out, so two become one.
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
            continue;
        }
        char c = text[++i];
        result += c == 'n' ? '\n' : c == 't' ? '\t' : c;
    }
    return result;
}

std::optional<Store::Value> ParseValue(char type, std::string_view text) {
    if (type == 'i') return ToNumber<int>(text);
    if (type == 'f') return ToNumber<float>(text);
    if (type == 't') return Unescape(text);
    return std::nullopt;
}

} // namespace

FileStore::FileStore(Files& files, std::string fileName, Console& console)
    : files(files), fileName(std::move(fileName)), console(console) {
    if (auto problem = ReadFile(); !problem.empty()) console.Error(problem);
    // Starts last, as the thread uses the other members at once. A read that failed above is
    // repeated there with the next change.
    writer = std::thread([this] { WriteChanges(); });
}

FileStore::~FileStore() {
    {
        std::lock_guard lock(mutex);
        closing = true;
    }
    signal.notify_all();
    writer.join();
}

void FileStore::Load() {
    std::lock_guard lock(mutex);
    if (auto problem = ReadFile(); !problem.empty()) throw std::runtime_error(problem);
}

std::optional<Store::Value> FileStore::Get(std::string_view key) const {
    std::lock_guard lock(mutex);
    auto found = values.find(key);
    if (found == values.end()) return std::nullopt;
    return found->second;
}

void FileStore::Set(std::string_view key, Value value) {
    Change(key, std::move(value));
}

void FileStore::Remove(std::string_view key) {
    Change(key, std::nullopt);
}

void FileStore::Change(std::string_view key, std::optional<Value> value) {
    std::lock_guard lock(mutex);
    auto [entry, added] = values.try_emplace(std::string(key));
    // Before the file is read, a key missing here may still be in it, so even a removal is
    // recorded, as an empty entry. Afterwards, removing an unknown key causes no write.
    bool isKnown = wasRead || !added;
    if (isKnown && entry->second == value) return;
    entry->second = std::move(value);
    Changed();
}

void FileStore::Clear() {
    std::lock_guard lock(mutex);
    values.clear();
    wasRead = true; // nothing in it counts any more
    Changed();
}

void FileStore::Flush() {
    std::unique_lock lock(mutex);
    // Waits just for the changes made so far: with `version` at 7 it returns once 7 was tried,
    // though 8 may be pending.
    signal.wait(lock, [this, wanted = version] { return tried >= wanted; });
}

std::string FileStore::ReadFile() {
    if (wasRead) return {};
    try {
        if (auto text = files.Read(fileName)) values.merge(Parse(*text)); // what was set meanwhile stays
        wasRead = true;
        return {};
    } catch (const std::exception& error) {
        return error.what();
    }
}

void FileStore::Changed() {
    ++version;
    signal.notify_all();
}

void FileStore::WriteChanges() {
    std::unique_lock lock(mutex);
    auto isDue = [this] { return closing || tried != version; };
    bool failed = false;
    for (bool last = false; !last;) {
        // Goes on after the pause even if nothing is new, to repeat what failed.
        if (failed)
            signal.wait_for(lock, untilNextTry, isDue);
        else
            signal.wait(lock, isDue);
        last = closing;
        // Reached on closing with nothing left to write. After a failure it goes on instead, for
        // one more try before the end.
        if (!failed && tried == version) continue;

        // Noted before the lock is let go: if version 5 is being written and a `Set` makes it 6,
        // `tried` becomes 5 and another round follows.
        int writing = version;
        std::string problem = ReadFile();
        std::string text = Format(values);
        lock.unlock();
        if (problem.empty()) problem = Write(text);
        if (!problem.empty() && !failed) console.Error(problem); // once, until it works again
        lock.lock();
        failed = !problem.empty();
        tried = writing; // after a failure, too: nobody waits for a full disk
        signal.notify_all();
    }
}

std::string FileStore::Write(const std::string& text) {
    try {
        files.Write(fileName, text);
        return {};
    } catch (const std::exception& error) {
        return error.what();
    }
}

FileStore::Values FileStore::Parse(std::string_view text) {
    Values values;
    while (!text.empty()) {
        std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(text.size(), line.size() + 1));
        // For "i", tab, "volume", tab, "7" the second tab is at 8, so the key is the 6 characters
        // from 2. A line that doesn't fit is passed over.
        size_t tab = line.find('\t', 2);
        if (line.size() < 3 || line[1] != '\t' || tab == line.npos) continue;
        if (auto value = ParseValue(line[0], line.substr(tab + 1)))
            values[Unescape(line.substr(2, tab - 2))] = std::move(*value);
    }
    return values;
}

std::string FileStore::Format(const Values& values) {
    std::string text;
    auto add = [&](char type, const std::string& key, std::string_view value) {
        ((((text += type) += '\t') += Escape(key)) += '\t') += value;
        text += '\n';
    };
    for (auto& [key, entry] : values) {
        // Leaving a removed key out is what deletes it from the file.
        if (!entry) continue;
        const Value& value = *entry;
        if (auto* words = std::get_if<std::string>(&value)) {
            add('t', key, Escape(*words));
            continue;
        }
        char digits[32];
        bool whole = std::holds_alternative<int>(value);
        char* end = whole ? std::to_chars(digits, std::end(digits), std::get<int>(value)).ptr
                          : std::to_chars(digits, std::end(digits), std::get<float>(value)).ptr;
        add(whole ? 'i' : 'f', key, {digits, end});
    }
    return text;
}

} // namespace Engine
