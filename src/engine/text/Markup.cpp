#include "engine/text/Markup.h"

namespace Engine {

namespace {

/// Stands before a `<` that is meant as such. Taken out of all text from outside, so nobody can forge it.
constexpr char escape = '\x1b';

} // namespace

std::string EscapeMarkup(std::string_view plain) {
    std::string out;
    out.reserve(plain.size() + 8);
    for (char c : plain) {
        if (c == escape) continue;
        if (c == '<') out += escape;
        out += c;
    }
    return out;
}

} // namespace Engine
