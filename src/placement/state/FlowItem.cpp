/*
 * Turns the backend's two kinds of items into one FlowItem, so that pages needn't know which flow
 * they belong to. Converted copies what both kinds share, and the constructors add the type and,
 * for the starting-level test, the style attributes. Actions and styles stay as text and are
 * compared with the enum names only when asked for.
 */
#include "placement/state/FlowItem.h"

#include "core/util/Enumeration.h"
#include "engine/text/Unicode.h"
#include "model/service/LevelConversion.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

// The parameter only selects the overload for its enum; its value isn't used.
static EnumTable TableOf(SpecialActionType) {
    return NamesFromSource<SpecialActionType>::named;
}
static EnumTable TableOf(StyleAttributeType) {
    return NamesFromSource<StyleAttributeType>::named;
}

/// The backend writes the names with a small first letter.
template<Enumeration E>
static bool Names(const Text& text, E value) {
    // A missing text matches no value. Ignoring case, "increaseStep" matches IncreaseStep.
    return text && Engine::Unicode::EqualIgnoringCase(*text, Name(value));
}

// Null entries are dropped, so an option's position here may be lower than in the backend's list:
// of {a, null, b}, b moves from 2 to 1.
template<class Option>
static std::vector<FlowItemOption> OptionsOf(const List<Ref<Option>>& options) {
    std::vector<FlowItemOption> converted;
    for (auto& option : options)
        if (option)
            converted.push_back(
                {option->id, option->description.OrEmpty(), option->followUpQuestion, option->specialAction});
    return converted;
}

// Leaves type and styleAttributes unset, because the two kinds differ there.
template<class Item>
FlowItem FlowItem::Converted(const Item& item) {
    FlowItem converted;
    converted.id = item.id;
    converted.title = item.title.OrEmpty();
    converted.description = item.description.OrEmpty();
    converted.image = item.image;
    converted.options = OptionsOf(item.options);
    converted.hiddenContinuation = OptionsOf(item.hiddenContinuation);
    return converted;
}

FlowItem::FlowItem(const InfoFlowItem& item) : FlowItem(Converted(item)) {
    type = item.type;
}

FlowItem::FlowItem(const StartingLevelItem& item) : FlowItem(Converted(item)) {
    type = ToInfoFlowItemType(item.type);
    styleAttributes = item.styleAttributes;
}

bool FlowItemOption::IsSpecialActionOfType(SpecialActionType type) const {
    return Names(specialAction, type);
}

bool FlowItem::HasStyleAttributeOfType(StyleAttributeType type) const {
    return std::ranges::any_of(styleAttributes, [&](const Text& text) { return Names(text, type); });
}

bool FlowItem::HasSpecialActionOfType(SpecialActionType type) const {
    auto does = [&](const FlowItemOption& option) { return option.IsSpecialActionOfType(type); };
    return std::ranges::any_of(options, does) || std::ranges::any_of(hiddenContinuation, does);
}

const FlowItemOption* FlowItem::FindOption(int optionId) const {
    // The first match wins. The pointer leads into this item's own options, so it is good only
    // while the item lives and its options don't change.
    auto found = std::ranges::find(options, optionId, &FlowItemOption::id);
    return found == options.end() ? nullptr : &*found;
}

} // namespace Tavro
