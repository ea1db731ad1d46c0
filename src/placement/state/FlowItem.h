#pragma once

#include "model/service/StartingLevelDashboard.h"

#include <vector>

namespace Tavro {

/// What choosing an option does besides leading on. The backend calls them by these names.
enum class SpecialActionType {
    IncreaseStep, ///< the section is done
    FromSltToPd,
    ToShortTest, ///< the next lesson of the speaking section
    ToLongTest,
    NlpWasOkDifficult, ///< how the learner found the writing exercise
    NlpWasTooDifficult,
    UpperIntermediateProgramSkip, ///< the best skip a part of the programme
};

/// How a page differs from others of its type. Named in the same way.
enum class StyleAttributeType {
    ShowCompletionTick,
    LowerBackground,
    ImageAfterText,
    CompletionScreen,
    SkillLevelList,
};

struct FlowItemOption {
    int id = 0;
    std::string description;
    int followUpQuestion = 0;
    Model::Text specialAction;

    bool IsSpecialActionOfType(SpecialActionType type) const;
};

/// One page of a flow, whether of the starting-level test or of the first week.
struct FlowItem {
    FlowItem() = default;
    explicit FlowItem(const Model::StartingLevelItem& item);
    /// These have no style attributes.
    explicit FlowItem(const Model::InfoFlowItem& item);

    int id = 0;
    std::string title;
    std::string description; ///< may hold placeholders
    Model::Ref<Model::Image> image;
    std::vector<FlowItemOption> options;
    /// Where the page leads by itself.
    std::vector<FlowItemOption> hiddenContinuation;
    Model::Opt<Model::InfoFlowItemType> type; ///< without one, it can't be shown
    Model::List<Model::Text> styleAttributes;

    bool HasStyleAttributeOfType(StyleAttributeType type) const;
    /// In any of its options, the hidden ones included.
    bool HasSpecialActionOfType(SpecialActionType type) const;
    /// Null without such an option.
    const FlowItemOption* FindOption(int optionId) const;

private:
    template<class Item>
    static FlowItem Converted(const Item& item);
};

} // namespace Tavro
