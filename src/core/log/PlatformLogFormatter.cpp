/*
 * Builds the marked-up text that sinks show: a coloured heading, then the message. PlaceOf makes a
 * heading from the logger's type, the function's bare name and the line.
 */
#include "core/log/PlatformLogFormatter.h"

#include <algorithm>
#include <array>

namespace Tavro {

namespace {

struct LevelLook {
    std::string_view name;
    std::string_view colour;
};

// In the order of LogLevel, whose value is the index here. A level added there needs its row, or
// at() raises std::out_of_range.
constexpr std::array<LevelLook, 6> looks{{{"Verbose", "#808000ff"},
                                          {"Debug", "green"},
                                          {"Information", "black"},
                                          {"Warning", "yellow"},
                                          {"Error", "red"},
                                          {"Fatal", "red"}}};

/// "Load" of "void Tavro::Catalogue::Load(const std::string&)::<lambda()>".
std::string_view FunctionName(std::string_view signature) {
    size_t parameters = signature.find('(');
    // The parenthesis of "(anonymous namespace)" doesn't open the parameters: "int
    // Tavro::(anonymous namespace)::Key(int)" must give "Key". The min keeps substr from raising
    // when no parenthesis is left.
    while (signature.substr(std::min(parameters, signature.size())).starts_with("(anonymous"))
        parameters = signature.find('(', parameters + 1);
    signature = signature.substr(0, parameters);
    return signature.substr(signature.find_last_of(" :*&") + 1);
}

} // namespace

std::string FormatLogLine(LogLevel level, std::string_view line, std::string_view context) {
    auto& look = looks.at(size_t(level));
    std::string text = "<color=";
    text += look.colour;
    text += '>';
    text += context.empty() ? look.name : context;
    text += "</color>\n ";
    return text += line;
}

std::string PlaceOf(const LogEvent& event) {
    return event.source + "#<color=white>" + std::string(FunctionName(event.where.function_name())) +
           "</color>:L" + std::to_string(event.where.line());
}

} // namespace Tavro
