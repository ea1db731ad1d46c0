/*
 * Fills the tags in test texts with results, dates and levels. Replace builds the rules anew for
 * each text, so they reflect the test at that moment, and passes them to FlowTags. Most rules come
 * from small factories that return a function, and that function works out the value. Where a
 * result is missing, such as a goal, a target level or an end date, the tag becomes an empty
 * string.
 */
#include "placement/flow/TestTags.h"

#include "core/localisation/LongDate.h"
#include "core/text/TextUtilities.h"
#include "dashboard/shared/LevelNames.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"

namespace Tavro {

using Model::SkillArea;

static constexpr int minutesPerDay = 24 * 60;
static constexpr int reminderIsEarlier = 30;

std::string TestTags::Replace(const std::string& text) const {
    return flowTags.Replace(text, Rules());
}

/// Nothing for 0.
static std::string Strong(int number) {
    return number == 0 ? "" : "[strong]" + std::to_string(number) + "[/strong]";
}

static std::string Strong(const std::string& text) {
    // Empty text stays empty, so no pair of tags is left around nothing.
    return text.empty() ? "" : "[strong]" + text + "[/strong]";
}

/// The time for tomorrow's reminder, if the learner practises at this time again.
static std::string ReminderTime(const Engine::DateTime& now) {
    // Adding a whole day first keeps the remainder from going negative just after midnight. At
    // 00:10 this is (10 + 1440 - 30) % 1440 = 1420, which is 23:40; at 09:15 it is 525, which is
    // 08:45.
    int minutes = (now.hour * 60 + now.minute + minutesPerDay - reminderIsEarlier) % minutesPerDay;
    return TextUtilities::TwoDigits(minutes / 60) + ":" + TextUtilities::TwoDigits(minutes % 60);
}

template<class T>
static Model::Ref<T> FirstOf(const Model::List<Model::Ref<T>>& items) {
    // Null for an empty list, which the rules below take as no result.
    return items.empty() ? nullptr : items[0];
}

std::vector<TextRule> TestTags::Rules() const {
    // The values per skill exist for these users only; for others their tags turn into nothing and
    // sltV2 isn't asked.
    bool hasSkills = authenticateUser->IsSLTv4Plus();
    auto state = test->State();
    auto goal = FirstOf(state->resultGoals);
    auto target = FirstOf(state->resultLevels);

    auto translated = [this](const std::string& key) {
        // An empty key means that there is no value, so it isn't looked up.
        return key.empty() ? key : localizationContext->GetString(key);
    };
    // Takes the two keys now, but asks whether the learner is above intermediate only when the
    // returned function runs.
    auto encouragement = [=, this](const char* normal, const char* advanced) {
        return [=, this] { return translated(test->IsAboveIntermediate() ? advanced : normal); };
    };
    auto level = [=] { return translated(UI::LevelInSentence(state->userLevel)); };
    auto targetName = [=] { return target ? translated(Wire(target->level)) : ""; };
    // Three levels give [strong]3[/strong], while none give an empty text rather than a zero.
    auto levelCount = [=] { return Strong(int(state->resultLevels.size())); };
    auto days = [=] { return Strong(state->weeklyPracticeDays); };
    // Both date tags share this and differ only in the function that writes the date. That
    // function is captured by reference, so it has to outlive the rule, as a plain function does.
    auto endDate = [this, date = state->guaranteeDate](auto& write) {
        return [=, this, &write] {
            // A default date stands for no guarantee date.
            if (date == Model::Date()) return std::string();
            return Strong(write(*localizationContext, {date.year, date.month, date.day}));
        };
    };
    auto skill = [=, this](SkillArea area) {
        return [=, this] { return hasSkills ? translated(sltV2->GetLevel(area)) : ""; };
    };
    // Takes a pointer to a getter of the state, so that one factory serves both the overall level
    // and the short title.
    auto ofSkills = [=, this](std::string (StartingLevelTestStateV2::*key)() const) {
        return [=, this] { return hasSkills ? translated((*sltV2.*key)()) : ""; };
    };

    // Longer tags must precede those they contain. GOAL_LEVEL_AFTER_TEST contains
    // LEVEL_AFTER_TEST: replaced the other way round, it would leave "GOAL_" in the text. Likewise
    // the forms with # come before the bare ones, or their signs would remain.
    return {
        {"ENCOURAGEMENT_WITH_GOAL_LEVEL_AFTER_TEST",
         encouragement(Tr("starting_level_test_engouragement_normal"),
                       Tr("starting_level_test_engouragement_advanced"))},
        {"#ENCOURAGEMENT_WITH_LEVEL_AFTER_TEST#",
         encouragement(Tr("starting_level_test_engouragement_normal_v4"),
                       Tr("starting_level_test_engouragement_advanced_v4"))},
        {"GOAL_AFTER_TEST", [=] { return goal ? goal->name.OrEmpty() : ""; }},
        {"GOAL_LEVEL_AFTER_TEST", [=] { return goal ? translated(goal->level.OrEmpty()) : ""; }},
        {"GOAL_NUMBER", [=] { return goal ? std::to_string(state->resultGoals.size()) : ""; }},
        {"#NUMBER_OF_LEVELS_IN_SLT_V4#", levelCount},
        {"#FIRST_TARGET_AFTER_TEST_IN_SLT_V4#", targetName},
        {"#LEVEL_AFTER_TEST#", level},
        {"#NUMBER_OF_LEVELS#", levelCount},
        {"#FIRST_TARGET_AFTER_TEST#", targetName},
        {"#END_DATE_LONG#", endDate(DayMonthYear)},
        {"#DAYS_PER_WEEK#", days},
        {"LEVEL_AFTER_TEST", level},
        {"NUMBER_OF_LEVELS", levelCount},
        {"FIRST_TARGET_AFTER_TEST", targetName},
        {"END_DATE_LONG", endDate(LongDate)},
        {"DAYS_PER_WEEK", days},
        {"#REMINDER_TIME_IN_23.5_HOURS#", [this] { return ReminderTime(clock->Local()); }},
        {"#PROGRAM_WEEK_COUNT#", [this] { return std::to_string(sltV2->State()->totalPracticeWeekCount); }},
        {"#VOCABULARY_STARTING_LEVEL#", skill(SkillArea::Vocabulary)},
        {"#GRAMMAR_STARTING_LEVEL#", skill(SkillArea::Grammar)},
        {"#READING_STARTING_LEVEL#", skill(SkillArea::Reading)},
        {"#WRITING_STARTING_LEVEL#", skill(SkillArea::Writing)},
        {"#LISTENING_STARTING_LEVEL#", skill(SkillArea::Listening)},
        {"#SPEAKING_STARTING_LEVEL#", skill(SkillArea::Speaking)},
        {"#OVERALL_STARTING_LEVEL#", ofSkills(&StartingLevelTestStateV2::GetOverallLevel)},
        {"#SHORT_SECTION_FAMILIAR_TITLE_RULE#", ofSkills(&StartingLevelTestStateV2::GetShortTitle)},
    };
}

} // namespace Tavro
