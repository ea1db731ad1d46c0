/*
 * Searches an enum's table from the front, so the first of several equal entries counts. A number
 * without an entry comes out as its digits.
 */
#include "core/util/Enumeration.h"

#include <algorithm>

namespace Tavro {

const EnumValue* FindNumber(EnumTable table, int number) {
    auto found = std::ranges::find(table, number, &EnumValue::number);
    // Points into the array behind the span and is valid as long as that array is.
    return found == table.end() ? nullptr : &*found;
}

std::string NameIn(EnumTable table, int number) {
    auto* value = FindNumber(table, number);
    return value ? std::string(value->name) : std::to_string(number);
}

std::string WireIn(EnumTable table, int number) {
    auto* value = FindNumber(table, number);
    return value ? std::string(value->wire) : std::to_string(number);
}

const EnumValue* FindName(EnumTable table, std::string_view name) {
    auto found = std::ranges::find(table, name, &EnumValue::name);
    return found == table.end() ? nullptr : &*found;
}

} // namespace Tavro
