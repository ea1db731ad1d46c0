#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Tavro::Client {

/// Percent-encodes all but letters, digits and "-._~", for one segment of a path or one value of a query.
std::string EncodeUrl(std::string_view text);

/// What a request says of its body: the first JSON type among those offered, else the first one; empty for
/// none.
std::string SelectHeaderContentType(const std::vector<std::string>& offered);
/// What a request takes as its answer: JSON where that is among the accepted types, else all of them.
std::string SelectHeaderAccept(const std::vector<std::string>& accepted);
bool IsJsonMime(std::string_view type);

} // namespace Tavro::Client
