/*
 * Turns a text of the questionnaire into what a label can show. ReplaceTags collects rules, each a
 * piece of text with a function for its replacement, and hands them to ApplyRules in an order that
 * matters: placeholders, web tags, first name. The values come from the answers, the clock and the
 * sign-up or login state at the time of the call, so the same text can read differently later.
 */
#include "onboarding/questionnaire/QuestionnaireTexts.h"

#include "core/localisation/LongDate.h"
#include "core/text/TextRule.h"
#include "core/text/TextUtilities.h"
#include "engine/text/Markup.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "onboarding/questionnaire/QuestionnaireDates.h"
#include "session/state/LoginState.h"
#include "ui/widgets/DayPicker.h"

#include <vector>

namespace Tavro {

// The tags are keyed by their exact spelling, quotes included, so the same weight stands here
// twice. Both closing tags become the same closing style, so each opening tag has to become a
// style as well.
static const std::vector<TextRule> webTags = {
    {"<br/>", [] { return "<br>"; }},
    {"<span style='color: #007AFF;'>", [] { return "<style=Text_Paragraph_Blue__Regular>"; }},
    {"<span style=\"font-weight: 600;\">", [] { return "<style=SemiBold>"; }},
    {"<span style='font-weight: 600;'>", [] { return "<style=SemiBold>"; }},
    {"<span style=\"font-style: italic;\">", [] { return "<style=Italic>"; }},
    {"</span>", [] { return "</style>"; }},
    {"<strong>", [] { return "<style=SemiBold>"; }},
    {"</strong>", [] { return "</style>"; }},
};

// ---- Dates

std::string QuestionnaireTexts::CurrentMonth() const {
    return MonthName(*localizationContext, clock->Local().month);
}

std::string QuestionnaireTexts::LastMonth(int months) const {
    return MonthName(*localizationContext, LastDay(months).month);
}

Engine::DateTime QuestionnaireTexts::LastDay(int months) const {
    // In local time, like the start date, so that both ends of the programme are dates of the same
    // calendar.
    return clock->Local(EndOfProgram(*clock, months));
}

// ---- Placeholders

/// Nothing for 0.
static std::string Number(int number) {
    return number == 0 ? "" : std::to_string(number);
}

std::string QuestionnaireTexts::ReplaceTags(const Model::Text& text,
                                            const QuestionnaireController& answers) const {
    // The inner function keeps its number by value, since it runs after monthsLater has returned.
    auto monthsLater = [this](int later) { return [=, this] { return LastMonth(later); }; };
    auto date = [this](const Engine::DateTime& day) { return DayShortMonthYear(*localizationContext, day); };
    std::vector<TextRule> rules = {
        {"#INITIAL_LEVEL#", [&] { return answers.GetInitialLevel(); }},
        {"#TARGET_LEVEL#", [&] { return answers.GetTargetLevel(); }},
        {"#3_MONTHS_LATER#", monthsLater(3)},
        {"#6_MONTHS_LATER#", monthsLater(6)},
        {"#9_MONTHS_LATER#", monthsLater(9)},
    };
    // Without a plan these placeholders have no rule and stay in the text as they are.
    if (auto& plan = answers.QuestionnaireState()->studySchedule) {
        int total = plan->practiseDaysPerWeek * plan->minutesPerSession;
        auto number = [](int value) { return [value] { return Number(value); }; };
        // Number leaves a 0 out, so a plan without break weeks shows nothing there. The months are
        // printed as they are: 3 months give 3 for #MONTHS# and 4 for #LX_MONTHS_PLUS_ONE#.
        rules.insert(rules.end(),
                     {{"#MINUTES_PER_SESSION#", number(plan->minutesPerSession)},
                      {"#PRACTICE_DAYS_PER_WEEK#", number(plan->practiseDaysPerWeek)},
                      {"#BREAK_WEEKS#", number(plan->breakWeeks)},
                      {"#DAYS#", number(plan->practiseDaysPerWeek)},
                      {"#TOTAL_WEEKLY_TIME#", [=, this] { return WeeklyTime(total); }},
                      {"#TOTAL_WEEKLY_TIME_SHORT#", [=, this] { return WeeklyTimeShort(total); }},
                      {"#START_DATE_LONG#", [&] { return date(clock->Local()); }},
                      {"#END_DATE_LONG#", [&] { return date(LastDay(plan->months)); }},
                      {"#SELECTED_DAYS#", [&] { return DaysOf(answers); }},
                      {"#START_MONTH#", [this] { return CurrentMonth(); }},
                      {"#END_MONTH#", monthsLater(plan->months)},
                      {"#MONTHS#", [&] { return std::to_string(plan->months); }},
                      {"#LX_MONTHS_PLUS_ONE#", [&] { return std::to_string(plan->months + 1); }}});
    }
    // After the placeholders, so that a tag within a filled-in value becomes markup too.
    rules.insert(rules.end(), webTags.begin(), webTags.end());
    rules.push_back({"#FIRSTNAME#", [this] { return FirstName(); }}); // last: nothing is replaced within it
    return ApplyRules(text.OrEmpty(), rules);
}

std::string QuestionnaireTexts::WeeklyTime(int minutes) const {
    int hours = minutes / 60, rest = minutes % 60;
    std::string time = hours == 1 ? localizationContext->GetString("1 hour")
                                  : std::to_string(hours) + " " + localizationContext->GetString("hours");
    // The minutes are added only when there is a rest. Five days of 30 minutes make 150, so "2
    // hours and 30 minutes"; 60 is just "1 hour".
    return rest > 0 ? time + " " + localizationContext->GetString("and {0} minutes", rest) : time;
}

std::string QuestionnaireTexts::WeeklyTimeShort(int minutes) const {
    std::string time = std::to_string(minutes / 60) + localizationContext->GetString("hoursShort");
    int rest = minutes % 60;
    // Here 150 gives 2 with the short word for hours right behind it, then "and 30min".
    return rest > 0 ? time + " " + localizationContext->GetString("and {0}min", rest) : time;
}

std::string QuestionnaireTexts::DaysOf(const QuestionnaireController& answers) const {
    std::string days;
    for (int day : answers.QuestionnaireState()->days)
        days += (days.empty() ? "" : ", ") + localizationContext->GetString(UI::DayPicker::DayToString(day));
    return days;
}

/// The learner typed it: it is no markup.
std::string QuestionnaireTexts::FirstName() const {
    // Once logged in, the account's name counts; before that the one typed for the sign-up, or
    // nothing if there is none yet.
    return Engine::EscapeMarkup(loginState->IsLoggedIn() ? loginState->GetUserName()
                                                         : signupState->SignupName().Get().OrEmpty());
}

} // namespace Tavro
