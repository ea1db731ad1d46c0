/*
 * Gives tests a device they steer through plain fields and read back afterwards. Switches such as
 * full, locked and thinking make an operation fail or wait, while files still go through a real
 * temporary folder. Wall time is derived from steady time, so one Advance moves both. Permission
 * requests pass through a queue that Answer empties, and the store and the console guard their
 * values with a mutex.
 */
#include "engine/device/TestDevice.h"

#include <stdexcept>
#include <unistd.h>

namespace Engine {

namespace fs = std::filesystem;

namespace {

fs::path FreshFolder() {
    // mkdtemp writes over the six X in place, so this has to be a writable string; afterwards it
    // holds the folder's real path.
    std::string name = (fs::temp_directory_path() / "tavro-test-XXXXXX").string();
    if (!::mkdtemp(name.data())) throw std::runtime_error("Can't make a folder for a test's files");
    return name;
}

std::chrono::milliseconds Millis(double seconds) {
    return std::chrono::round<std::chrono::milliseconds>(std::chrono::duration<double>(seconds));
}

} // namespace

void TestClock::SetUtc(WallTime now) {
    // Steady time stays as it is and only the start moves: with 2.5 seconds gone and now at
    // 12:00:00, start becomes 11:59:57.5, and Utc adds the 2.5 back.
    start = now - Millis(steady);
}

WallTime TestClock::Utc() const {
    return start + Millis(steady);
}

void TestClock::SetZone(std::string name, std::chrono::minutes eastOfUtc) {
    zone = std::move(name);
    offset = eastOfUtc;
}

uint64_t TestRandom::Bits() {
    // SplitMix64: every seed is as good as another.
    uint64_t bits = state += 0x9e3779b97f4a7c15;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111eb;
    return bits ^ bits >> 31;
}

std::optional<std::string> TestAssets::Read(std::string_view name) const {
    if (auto found = extra.find(name); found != extra.end()) return found->second;
    return FolderAssets::Read(name);
}

TestFiles::TestFiles() : FolderFiles(FreshFolder()) {}

TestFiles::~TestFiles() {
    // With an error code a failed removal is ignored; an exception leaving the destructor would
    // end the program.
    std::error_code error;
    fs::remove_all(Path(""), error);
}

void TestFiles::Write(std::string_view name, std::string_view bytes) {
    if (full) throw std::runtime_error("Can't write " + std::string(name) + ": No space left on device");
    FolderFiles::Write(name, bytes);
}

std::optional<std::string> TestFiles::Read(std::string_view name) const {
    if (locked && Exists(name))
        throw std::runtime_error("Can't read " + std::string(name) + ": Too many open files");
    return FolderFiles::Read(name);
}

void TestStore::Load() {
    if (locked) throw std::runtime_error("The values can't be read");
}

std::optional<Store::Value> TestStore::Get(std::string_view key) const {
    std::lock_guard lock(mutex);
    auto found = values.find(key);
    // Set still writes while locked, so such a value shows up here once locked is off again.
    if (locked || found == values.end()) return std::nullopt;
    return found->second;
}

void TestStore::Set(std::string_view key, Value value) {
    std::lock_guard lock(mutex);
    values.insert_or_assign(std::string(key), std::move(value));
}

void TestStore::Remove(std::string_view key) {
    std::lock_guard lock(mutex);
    if (auto found = values.find(key); found != values.end()) values.erase(found);
}

void TestStore::Clear() {
    std::lock_guard lock(mutex);
    values.clear();
}

void TestPermissions::Request(Permission permission, std::function<void(PermissionAnswer)> answered) {
    asked.push_back(permission);
    waiting.push_back([this, permission, answered = std::move(answered)] {
        // Looked up when the request is answered, not when it is made, so a test can still fill in
        // answers while thinking is set.
        auto found = answers.find(permission);
        PermissionAnswer answer = found == answers.end() ? PermissionAnswer::Denied : found->second;
        if (Granted(permission)) answer = PermissionAnswer::Granted;
        // Comes before the callback, so that Granted already agrees with the answer when the
        // callback asks.
        SetGranted(permission, answer == PermissionAnswer::Granted);
        answered(answer);
    });
    if (!thinking) Answer();
}

void TestPermissions::Answer() {
    while (!waiting.empty()) {
        auto answer = std::move(waiting.front());
        // Taken off before it runs: the callback may call Request, whose nested Answer would
        // otherwise run the same entry again.
        waiting.pop_front();
        answer();
    }
}

void TestPermissions::SetGranted(Permission permission, bool value) {
    if (value)
        granted.insert(permission);
    else
        granted.erase(permission);
}

std::vector<ConsoleLine> TestConsole::Lines() const {
    std::lock_guard lock(mutex);
    return lines;
}

std::vector<std::string> TestConsole::Errors() const {
    std::lock_guard lock(mutex);
    std::vector<std::string> errors;
    for (auto& line : lines)
        if (line.kind == ConsoleLine::Kind::Error || line.kind == ConsoleLine::Kind::Exception)
            errors.push_back(line.text);
    return errors;
}

void TestConsole::ForgetLines() {
    std::lock_guard lock(mutex);
    lines.clear();
}

void TestConsole::Print(const ConsoleLine& line) {
    std::lock_guard lock(mutex);
    lines.push_back(line);
}

// The clock is declared before audio and microphone, so it is already built when they receive it.
TestDevice::TestDevice(Scheduler& scheduler, std::vector<fs::path> assetFolders)
    : assets(std::move(assetFolders)), http(scheduler), audio(clock), microphone(clock) {}

void TestDevice::Forget() {
    console.ForgetLines();
    http.ForgetRequests();
    audio.played.clear();
    haptics.played.clear();
}

} // namespace Engine
