#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Tavro {

/// A text with holes in braces, cut by position: "Yes, {please}. We {have} a table." What fills a hole is
/// never searched for holes again. Braces with nothing between them, or without their other half, are plain
/// text.
class HoleText {
public:
    /// Holes are numbered by their place in the text.
    static HoleText FromBraces(std::string_view text);

    size_t Count() const { return inner.size(); }
    /// What stands between the braces.
    const std::string& Inner(size_t hole) const { return inner.at(hole); }
    /// The plain text that leads to a hole; with `Count()`, what follows the last one.
    const std::string& Before(size_t hole) const { return hole == Count() ? end : before.at(hole); }
    /// The text with each hole filled, braces included. Asks for the holes in their order.
    std::string Fill(const std::function<std::string(size_t)>& textOf) const;

private:
    std::vector<std::string> inner;
    std::vector<std::string> before;
    std::string end;
};

} // namespace Tavro
