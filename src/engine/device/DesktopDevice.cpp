/*
 * Answers what the app asks of a desktop from SDL, the C library and a few Linux system files,
 * often with a fallback where a source is missing. The zone, the locale and the system files are
 * looked up afresh at each call. `DesktopDevice` ties the pieces together: it settles the data
 * folder, hands the files to the store, and gives the clock, scheduler and console to the parts
 * for network and sound that need them.
 */
#include "engine/device/DesktopDevice.h"

#include "engine/text/Markup.h"
#include "engine/text/TextStyle.h"

#include <SDL.h>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <iterator>
#include <langinfo.h>
#include <locale.h>
#include <random>
#include <stdexcept>

namespace Engine {

namespace fs = std::filesystem;

namespace {

std::string FirstLine(const char* path) {
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return line;
}

fs::path DataFolder(std::string_view appName, fs::path folder) {
    if (folder.empty()) {
        std::unique_ptr<char, decltype(&SDL_free)> path(SDL_GetPrefPath("", std::string(appName).c_str()),
                                                        SDL_free);
        if (!path) throw std::runtime_error(std::string("No folder for the app's data: ") + SDL_GetError());
        folder = path.get();
    }
    // One that is there keeps its permissions: it may belong to somebody else.
    if (fs::create_directories(folder)) fs::permissions(folder, fs::perms::owner_all);
    return folder;
}

} // namespace

double SystemClock::Seconds() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

WallTime SystemClock::Utc() const {
    return std::chrono::floor<std::chrono::milliseconds>(std::chrono::system_clock::now());
}

DateTime SystemClock::Local(WallTime at) const {
    // Rounds down, also before 1970: 1 ms before it is second -1 and 999 ms, not a negative rest.
    auto second = std::chrono::floor<std::chrono::seconds>(at);
    std::time_t seconds = second.time_since_epoch().count();
    std::tm parts{};
    ::tzset(); // the zone may have changed, which only the other direction looks for by itself
    ::localtime_r(&seconds, &parts);
    return {parts.tm_year + 1900, parts.tm_mon + 1,          parts.tm_mday, parts.tm_hour, parts.tm_min,
            parts.tm_sec,         int((at - second).count())};
}

WallTime SystemClock::FromLocal(const DateTime& local) const {
    std::tm parts{};
    parts.tm_year = local.year - 1900;
    parts.tm_mon = local.month - 1;
    parts.tm_mday = local.day;
    parts.tm_hour = local.hour;
    parts.tm_min = local.minute;
    parts.tm_sec = local.second;
    // Leaves it to `mktime` to find out whether daylight saving applies on that date; 0 would read
    // a summer time as standard time.
    parts.tm_isdst = -1;
    return WallTime(std::chrono::seconds(::mktime(&parts)) + std::chrono::milliseconds(local.millisecond));
}

std::string SystemClock::ZoneName() const {
    constexpr std::string_view folder = "zoneinfo/";
    const char* variable = std::getenv("TZ");
    std::string name = variable ? variable : "";
    if (name.starts_with(':')) name.erase(0, 1);
    std::error_code error;
    // On failure the path is empty, and the result ends up as "UTC".
    if (name.empty()) name = fs::canonical("/etc/localtime", error).string();
    // Turns "/usr/share/zoneinfo/America/Bogota" into "America/Bogota"; a plain name in `TZ` has
    // no such part and stays.
    if (size_t at = name.find(folder); at != name.npos) name.erase(0, at + folder.size());
    // A copied file instead of a link doesn't tell its name.
    if (name.starts_with('/')) name = FirstLine("/etc/timezone");
    return name.empty() ? "UTC" : name;
}

uint64_t SystemRandom::Bits() {
    thread_local std::random_device source;
    // A draw gives 32 bits, so two are joined, one of them shifted into the upper half. With a
    // source per thread no lock is needed.
    return uint64_t(source()) << 32 | source();
}

std::string DesktopPlatform::Manufacturer() const {
    return FirstLine("/sys/class/dmi/id/sys_vendor");
}

std::string DesktopPlatform::Model() const {
    std::string name = FirstLine("/sys/class/dmi/id/product_name");
    return name.empty() ? "Desktop" : name;
}

std::string DesktopPlatform::System() const {
    constexpr std::string_view key = "PRETTY_NAME=\"";
    std::ifstream file("/etc/os-release");
    // With PRETTY_NAME="Desk 1" the key takes 13 characters and the last quote is at 19, which
    // leaves the 6 of the name. An unquoted value doesn't match, and SDL's name for the platform
    // is used.
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key)) return line.substr(key.size(), line.rfind('"') - key.size());
    return SDL_GetPlatform();
}

std::string DesktopPlatform::Language() const {
    std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
    if (!locales || !locales->language) return "en";
    std::string name = locales->language;
    return locales->country ? name + "-" + locales->country : name;
}

std::string DesktopClipboard::Text() const {
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void DesktopClipboard::Copy(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

void DesktopPermissions::Request(Permission permission, std::function<void(PermissionAnswer)> answered) {
    // Answers before it returns, so the caller must be ready for that. A refusal is for good,
    // since `Granted` depends on nothing but the permission.
    answered(Granted(permission) ? PermissionAnswer::Granted : PermissionAnswer::DeniedForGood);
}

bool DesktopBrowser::OpenPage(std::string_view address) {
    // The library starts the system's opener itself, with the address as one argument.
    return SDL_OpenURL(std::string(address).c_str()) == 0;
}

void DesktopKeepAwake::Set(bool awake) {
    awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

bool DesktopTimeDialog::Uses24Hours() const {
    // Asks for the user's time format without changing the locale of the whole process.
    locale_t locale = ::newlocale(LC_TIME_MASK, "", locale_t(nullptr));
    if (!locale) return true;
    std::string_view format = ::nl_langinfo_l(T_FMT, locale);
    // `%r` and `%I` stand for 12-hour times. Searched before the locale is freed, as the format
    // belongs to it.
    bool halfDays = format.find("%r") != format.npos || format.find("%I") != format.npos;
    ::freelocale(locale);
    return !halfDays;
}

void DesktopTimeDialog::Ask(TimeOfDay initial, std::function<void(TimeOfDay)> chosen) {
    // Without a popup nothing is asked and `chosen` is never called.
    if (popup) popup(initial, std::move(chosen));
}

void StandardConsole::Print(const ConsoleLine& line) {
    // In the order of `ConsoleLine::Kind`, whose number picks the mark.
    static constexpr const char* marks[] = {"", "Warning: ", "Error: ", "Exception: "};
    // Log lines carry markup, which a terminal can't show.
    std::string text = marks[int(line.kind)] + ParseMarkup(line.text, {}).text + '\n';
    if (!line.trace.empty()) text += line.trace + '\n';
    // One call a line, so that lines of several threads don't mix.
    std::fwrite(text.data(), 1, text.size(), line.kind == ConsoleLine::Kind::Ordinary ? stdout : stderr);
}

// Members are built in the order of their declaration, not of this list, so `console`, `clock` and
// `files` exist before the parts that take them.
DesktopDevice::DesktopDevice(Scheduler& scheduler, std::string_view appName,
                             std::vector<fs::path> assetFolders, fs::path dataFolder)
    : assets(std::move(assetFolders)),
      files(DataFolder(appName, std::move(dataFolder))),
      store(files, "preferences", console),
      http(scheduler, clock),
      audio(clock, scheduler, console),
      microphone(console) {}

} // namespace Engine
