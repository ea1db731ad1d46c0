#pragma once

#include "client/core/Multimap.h"
#include "engine/net/Http.h"

#include <map>

namespace Tavro::Client {

/// What one call puts into its request.
struct RequestOptions {
    /// Values for the `{name}` places of the path.
    std::map<std::string, std::string> pathParameters;
    Multimap<std::string, std::string> queryParameters;
    Multimap<std::string, std::string> headerParameters;
    /// Parts of a multipart form, in this order: files first, then fields.
    std::vector<std::pair<std::string, Engine::SharedBytes>> fileParameters;
    std::vector<std::pair<std::string, std::string>> formParameters;
    /// Such as "ExerciseApi.Exercise"; chooses among alternative servers together with the index.
    std::string operation;
    int operationIndex = 0;
    /// The JSON body; null for none.
    Engine::SharedBytes data;
};

} // namespace Tavro::Client
