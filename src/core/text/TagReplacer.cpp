#include "core/text/TagReplacer.h"

#include "core/text/TextUtilities.h"

namespace Tavro {

TagReplacer TagReplacer::Strip(TagTable table) {
    TagReplacer replacer(table);
    replacer.strips = true;
    return replacer;
}

std::string TagReplacer::Replace(std::string_view text) const {
    std::string out(text);
    if (text.find('[') == std::string_view::npos) return out; // most texts: no need to look for each tag

    for (const auto& [placeholder, replacement] : table)
        TextUtilities::ReplaceAll(out, placeholder, strips ? std::string_view{} : replacement);
    return out;
}

} // namespace Tavro
