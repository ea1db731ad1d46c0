/*
 * Holds the throw behind Text's checked access and the printing of texts, where an absent one
 * prints as nothing.
 */
#include "model/record/Text.h"

#include <ostream>

namespace Tavro::Model {

void ThrowAbsent(std::string_view what) {
    throw AbsentValue(what);
}

const std::string& Text::OrEmpty() const {
    // Static because callers get a reference, which must outlive the call.
    static const std::string empty;
    return text ? *text : empty;
}

std::ostream& operator<<(std::ostream& out, const Text& text) {
    return out << text.OrEmpty();
}

// A present but empty secret prints the asterisks too.
std::ostream& operator<<(std::ostream& out, const Secret& secret) {
    return out << (secret ? "***" : "");
}

} // namespace Tavro::Model
