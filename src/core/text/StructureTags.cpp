/*
 * Cuts a text into the blocks between bracket markers in one forward pass.
 * `SplitTextWithTagsIgnoreNested` gets the next accepted opening marker from `FindStartingTag`,
 * searches for its closing marker and goes on behind that. Inner tags are therefore never parsed:
 * "[p]a[b]c[/b][/p]" with only the paragraph tag accepted gives one part, "a[b]c[/b]". Problems
 * are logged, not returned, and the parts found before them are kept.
 */
#include "core/text/StructureTags.h"

#include "core/log/Logger.h"

#include <algorithm>
#include <optional>

namespace Tavro {

namespace {

const Logger log = LogFactory::Create<StructureTagOperations::TaggedString>();
constexpr auto npos = std::string_view::npos;
constexpr std::size_t contextLength = 20;

// Indexed by the value of `TextTags::Types`, so a new type needs its keyword at the same place.
constexpr std::string_view keywords[] = {"sub-heading", "p",  "background", "bullet-list", "num-list",
                                         "item",        "br", "b",          "i",           "u"};

struct FoundTag {
    TextTags::Types type;
    std::size_t index;
};

/// The next opening marker of an accepted tag. Closing markers on the way have lost their opening one.
std::optional<FoundTag> FindStartingTag(std::string_view text, std::size_t from,
                                        std::span<const TextTags::Types> accepted) {
    auto slash = text.find('/', from);
    while (true) {
        const auto open = text.find('[', from);
        // Without a "[" this search starts at the end of the text and finds nothing, so the one
        // test below covers both brackets.
        const auto close = text.find(']', std::min(open, text.size()));
        if (close == npos) return std::nullopt;
        // Slashes in front of the bracket are plain text. From here on `slash` is the first one
        // behind `open`: before `close` it belongs to this marker, after it to something later.
        if (slash != npos && slash < open) slash = text.find('/', open);

        const auto candidate = text.substr(open, close + 1 - open);
        const auto isMarker = [&](auto marker) {
            return std::ranges::find_if(accepted, [&](auto type) { return marker(type) == candidate; });
        };
        // NOTE: an opening marker counts only while some "/" follows it: without one, nothing can end its
        // part.
        if (slash != npos && slash > close) {
            if (const auto tag = isMarker(TextTags::Opening); tag != accepted.end())
                return FoundTag{*tag, open};
        } else if (isMarker(TextTags::Closing) != accepted.end()) {
            // A closing marker has its slash right behind the bracket, so `slash` is `open + 1`
            // here and can't be `npos`.
            log.Warning("Found a closing tag marker before starting marker at string index {0}\n"
                        " This tag will be ignored. String from index: {1}",
                        slash, text.substr(slash, contextLength));
        }
        // An unknown or unaccepted tag is passed over without a message.
        from = close;
    }
}

} // namespace

std::string TextTags::Opening(Types type) {
    return "[" + std::string(keywords[static_cast<std::size_t>(type)]) + "]";
}

std::string TextTags::Closing(Types type) {
    return "[/" + std::string(keywords[static_cast<std::size_t>(type)]) + "]";
}

std::vector<StructureTagOperations::TaggedString>
StructureTagOperations::SplitTextWithTagsIgnoreNested(std::string_view text,
                                                      std::span<const TextTags::Types> tags) {
    std::vector<TaggedString> parts;
    for (std::size_t place = 0; place < text.size();) {
        const auto tag = FindStartingTag(text, place, tags);
        // Anything left behind the last part ends up here, even a single line feed, and is logged
        // as an error.
        if (!tag) {
            log.Error("Did not find opening tag withing the remaining text, stopping parsing, remaining "
                      "text: \n{0}",
                      text.substr(place));
            break;
        }
        if (tag->index > place) {
            // Logs up to 20 bytes from before the stray text; the `min` keeps the start from
            // falling below zero.
            const auto before = place - std::min(place, contextLength);
            log.Error("Found text which wasn't inside any tags, this will not be displayed: {0}\n"
                      "String data before text outside of tags: {1}",
                      text.substr(place, tag->index - place), text.substr(before, place - before));
        }

        const auto opening = TextTags::Opening(tag->type);
        const auto closing = TextTags::Closing(tag->type);
        const auto begin = tag->index + opening.size();
        const auto end = text.find(closing, begin);
        if (end == npos) {
            log.Error("Could not find ending tag for {0} from the given text, stopping text parsing",
                      opening);
            break;
        }
        parts.push_back({tag->type, std::string(text.substr(begin, end - begin))});
        // Each round ends behind a closing marker, so `place` grows and the loop ends.
        place = end + closing.size();
    }
    return parts;
}

} // namespace Tavro
