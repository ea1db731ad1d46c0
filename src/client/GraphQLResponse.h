#pragma once

#include <vector>

namespace Tavro {

/// Errors have nothing to compare, so no two are equal.
struct GraphQLError {
    bool operator==(const GraphQLError&) const { return false; }
};

/// An answer of a GraphQL service: data, errors, or both.
template<class T>
struct GraphQLResponse {
    T data{};
    std::vector<GraphQLError> errors;

    bool operator==(const GraphQLResponse&) const = default;
};

} // namespace Tavro
