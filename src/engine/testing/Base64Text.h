#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// For what a scripted server sends. The app itself only reads such texts.
std::string ToBase64(std::string_view bytes);

} // namespace Engine
