#pragma once

#include "engine/text/TextLayout.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Tavro {

/// A text with holes, cut by position and numbered in the text's order. What fills a hole is never searched
/// for holes again.
class HoleText {
public:
    /// The holes stand in braces: "Yes, {please}. We {have} a table." Braces with nothing between them, or
    /// without their other half, are plain text.
    static HoleText FromBraces(std::string_view text);
    /// By their characters, in order and without overlap. A hole may be empty.
    static HoleText FromRanges(std::string_view text, const std::vector<Engine::TextRange>& holes);

    size_t Count() const { return inner.size(); }
    /// What the text has in its place.
    const std::string& Inner(size_t hole) const { return inner.at(hole); }
    /// The plain text that leads to a hole; with `Count()`, what follows the last one.
    const std::string& Before(size_t hole) const { return hole == Count() ? end : before.at(hole); }
    /// The text with each hole filled. Asks for the holes in their order.
    std::string Fill(const std::function<std::string(size_t)>& textOf) const;
    /// The same for labels: holes are filled with markup, and nothing around them is a tag.
    std::string FillMarkup(const std::function<std::string(size_t)>& markupOf) const;

private:
    std::vector<std::string> inner;
    std::vector<std::string> before;
    std::string end;
};

} // namespace Tavro
