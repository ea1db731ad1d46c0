#include "engine/text/Ascii.h"

#include <fast_float/fast_float.h>

#include <cmath>

namespace Engine {

std::from_chars_result ReadFloat(const char* begin, const char* end, float& number) {
    float read = 0;
    auto [next, error] = fast_float::from_chars(begin, end, read);
    if (error == std::errc::invalid_argument) return {next, error};
    // Versions of the library differ in what they call out of range. "inf" ends in a letter.
    if (std::isinf(read) && next[-1] <= '9') return {next, std::errc::result_out_of_range};
    number = read;
    return {next, {}};
}

} // namespace Engine
