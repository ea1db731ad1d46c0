#include "placement/flow/FlowTags.h"

#include "core/localisation/LongDate.h"
#include "engine/text/Markup.h"
#include "lesson/screens/SkillAreas.h"
#include "model/service/User.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"

#include <algorithm>

namespace Tavro {

using Model::SkillArea;
using Model::UserLevel;

std::optional<std::string> TestVersion(const LoginState& loginState) {
    auto features = loginState.Features();
    auto test = features ? features->startingLevelTest : nullptr;
    if (!test || !test->version) return {};
    return *test->version;
}

FlowTags::FlowTags() = default;
FlowTags::~FlowTags() = default;

static std::string Marked(const std::string& value) {
    return "[strong]" + value + "[/strong]";
}

/// The catalogue has the names of levels in small letters for sentences.
static std::string SmallName(UserLevel level) {
    return Wire(level);
}

static std::string ReminderTime(const Engine::Clock& clock) {
    auto local = clock.Local();
    int minutes = (local.hour * 60 + local.minute + 24 * 60 - 30) % (24 * 60);
    auto twoDigits = [](int value) { return (value < 10 ? "0" : "") + std::to_string(value); };
    return twoDigits(minutes / 60) + ":" + twoDigits(minutes % 60);
}

std::string FlowTags::Replace(const std::string& text) const {
    std::vector<TextRule> rules;
    bool skills = authenticateUser->IsSLTv4Plus();
    if (const StartingLevelTestState& test = skills ? *sltV2 : *sltV1; test.State()) AddResult(rules, test);
    rules.push_back({"#REMINDER_TIME_IN_23.5_HOURS#", [this] { return ReminderTime(*clock); }});
    rules.push_back({"#PROGRAM_WEEK_COUNT#", [this] {
                         return std::to_string(sltV2->State() ? sltV2->State()->totalPracticeWeekCount : 0);
                     }});
    if (skills) AddSkills(rules);
    rules.push_back({"#FIRST_NAME#", [this] { return Engine::EscapeMarkup(loginState->GetUserName()); }});
    return tagReplacer.Replace(Strong(ApplyRules(text, rules)));
}

std::string FlowTags::Strong(std::string text) {
    static const std::vector<TextRule> rules{
        {"[strong]", [] { return "<b><color=#050505>"; }},
        {"[/strong]", [] { return "</color></b>"; }},
    };
    return ApplyRules(std::move(text), rules);
}

void FlowTags::AddResult(std::vector<TextRule>& rules, const StartingLevelTestState& test) const {
    auto& state = *test.State();
    auto translated = [this](const std::string& key) { return localizationContext->GetString(key); };
    bool isAdvanced = test.IsAboveIntermediate();
    auto encouragement = [=](const char* normal, const char* advanced) {
        return [=] { return translated(isAdvanced ? advanced : normal); };
    };
    rules.push_back({"ENCOURAGEMENT_WITH_GOAL_LEVEL_AFTER_TEST",
                     encouragement(Tr("starting_level_test_engouragement_normal"),
                                   Tr("starting_level_test_engouragement_advanced"))});
    rules.push_back({"#ENCOURAGEMENT_WITH_LEVEL_AFTER_TEST#",
                     encouragement(Tr("starting_level_test_engouragement_normal_v4"),
                                   Tr("starting_level_test_engouragement_advanced_v4"))});
    if (!state.resultGoals.empty() && state.resultGoals[0]) {
        auto& goal = *state.resultGoals[0];
        rules.push_back({"GOAL_AFTER_TEST", [&goal] { return goal.name.OrEmpty(); }});
        rules.push_back({"GOAL_LEVEL_AFTER_TEST", [=, &goal] { return translated(goal.level.OrEmpty()); }});
        rules.push_back({"GOAL_NUMBER", [&state] { return std::to_string(state.resultGoals.size()); }});
    }
    if (state.resultLevels.empty() || !state.resultLevels[0]) return;
    auto count = [&state] { return Marked(std::to_string(state.resultLevels.size())); };
    auto target = [=, &state] { return translated(SmallName(state.resultLevels[0]->level)); };
    auto level = [=, &state] { return state.userLevel ? translated(SmallName(*state.userLevel)) : ""; };
    auto end = [this, &state] {
        auto& date = state.guaranteeDate;
        return Marked(
            LongDate(*localizationContext, {.year = date.year, .month = date.month, .day = date.day}));
    };
    auto days = [&state] { return Marked(std::to_string(state.weeklyPracticeDays)); };
    rules.insert(rules.end(), {{"#NUMBER_OF_LEVELS_IN_SLT_V4#", count},
                               {"#FIRST_TARGET_AFTER_TEST_IN_SLT_V4#", target},
                               {"#LEVEL_AFTER_TEST#", level},
                               {"#NUMBER_OF_LEVELS#", count},
                               {"#FIRST_TARGET_AFTER_TEST#", target},
                               {"#END_DATE_LONG#", end},
                               {"#DAYS_PER_WEEK#", days},
                               {"LEVEL_AFTER_TEST", level},
                               {"NUMBER_OF_LEVELS", count},
                               {"FIRST_TARGET_AFTER_TEST", target},
                               {"END_DATE_LONG", end},
                               {"DAYS_PER_WEEK", days}});
}

void FlowTags::AddSkills(std::vector<TextRule>& rules) const {
    auto translated = [this](const std::string& key) { return localizationContext->GetString(key); };
    auto skill = [=, this](SkillArea area) {
        return [=, this] { return translated(sltV2->GetLevel(area)); };
    };
    rules.insert(
        rules.end(),
        {{"#VOCABULARY_STARTING_LEVEL#", skill(SkillArea::Vocabulary)},
         {"#GRAMMAR_STARTING_LEVEL#", skill(SkillArea::Grammar)},
         {"#READING_STARTING_LEVEL#", skill(SkillArea::Reading)},
         {"#WRITING_STARTING_LEVEL#", skill(SkillArea::Writing)},
         {"#LISTENING_STARTING_LEVEL#", skill(SkillArea::Listening)},
         {"#SPEAKING_STARTING_LEVEL#", skill(SkillArea::Speaking)},
         {"#OVERALL_STARTING_LEVEL#", [=, this] { return translated(sltV2->GetOverallLevel()); }},
         {"#SHORT_SECTION_FAMILIAR_TITLE_RULE#", [=, this] { return translated(sltV2->GetShortTitle()); }}});
}

} // namespace Tavro
