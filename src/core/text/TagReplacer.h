#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>

namespace Tavro {

/// A bracket tag of the app's own texts and what a label understands in its place.
struct Tag {
    std::string_view placeholder;
    std::string_view replacement;
};

/// In the order in which they are replaced. Lives as long as the program.
using TagTable = std::span<const Tag>;

namespace TagTables {

extern const TagTable standard; // interface texts and most of the server's
extern const TagTable legacy;
extern const TagTable questionnaire; // empty: these texts stay as they are
extern const TagTable readingComprehension;

} // namespace TagTables

/// Turns the bracket tags of one table into markup. Tags that the table doesn't know stay as they are.
class TagReplacer {
public:
    explicit TagReplacer(TagTable table = TagTables::standard) : table(table) {}
    /// Takes the table's tags out of a text instead.
    static TagReplacer Strip(TagTable table = TagTables::standard);

    std::string Replace(std::string_view text) const;

    /// A missing text stays missing.
    template<class MaybeText>
    requires(!std::convertible_to<MaybeText, std::string_view>) MaybeText Replace(const MaybeText& text)
    const { return text ? MaybeText(Replace(std::string_view(*text))) : text; }

private:
    TagTable table;
    bool strips = false;
};

} // namespace Tavro
