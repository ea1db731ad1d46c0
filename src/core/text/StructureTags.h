#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Tavro {

/// Bracket tags that cut a reading text into blocks.
namespace TextTags {

enum class Types {
    SubHeading,
    Paragraph,
    Background,
    BulletList,
    NumberedList,
    ListItem,
    Linebreak,
    Bold,
    Italics,
    Underline,
};

std::string Opening(Types type); // "[p]"
std::string Closing(Types type); // "[/p]"

constexpr Types LayoutTags[] = {Types::SubHeading, Types::Paragraph, Types::Background, Types::BulletList,
                                Types::NumberedList};
constexpr Types ListContentTags[] = {Types::ListItem};

} // namespace TextTags

namespace StructureTagOperations {

struct TaggedString {
    TextTags::Types wrappingTag;
    std::string text; // what stands between its markers, other tags included

    bool operator==(const TaggedString&) const = default;
};

/// The parts of a text that stand inside one of these tags. A part ends at its first closing marker. Text
/// outside of them is dropped, and a part without an end ends the list; both are logged.
std::vector<TaggedString> SplitTextWithTagsIgnoreNested(std::string_view text,
                                                        std::span<const TextTags::Types> tags);

} // namespace StructureTagOperations

} // namespace Tavro
