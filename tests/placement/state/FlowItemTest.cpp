/*
 * Builds a FlowItem from each of its two sources, a StartingLevelItem and an InfoFlowItem, and
 * asks what it can do. Actions and styles come in as text and are asked for as enum values.
 */
#include "placement/state/FlowItem.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using namespace Model;

TEST(FlowItemTest, KnowsWhatItsOptionsDo) {
    FlowItem item(StartingLevelItem{
        .id = 43,
        .options = {Make(StartingLevelOption{.id = 1, .specialAction = "INCREASESTEP"}),
                    Make(StartingLevelOption{.id = 2, .specialAction = "micPermission"}),
                    Make(StartingLevelOption{.id = 3})},
        .hiddenContinuation = {Make(StartingLevelOption{.id = 4, .specialAction = "fromSltToPd"})},
        .type = StartingLevelScreenType::Programme,
        .styleAttributes = {"skillLevelList", {}}});
    EXPECT_EQ(item.type, InfoFlowItemType::Programme);
    EXPECT_TRUE(item.HasSpecialActionOfType(SpecialActionType::IncreaseStep));
    // Found in hiddenContinuation: the item answers for its hidden options too, although
    // FindOption doesn't return them.
    EXPECT_TRUE(item.HasSpecialActionOfType(SpecialActionType::FromSltToPd));
    EXPECT_FALSE(item.HasSpecialActionOfType(SpecialActionType::ToShortTest));
    EXPECT_TRUE(item.FindOption(1)->IsSpecialActionOfType(SpecialActionType::IncreaseStep));
    // An option without a specialAction doesn't match.
    EXPECT_FALSE(item.FindOption(3)->IsSpecialActionOfType(SpecialActionType::IncreaseStep));
    EXPECT_FALSE(item.FindOption(4)); // it isn't shown
    // The empty entry beside the name in the list must not disturb the search.
    EXPECT_TRUE(item.HasStyleAttributeOfType(StyleAttributeType::SkillLevelList));
    EXPECT_FALSE(item.HasStyleAttributeOfType(StyleAttributeType::ShowCompletionTick));
}

TEST(FlowItemTest, OfTheFirstWeekHasNoStyles) {
    FlowItem item(
        InfoFlowItem{.type = InfoFlowItemType::Reminder, .styleAttributes = {"showCompletionTick"}});
    EXPECT_EQ(item.type, InfoFlowItemType::Reminder);
    // The name does stand in the source's styleAttributes, but an InfoFlowItem's styles are not
    // taken over.
    EXPECT_FALSE(item.HasStyleAttributeOfType(StyleAttributeType::ShowCompletionTick));
    EXPECT_FALSE(item.HasSpecialActionOfType(SpecialActionType::IncreaseStep));
}

} // namespace
} // namespace Tavro
