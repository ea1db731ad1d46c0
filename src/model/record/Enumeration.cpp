/*
 * Looks up enumeration values in their tables by number or name, and defines the tables of the
 * languages. A number that a table lacks is written as digits, so it still gets a name and a wire
 * form.
 */
#include "model/record/Enumeration.h"

#include <algorithm>

// The languages themselves belong to core/, which knows nothing of JSON.
#include "model/record/Describe.h"
namespace Tavro::Model {
#include "model/record/Languages.records"
} // namespace Tavro::Model
#include "model/record/Done.h"

namespace Tavro::Model {
namespace {

const EnumValue* FindNumber(EnumTable table, int number) {
    const auto found = std::ranges::find(table, number, &EnumValue::number);
    return found == table.end() ? nullptr : &*found;
}

} // namespace

std::string NameIn(EnumTable table, int number) {
    const auto* value = FindNumber(table, number);
    return value ? std::string(value->name) : std::to_string(number);
}

std::string WireIn(EnumTable table, int number) {
    const auto* value = FindNumber(table, number);
    return value ? std::string(value->wire) : std::to_string(number);
}

// Matches upper and lower case exactly; null means that the table has no such name.
const EnumValue* FindName(EnumTable table, std::string_view name) {
    const auto found = std::ranges::find(table, name, &EnumValue::name);
    return found == table.end() ? nullptr : &*found;
}

} // namespace Tavro::Model
