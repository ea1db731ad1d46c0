#include "core/util/JsonText.h"

#include "engine/text/Unicode.h"

#include <algorithm>
#include <simdjson.h>

namespace Tavro {

void AppendJsonQuoted(std::string& json, std::string_view text) {
    const bool isAscii = std::ranges::none_of(text, [](char c) { return c & 0x80; });
    if (!isAscii && !simdjson::validate_utf8(text))
        return AppendJsonQuoted(json, Engine::Unicode::Encode(Engine::Unicode::Decode(text)));

    const auto escape = [&](unsigned codePoint) {
        constexpr auto digits = "0123456789abcdef";
        json += "\\u";
        for (const int shift : {12, 8, 4, 0})
            json += digits[codePoint >> shift & 15];
    };

    json += '"';
    std::size_t written = 0;
    const auto flush = [&](std::size_t upTo, std::size_t next) {
        json += text.substr(written, upTo - written);
        written = next;
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto c = static_cast<unsigned char>(text[i]);
        if (c == '"' || c == '\\') {
            flush(i, i + 1);
            json += '\\';
            json += text[i];
        } else if (c < 0x20) {
            flush(i, i + 1);
            constexpr char shortForms[] = "btn\0fr"; // from U+0008 on
            const char letter = c >= 8 && c <= 13 ? shortForms[c - 8] : '\0';
            if (letter) {
                json += '\\';
                json += letter;
            } else {
                escape(c);
            }
        } else if (c == 0xC2 && text.substr(i, 2) == "\u0085") {
            flush(i, i + 2);
            escape(0x85);
        } else if (c == 0xE2 && (text.substr(i, 3) == "\u2028" || text.substr(i, 3) == "\u2029")) {
            flush(i, i + 3);
            escape(text[i + 2] == '\xA8' ? 0x2028 : 0x2029);
        }
    }
    flush(text.size(), text.size());
    json += '"';
}

std::string JsonQuoted(std::string_view text) {
    std::string json;
    AppendJsonQuoted(json, text);
    return json;
}

} // namespace Tavro
