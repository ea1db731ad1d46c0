/*
 * Puts link tags around given words of a translated text and finds the word again from a touch.
 * Translated looks up the words and LinkWords writes each one's index as the id of its link;
 * TouchedWord reads that number back, and OnPointerClick takes it as an index into actionLinks.
 * The order of the words must therefore stay that of actionLinks.
 */
#include "ui/widgets/LabelClickableLinks.h"

#include "core/text/TextUtilities.h"
#include "engine/device/Browser.h"
#include "engine/scene/Node.h"
#include "engine/text/Label.h"
#include "engine/text/Unicode.h"
#include "ui/TextLinkUtilities.h"

#include <algorithm>
#include <charconv>

namespace Tavro::UI {
namespace {

constexpr std::string_view linkEnd = "</link>";
constexpr float besideLine = 12; // makes a line of 20 as high as a finger needs

/// Where the markup at `at` ends: behind a tag, or behind a whole link. The same place where there is none.
size_t SkipMarkup(std::string_view text, size_t at) {
    if (text[at] != '<') return at;
    size_t end = text.find_first_of("<>", at + 1); // a tag holds no other `<`
    if (end == text.npos || text[end] != '>') return at;
    // A link is passed over with all it holds, so a word inside one made for an earlier entry
    // isn't linked again. If it is never closed, only its opening tag is passed over.
    size_t closed = text.substr(at).starts_with("<link") ? text.find(linkEnd, end) : text.npos;
    return closed == text.npos ? end + 1 : closed + linkEnd.size();
}

/// The length in bytes of `word` at this place; 0 when it isn't there. Letters of both cases may differ in
/// length.
size_t MatchAt(std::string_view text, size_t at, const std::u32string& word) {
    size_t end = at;
    for (char32_t wanted : word) {
        if (end >= text.size()) return 0;
        size_t next = end + 1;
        // Bytes of the form 10xxxxxx continue a UTF-8 character, so `next` stops at the start of
        // the following one.
        while (next < text.size() && (text[next] & 0xC0) == 0x80)
            ++next;
        if (Unicode::ToUpper(Unicode::Decode(text.substr(end, next - end)).front()) != wanted) return 0;
        end = next;
    }
    return end - at;
}

/// `linkOf` makes the link of what is there.
template<class LinkOf>
bool Replace(std::string& text, std::string_view word, LinkOf linkOf) {
    std::u32string wanted = Unicode::Decode(word);
    std::ranges::transform(wanted, wanted.begin(), Unicode::ToUpper);
    bool found = false;
    for (size_t at = 0; at < text.size() && !wanted.empty();) {
        if (size_t next = SkipMarkup(text, at); next != at) {
            at = next;
        } else if (size_t length = MatchAt(text, at, wanted)) {
            std::string link = linkOf(text.substr(at, length));
            text.replace(at, length, link);
            // Goes on behind the new link; otherwise the word shown in it would be found again
            // without end.
            at += link.size();
            found = true;
        } else {
            ++at;
        }
    }
    return found;
}

} // namespace

std::string LinkWords(std::string text, const std::vector<LinkWord>& words) {
    for (size_t i = 0; i < words.size(); ++i) {
        auto& [word, source, style] = words[i];
        std::string index = std::to_string(i);
        auto linkOf = [&](const std::string& shown) {
            std::string markup = style;
            // In a style "{0}" stands for the shown text, whatever the link's index. In the text
            // to be searched, "{1}" is the hole of the link with index 1.
            TextUtilities::ReplaceAll(markup, "{0}", shown);
            return "<link=\"" + index + "\">" + markup + std::string(linkEnd);
        };
        auto linkOfWord = [&](const std::string&) { return linkOf(word); };
        if (Replace(text, word, linkOf)) continue;
        // The hole and the English source are tried only when the word itself isn't in the text.
        // Both are replaced by the translated word, not by what was found: with index 1, "Read
        // {1}" shows the word in place of "{1}".
        if (!Replace(text, "{" + index + "}", linkOfWord)) Replace(text, source, linkOfWord);
    }
    return text;
}

std::optional<size_t> TouchedWord(const Label& label, const Pointer& pointer) {
    auto* link = TextLinkUtilities::FindClickedTextLink(label, pointer, besideLine);
    size_t index = 0;
    // An id that doesn't begin with a number, or whose number is too large, counts as no word.
    if (!link || std::from_chars(link->id.data(), link->id.data() + link->id.size(), index).ec != std::errc())
        return {};
    return index;
}

void LabelClickableLinks::OnCreated() {
    auto* label = node.Get<Label>();
    if (!localizationKey && label && label->Text().empty()) localizationKey = ""; // it comes later
    LocalizeBehaviour::OnCreated();
}

std::string LabelClickableLinks::Translated() const {
    std::vector<LinkWord> words;
    for (auto& info : actionLinks) {
        std::string word = localizationContext->GetString(info.word);
        // If the lookup gives nothing, the English word is searched for and shown instead.
        if (word.empty()) word = info.word;
        words.push_back({word, info.word, info.wordStyle});
    }
    return LinkWords(LocalizeBehaviour::Translated(), words);
}

void LabelClickableLinks::OnPointerClick(Pointer& pointer) {
    auto* label = node.Get<Label>();
    auto index = label ? TouchedWord(*label, pointer) : std::nullopt;
    // The translated text may bring links of its own, so the number is checked against the list.
    if (!index || *index >= actionLinks.size()) return;
    auto info = actionLinks[*index]; // the action may destroy this label
    if (info.linkedAction) return info.linkedAction();
    if (!info.linkUrl.empty() && !browser->Open(info.linkUrl))
        log.Warning("Link {index} can't be opened", *index);
}

} // namespace Tavro::UI
