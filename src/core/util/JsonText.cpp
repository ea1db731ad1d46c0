#include "core/util/JsonText.h"

namespace Tavro {

std::string JsonQuoted(std::string_view text) {
    static constexpr char hex[] = "0123456789abcdef";
    std::string json = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\')
            json += {'\\', c};
        else if (static_cast<unsigned char>(c) < 0x20)
            json += {'\\', 'u', '0', '0', hex[c >> 4], hex[c & 15]};
        else
            json += c;
    }
    return json + '"';
}

} // namespace Tavro
