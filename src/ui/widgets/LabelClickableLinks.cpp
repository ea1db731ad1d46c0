#include "ui/widgets/LabelClickableLinks.h"

#include "core/text/TextUtilities.h"
#include "core/text/Unicode.h"
#include "engine/device/Browser.h"
#include "engine/scene/Node.h"
#include "engine/text/Label.h"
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
    bool link = text.substr(at).starts_with("<link");
    size_t end = link ? text.find(linkEnd, at) : text.find('>', at);
    return end == text.npos ? at : end + (link ? linkEnd.size() : 1);
}

/// The length in bytes of `word` at this place; 0 when it isn't there. Letters of both cases may differ in
/// length.
size_t MatchAt(std::string_view text, size_t at, const std::u32string& word) {
    size_t end = at;
    for (char32_t wanted : word) {
        if (end >= text.size()) return 0;
        size_t next = end + 1;
        while (next < text.size() && (text[next] & 0xC0) == 0x80)
            ++next;
        if (Unicode::ToUpper(Unicode::Decode(text.substr(end, next - end)).front()) != wanted) return 0;
        end = next;
    }
    return end - at;
}

bool Replace(std::string& text, std::string_view word, const std::string& replacement) {
    std::u32string wanted = Unicode::Decode(word);
    std::ranges::transform(wanted, wanted.begin(), Unicode::ToUpper);
    bool found = false;
    for (size_t at = 0; at < text.size() && !wanted.empty();) {
        if (size_t next = SkipMarkup(text, at); next != at) {
            at = next;
        } else if (size_t length = MatchAt(text, at, wanted)) {
            text.replace(at, length, replacement);
            at += replacement.size();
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
        std::string index = std::to_string(i);
        std::string link = "<link=\"" + index + "\">" + words[i].markup + std::string(linkEnd);
        for (auto& wanted : {words[i].word, "{" + index + "}", words[i].source})
            if (Replace(text, wanted, link)) break;
    }
    return text;
}

std::optional<size_t> TouchedWord(const Label& label, const Pointer& pointer) {
    auto* link = TextLinkUtilities::FindClickedTextLink(label, pointer, besideLine);
    size_t index = 0;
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
        if (word.empty()) word = info.word;
        std::string markup = info.wordStyle;
        TextUtilities::ReplaceAll(markup, "{0}", word);
        words.push_back({word, info.word, markup});
    }
    return LinkWords(LocalizeBehaviour::Translated(), words);
}

void LabelClickableLinks::OnPointerClick(Pointer& pointer) {
    auto* label = node.Get<Label>();
    auto index = label ? TouchedWord(*label, pointer) : std::nullopt;
    if (!index || *index >= actionLinks.size()) return;
    auto info = actionLinks[*index]; // the action may destroy this label
    if (info.linkedAction) return info.linkedAction();
    if (!info.linkUrl.empty() && !browser->Open(info.linkUrl))
        log.Warning("Link {index} can't be opened", *index);
}

} // namespace Tavro::UI
