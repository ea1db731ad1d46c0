#pragma once

#include "model/record/Json.h"

// The app's own JSON texts, such as stored questionnaire answers: compact, with all names in camel case.
// Reading ignores letter case, so every form of a record reads back.
namespace Tavro::Model::JsonSerde {

template<Record R>
std::string ToJson(const Ref<R>& record) {
    return record ? WriteRecord(R::Schema(), record.Get(), JsonLayout{.camelCase = true}) : "null";
}

// An empty text gives nothing; a broken one throws JsonError.
template<Record R>
Ref<R> FromJson(std::string_view json) {
    return json.empty() ? nullptr : Model::FromJson<R>(json);
}

} // namespace Tavro::Model::JsonSerde
