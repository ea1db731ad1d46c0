#include "placement/state/FlowItem.h"

#include "core/text/Unicode.h"

#include <algorithm>
#include <array>

namespace Tavro {

using namespace Model;

static constexpr std::array actionNames{
    "increaseStep",
    "fromSltToPd",
    "toShortTest",
    "toLongTest",
    "nlpWasOkDifficult",
    "nlpWasTooDifficult",
    "upperIntermediateProgramSkip",
};
static constexpr std::array attributeNames{
    "showCompletionTick", "lowerBackground", "imageAfterText", "completionScreen", "skillLevelList",
};

template<class Option>
static std::vector<FlowItemOption> OptionsOf(const List<Ref<Option>>& options) {
    std::vector<FlowItemOption> converted;
    for (auto& option : options)
        if (option)
            converted.push_back(
                {option->id, option->description.OrEmpty(), option->followUpQuestion, option->specialAction});
    return converted;
}

FlowItem::FlowItem(const StartingLevelItem& item)
    : id(item.id),
      title(item.title.OrEmpty()),
      description(item.description.OrEmpty()),
      image(item.image),
      options(OptionsOf(item.options)),
      hiddenContinuation(OptionsOf(item.hiddenContinuation)),
      styleAttributes(item.styleAttributes) {
    if (item.type) type = InfoFlowItemType(int(*item.type)); // the same types
}

FlowItem::FlowItem(const InfoFlowItem& item)
    : id(item.id),
      title(item.title.OrEmpty()),
      description(item.description.OrEmpty()),
      image(item.image),
      options(OptionsOf(item.options)),
      hiddenContinuation(OptionsOf(item.hiddenContinuation)),
      type(item.type) {}

bool FlowItemOption::IsSpecialActionOfType(SpecialActionType type) const {
    return specialAction && Unicode::EqualIgnoringCase(*specialAction, actionNames[size_t(type)]);
}

bool FlowItem::HasStyleAttributeOfType(StyleAttributeType type) const {
    return std::ranges::any_of(styleAttributes, [&](const Text& attribute) {
        return attribute && Unicode::EqualIgnoringCase(*attribute, attributeNames[size_t(type)]);
    });
}

bool FlowItem::HasSpecialActionOfType(SpecialActionType type) const {
    auto does = [&](const FlowItemOption& option) { return option.IsSpecialActionOfType(type); };
    return std::ranges::any_of(options, does) || std::ranges::any_of(hiddenContinuation, does);
}

const FlowItemOption* FlowItem::FindOption(int optionId) const {
    auto found = std::ranges::find(options, optionId, &FlowItemOption::id);
    return found == options.end() ? nullptr : &*found;
}

} // namespace Tavro
