/*
 * Carries a line from a Logger to the sinks of the latest standing Logging. Loggers compare levels
 * with one shared atomic minimum, which changes as Logging objects come and go. What passes has
 * its holes filled and its source name dotted, then goes to each sink in turn.
 */
#include "core/log/Logging.h"

#include <limits>
#include <mutex>

namespace Tavro {

namespace {

// Above every real level, so the check in Logger::Log fails and nothing is formatted.
constexpr auto Silent = LogLevel(std::numeric_limits<int>::max());

struct Pipeline {
    std::mutex mutex;
    std::vector<Logging*> standing;
};

// NOTE: never destroyed, since destructors of static objects log as well.
Pipeline& ThePipeline() {
    static auto& pipeline = *new Pipeline;
    return pipeline;
}

// "Tavro::UI::ScreenLogin" becomes "Tavro.UI.ScreenLogin"; a single colon stays.
std::string Dotted(std::string_view name) {
    std::string text;
    for (size_t i = 0; i < name.size(); i++) {
        bool separator = name.substr(i, 2) == "::";
        text += separator ? '.' : name[i];
        i += separator;
    }
    return text;
}

bool IsHoleCharacter(char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '_';
}

/// The length of the hole at the start of `text`, braces included; 0 when there is none.
size_t HoleLength(std::string_view text) {
    size_t begin = text.substr(1, 1) == "@" ? 2 : 1;
    size_t end = begin;
    while (end < text.size() && IsHoleCharacter(text[end]))
        end++;
    return end > begin && end < text.size() && text[end] == '}' ? end + 1 : 0;
}

} // namespace

// Set at compile time, so static objects that log while they are constructed already find it.
constinit std::atomic<LogLevel> Logger::minimum = Silent;

void Logger::Write(LogLevel level, const LogTemplate& message, std::span<const LogValue> values) const {
    Logging::Emit({level, FillTemplate(message.text, values), Dotted(source), message.where});
}

Logging::Logging(LogLevel minimum, Sinks sinks)
    : minimum(minimum), sinks(std::make_shared<Sinks>(std::move(sinks))) {
    std::lock_guard lock(ThePipeline().mutex);
    ThePipeline().standing.push_back(this);
    Logger::minimum = minimum;
}

// They may go in any order: the minimum is taken from whichever is now the latest.
Logging::~Logging() {
    std::lock_guard lock(ThePipeline().mutex);
    auto& standing = ThePipeline().standing;
    std::erase(standing, this);
    Logger::minimum = standing.empty() ? Silent : standing.back()->minimum;
}

void Logging::Emit(const LogEvent& event) {
    std::shared_ptr<const Sinks> sinks;
    {
        std::lock_guard lock(ThePipeline().mutex);
        if (ThePipeline().standing.empty()) return;
        // This copy keeps the sinks alive if their Logging goes meanwhile. They are called without
        // the lock, since a sink that logs would otherwise lock the same mutex twice.
        sinks = ThePipeline().standing.back()->sinks;
    }
    for (auto& sink : *sinks)
        sink->Emit(event);
}

// With the single value "1", "{{{a} {b}" gives "{1 {b}". Inserted values aren't searched for holes
// themselves.
std::string FillTemplate(std::string_view text, std::span<const LogValue> values) {
    std::string filled;
    size_t next = 0;
    while (!text.empty()) {
        size_t plain = std::min(text.find_first_of("{}"), text.size());
        filled += text.substr(0, plain);
        text.remove_prefix(plain);
        if (text.empty()) break;

        size_t length = 1;
        if (text.starts_with("{{") || text.starts_with("}}")) {
            filled += text[0];
            length = 2;
        } else if (size_t hole = text[0] == '{' ? HoleLength(text) : 0; hole && next < values.size()) {
            filled += values[next++].Text();
            length = hole;
        } else {
            // A hole without a value is copied whole, a lone brace as one character, so each round
            // moves on.
            length = std::max<size_t>(hole, 1);
            filled += text.substr(0, length);
        }
        text.remove_prefix(length);
    }
    return filled;
}

} // namespace Tavro
