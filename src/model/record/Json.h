#pragma once

#include "model/record/Record.h"

namespace Tavro::Model {

struct JsonLayout {
    bool indented = false;
    bool camelCase = false; // lowers the capitals that names and map keys begin with
};

std::string WriteRecord(const RecordSchema& schema, const void* record, JsonLayout layout);

// What a JSON string says. Throws JsonError.
std::string ReadText(std::string_view json);

} // namespace Tavro::Model
