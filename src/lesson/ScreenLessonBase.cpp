/*
 * Turns the emphasis tags of a text into colour markup and leaves the remaining tags to the tag
 * replacer.
 */
#include "lesson/ScreenLessonBase.h"

namespace Tavro::UI {

static void ReplaceAll(std::string& text, std::string_view what, std::string_view by) {
    // The search goes on behind the inserted text, so a replacement that contains `what` isn't
    // replaced again. `what` must not be empty.
    for (size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
}

std::string ScreenLessonBase::ReplaceTags(std::string text, std::string_view color, bool stripTags) const {
    std::string opener = stripTags ? "" : "<color=" + std::string(color) + ">";
    ReplaceAll(text, "[emphasis]", opener);
    ReplaceAll(text, "[i]", opener);
    ReplaceAll(text, "[/i]", "</color>"); // without an opener it shows nothing
    return tagReplacer->Replace(text);
}

} // namespace Tavro::UI
