/*
 * Moves through the pages: an answer is recorded in state, the next page is worked out from it,
 * and LeaveFor puts the page that is left on backStack. currentQuestion and backStack stand beside
 * state and have to change together with it. Load comes first, then SetInitialQuestion or
 * SetHistory. QuestionShowed has to be called for the page on show, since level rules and
 * requirements count visited pages. Going back undoes a step through RemoveLastStep.
 */
#include "onboarding/questionnaire/QuestionnaireController.h"

#include "core/localisation/LocalizationContext.h"
#include "core/util/Enumeration.h"
#include "engine/text/Unicode.h"
#include "onboarding/questionnaire/QuestionContents.h"
#include "onboarding/questionnaire/QuestionnaireDates.h"
#include "session/state/ConfigState.h"
#include "session/state/LoginState.h"
#include "ui/pages/FollowPages.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro {

using namespace Model;
using Question = QuestionnaireController::Question;

// ---- What pages hold

template<class Records>
static auto WithId(const Records& records, int id) {
    auto found = std::ranges::find_if(records, [id](auto& record) { return record && record->id == id; });
    return found == records.end() ? typename Records::value_type() : *found;
}

static bool IsOf(const Question& question, QuestionnaireQuestionType type) {
    return question && question->type == type;
}

/// Behind it, there is an account.
static bool SignsUp(const QuestionnaireQuestion& question) {
    return HasInterceptor(question.onLeaveInterceptors, "signup");
}

template<class List, class Value>
static void AddOnce(List& list, const Value& value) {
    if (std::ranges::count(list, value) == 0) list.push_back(value);
}

// ---- Begin

void QuestionnaireController::Load(Ref<Questionnaire> next) {
    questionnaire = std::move(next);
    state = Make(Model::QuestionnaireState());
    Clear();
}

// Makes these lists empty rather than null, as later code writes through them unchecked. The
// chosen plan, the current page and the back stack stay as they are.
void QuestionnaireController::Clear() {
    state->id = questionnaire->id;
    state->days = state->hours = state->visitedQuestionIds = state->skillsToImprove = std::vector<int>();
    state->selectedOptions = std::vector<Ref<QuestionnaireSelectedOption>>();
    state->programChangeWish = state->moreInfoOf = std::vector<Decimal>();
}

void QuestionnaireController::SetInitialQuestion() {
    backStack.clear();
    currentQuestion = questionnaire->initialQuestion;
}

// Most of history is taken over as it is; pages and answers are filtered one by one. It has to be
// another object than state, which is emptied before history is read.
void QuestionnaireController::SetHistory(const Model::QuestionnaireState& history) {
    auto& known = *state;
    Clear();
    auto empty = known;
    known = history;
    known.id = questionnaire->id;
    for (auto list : {&Model::QuestionnaireState::days, &Model::QuestionnaireState::hours,
                      &Model::QuestionnaireState::skillsToImprove})
        if (!(known.*list)) known.*list = empty.*list;
    for (auto list : {&Model::QuestionnaireState::programChangeWish, &Model::QuestionnaireState::moreInfoOf})
        if (!(known.*list)) known.*list = empty.*list;

    known.visitedQuestionIds = empty.visitedQuestionIds;
    known.selectedOptions = empty.selectedOptions;
    // Say pages 1, 2, 5 and 6 were visited, 5 signs up and nobody is signed in. Then 1, 2 and 5
    // stay, 5 is shown, and the answers of 1 and 2 return.
    for (int id : history.visitedQuestionIds) {
        auto question = GetQuestion(id);
        if (!question) continue;
        AddOnce(*known.visitedQuestionIds, id);
        // Nobody is signed in: whatever came behind this page needs an account.
        if (SignsUp(*question) && !loginState->IsLoggedIn()) break;
    }
    if (known.visitedQuestionIds.empty()) return SetInitialQuestion();

    backStack.assign(known.visitedQuestionIds.begin(), known.visitedQuestionIds.end());
    currentQuestion = backStack.back();
    backStack.pop_back();
    // The page on show has left the back stack, so its old answer is dropped and has to be given
    // again. Answers without an option must not pass: WasChosen, CountLevelAnswers and LevelText
    // read it unchecked.
    for (auto& answer : history.selectedOptions) {
        if (!answer || !answer->questionnaireOption || std::ranges::count(backStack, answer->questionId) == 0)
            continue;
        auto question = GetQuestion(answer->questionId);
        int option = answer->questionnaireOption->id;
        // The id of a plan isn't looked for among the options: on a page with plans, the answer is
        // taken as it is.
        bool isKnown = FindContent(*question, QuestionnaireContentsType::StudySchedule) ||
                       WithId(question->options, option);
        if (isKnown) Record(answer->questionId, answer->questionnaireOption);
    }
    // Who has signed in since then goes on past the signup pages.
    LeaveFor(SkipSignupFieldsIfNeeded(currentQuestion));
}

// ---- Pages

Question QuestionnaireController::GetQuestion(int id) const {
    return FindPage(*questionnaire, id);
}

Question QuestionnaireController::Require(int id) const {
    auto question = GetQuestion(id);
    if (!question) throw std::invalid_argument("Unknown question " + std::to_string(id));
    return question;
}

QuestionnaireController::Option QuestionnaireController::GetOption(int questionId, int optionId) const {
    auto question = Require(questionId);
    if (!question->options)
        throw std::invalid_argument("Options null for question " + std::to_string(questionId));
    return WithId(question->options, optionId);
}

void QuestionnaireController::QuestionShowed(int id) {
    AddOnce(*state->visitedQuestionIds, id);
}

bool QuestionnaireController::IsFirstInQuestionnaire() const {
    return PreviousQuestion() == 0 || currentQuestion == questionnaire->initialQuestion;
}

float QuestionnaireController::Progress() const {
    auto end = questionnaire->progress ? questionnaire->progress->end : Decimal();
    auto last = end.WholePart();
    return last > 0 ? std::clamp(float(currentQuestion) / float(last), 0.f, 1.f) : 0;
}

// ---- Answers

static std::invalid_argument UnknownOption(int questionId, int optionId) {
    return std::invalid_argument("Unknown optionId " + std::to_string(optionId) + " for question " +
                                 std::to_string(questionId));
}

/// Those that the learner sees on this page; null without any.
Ref<QuestionnaireContents> QuestionnaireController::PlansOn(const QuestionnaireQuestion& question) const {
    auto found = std::ranges::find_if(question.contents, [this](auto& content) {
        return content && content->type == QuestionnaireContentsType::StudySchedule && HasPlans(*content) &&
               CheckRequirements(content->requirements);
    });
    return found == question.contents.end() ? nullptr : *found;
}

void QuestionnaireController::AnswerQuestion(int questionId, int optionId) {
    auto question = Require(questionId);
    auto option = WithId(question->options, optionId);
    // With plans on show, optionId is a place in their list, unless it names an option that leads
    // past them.
    if (auto plans = PlansOn(*question); plans && !(option && LeadsPast(*option))) {
        // Places begin with 1: of three plans, 3 is the one at index 2, while 0 and 4 throw.
        bool isThere = optionId > 0 && size_t(optionId) <= plans->studySchedules.size();
        if (!isThere) throw UnknownOption(questionId, optionId);
        auto& plan = plans->studySchedules[size_t(optionId - 1)]; // the option is its place
        return AnswerQuestion(questionId, plan->id, plan->followUpQuestion);
    }
    if (!GetOption(questionId, optionId)) throw UnknownOption(questionId, optionId);
    if (option->type == QuestionnaireOptionType::ToHomePage) {
        Clear();
        currentQuestion = closed;
        return;
    }
    // PreviousQuestion gives 0 where nothing lies behind. Without the first check, an option
    // without a follow-up would pass for a way back on the first page.
    if (option->followUpQuestion != 0 && option->followUpQuestion == PreviousQuestion()) {
        RemoveLastStep(); // the answer is another way back
        return;
    }
    auto before = *state;
    // Recorded before the next page is looked for, because follow-up and level rules count this
    // answer too. If they lead to an unknown page, Require throws before LeaveFor runs, so only
    // state has to be put back.
    Record(questionId, option);
    try {
        LeaveFor(SkipSignupFieldsIfNeeded(NextAfter(*question, *option)));
    } catch (...) {
        *state = before;
        throw;
    }
}

void QuestionnaireController::AnswerQuestion(int questionId, int optionId, int followUpId) {
    auto question = Require(questionId);
    // Checked before anything is recorded, so that an unknown follow-up changes nothing.
    Require(followUpId);
    Record(questionId, Make(QuestionnaireOption{.id = optionId}));
    // Here optionId is the id of a plan, no longer its place. Without a match the answer is still
    // recorded, but plan and end date stay as they were.
    auto plans = PlansOn(*question);
    if (auto plan = plans ? WithId(plans->studySchedules, optionId) : nullptr) {
        state->studySchedule = plan;
        state->programEndDate = DateOf(Engine::DateTime::Of(EndOfProgram(*clock, plan->months)));
    }
    LeaveFor({followUpId});
}

/// One answer a page, and the latest is the last.
void QuestionnaireController::Record(int questionId, const Option& option) {
    auto& answers = *state->selectedOptions;
    std::erase_if(answers, [questionId](auto& answer) { return answer->questionId == questionId; });
    answers.push_back(
        Make(QuestionnaireSelectedOption{.questionId = questionId, .questionnaireOption = option}));
}

/// Along this way, whose last page is shown. Those before it answer themselves.
void QuestionnaireController::LeaveFor(const std::vector<int>& way) {
    // The way needs at least one page. From page 3 along 8, 9, 10 the back stack gets 3, 8 and 9;
    // 8 and 9 count as visited with their first option, while 10 becomes current but isn't visited
    // yet.
    if (currentQuestion > 0 && currentQuestion != way.back()) AddOnce(backStack, currentQuestion);
    for (int id : way) {
        if (id == way.back()) break;
        QuestionShowed(id);
        AddOnce(backStack, id);
        Record(id, FirstOption(*GetQuestion(id)));
    }
    currentQuestion = way.back();
}

// ---- Where an answer leads

int QuestionnaireController::NextAfter(const QuestionnaireQuestion& question,
                                       const QuestionnaireOption& option) const {
    // Each step may overrule the one before: the option's own follow-up, then those of the page,
    // then the level rules. What remains has to be a known page.
    int next = AfterFollowUps(question, option.followUpQuestion);
    if (question.type == QuestionnaireQuestionType::LevelQuestion)
        next = AfterLevelQuestion(question, option, next);
    return Require(next)->id;
}

/// The last follow-up that applies counts.
int QuestionnaireController::AfterFollowUps(const QuestionnaireQuestion& question, int next) const {
    for (auto& followUp : question.followUps) {
        if (!followUp || followUp->followUpQuestion <= 0) continue;
        if (std::ranges::any_of(followUp->rules, [this](auto& rule) { return rule && Applies(*rule); }))
            next = followUp->followUpQuestion;
    }
    return next;
}

bool QuestionnaireController::Applies(const QuestionnaireFollowUpRule& rule) const {
    if (std::ranges::count(rule.lastLevelQuestion, LastLevelQuestionVisited()) > 0) return true;
    return rule.questionId > 0 && rule.optionId > 0 && WasChosen(rule.questionId, rule.optionId);
}

int QuestionnaireController::LastLevelQuestionVisited() const {
    int last = 0;
    for (int id : state->visitedQuestionIds)
        if (IsOf(GetQuestion(id), QuestionnaireQuestionType::LevelQuestion)) last = id;
    return last;
}

int QuestionnaireController::AfterLevelQuestion(const QuestionnaireQuestion& question,
                                                const QuestionnaireOption& option, int next) const {
    int last = 0;
    for (auto& other : questionnaire->questions)
        if (IsOf(other, QuestionnaireQuestionType::LevelQuestion)) last = other->id;
    if (question.id == last) next = questionnaire->lastLevelQuestionFollowUpQuestion;
    if (option.type != QuestionnaireOptionType::No) return next;

    // The answer just given is among these, provided that QuestionShowed was called for its page.
    int no = CountLevelAnswers(QuestionnaireOptionType::No);
    int maybe = CountLevelAnswers(QuestionnaireOptionType::Maybe);
    // The first rule that is met wins, unlike with follow-ups. Take a rule for 2 No, then one for
    // 1 No and 2 Maybe: one No and two Maybe meet the second, while one No alone meets neither and
    // keeps next.
    for (auto& rule : questionnaire->levelQuestionRules)
        if (rule && no >= rule->no && maybe >= rule->maybe) return rule->followUpQuestion;
    return next;
}

int QuestionnaireController::CountLevelAnswers(QuestionnaireOptionType type) const {
    return int(std::ranges::count_if(state->selectedOptions, [&](auto& answer) {
        return answer->questionnaireOption->type == type && WasVisited(answer->questionId) &&
               IsOf(GetQuestion(answer->questionId), QuestionnaireQuestionType::LevelQuestion);
    }));
}

// Each page asked about is read unchecked, so the first has to be known, and a follow-up is looked
// up before it is handed on. 0 means that the page doesn't lead on.
std::vector<int> QuestionnaireController::SkipSignupFieldsIfNeeded(int id) const {
    return UI::FollowPages(id, [this](int page) {
        auto question = GetQuestion(page);
        auto option = FirstOption(*question);
        bool leadsOn = IsPassedOver(*question) && option && GetQuestion(option->followUpQuestion);
        return leadsOn ? option->followUpQuestion : 0;
    });
}

// Someone signed in without a name still sees a page that asks for it; one that asks just for
// email or password is passed over.
bool QuestionnaireController::IsPassedOver(const QuestionnaireQuestion& question) const {
    if (question.type != QuestionnaireQuestionType::SignupView || !loginState->IsLoggedIn()) return false;
    return !loginState->GetUserName().empty() ||
           !FindContent(question, QuestionnaireContentsType::SignupName);
}

// ---- Back

int QuestionnaireController::PreviousQuestion() const {
    // After a step back, the current page is still on the stack and has to be left out. With 1, 2,
    // 3 on it and 3 shown, this gives 2.
    auto found =
        std::find_if(backStack.rbegin(), backStack.rend(), [this](int id) { return id != currentQuestion; });
    return found == backStack.rend() ? 0 : *found;
}

void QuestionnaireController::Back() {
    if (PreviousQuestion() == 0) {
        log.Warning("Empty backstack");
        return;
    }
    // LeaveFor also stacks the pages that a signed-in learner passes over. One step could end on
    // such a page, so this goes on to one that is to be seen, or to the first.
    do
        RemoveLastStep();
    while (PreviousQuestion() != 0 && IsPassedOver(*GetCurrentQuestion()));
    // The page come back to is open again, without its answer.
    std::erase_if(*state->selectedOptions,
                  [this](auto& answer) { return answer->questionId == currentQuestion; });
}

/// As if the present page had never been shown.
void QuestionnaireController::RemoveLastStep() {
    // Callers make sure that there is a previous page. currentQuestion changes last, as the lines
    // before erase by it.
    int previous = PreviousQuestion();
    std::erase(*state->visitedQuestionIds, currentQuestion);
    std::erase(backStack, currentQuestion);
    std::erase_if(*state->selectedOptions,
                  [this](auto& answer) { return answer->questionId == currentQuestion; });
    currentQuestion = previous;
}

// ---- Requirements

bool QuestionnaireController::WasVisited(int id) const {
    return std::ranges::count(state->visitedQuestionIds, id) > 0;
}

bool QuestionnaireController::WasChosen(int questionId, int optionId) const {
    return std::ranges::any_of(state->selectedOptions, [=](auto& answer) {
        return answer->questionId == questionId && answer->questionnaireOption->id == optionId;
    });
}

// No requirement at all is met by everyone, and a null rule within one holds too. With an empty
// list of rules, And is met and any other type isn't.
bool QuestionnaireController::CheckRequirements(const Ref<QuestionnaireRequirement>& requirement) const {
    if (!requirement) return true;
    auto holds = [this](auto& rule) { return !rule || Holds(*rule); };
    if (requirement->type == QuestionnaireRequirementType::And)
        return std::ranges::all_of(requirement->rules, holds);
    return std::ranges::any_of(requirement->rules, holds);
}

static std::string PlatformName(Engine::PlatformKind kind) {
    switch (kind) {
    case Engine::PlatformKind::Android: return "android";
    case Engine::PlatformKind::IPhone: return "ios";
    default: return "desktop";
    }
}

/// The first kind of condition that a rule has counts.
bool QuestionnaireController::Holds(const QuestionnaireRequirementRule& rule) const {
    auto isThis = [here = PlatformName(platform->Kind())](const Text& name) {
        return Engine::Unicode::EqualIgnoringCase(name.OrEmpty(), here);
    };
    // A rule for question 4 and option 2 ignores a country that it also names. The answer counts
    // only while its page is among the visited ones.
    if (rule.questionId > 0 && rule.optionId > 0)
        return WasChosen(rule.questionId, rule.optionId) && WasVisited(rule.questionId);
    if (rule.questionId > 0 && rule.optionId == 0) return WasVisited(rule.questionId);
    if (rule.days) return state->days.empty() == (rule.days == QuestionnaireRequirementRuleDays::Off);
    if (!rule.countryIs.OrEmpty().empty()) return rule.countryIs == configState->Country();
    if (!rule.countryIsNot.OrEmpty().empty()) return rule.countryIsNot != configState->Country();
    if (!rule.platformIs.OrEmpty().empty()) return isThis(rule.platformIs);
    if (!rule.platform.OrEmpty().empty()) return isThis(rule.platform);
    if (!rule.platformIsNot.OrEmpty().empty()) return !isThis(rule.platformIsNot);
    return true;
}

// ---- Levels

std::string QuestionnaireController::LevelText(Text QuestionnaireOptionMeta::*text) const {
    // The first answer in the list that has this text wins. The fallback is localised because
    // LevelOf compares with localised names.
    for (auto& answer : state->selectedOptions) {
        auto& meta = answer->questionnaireOption->meta;
        if (meta && (*meta).*text) return *((*meta).*text);
    }
    return localizationContext->GetString("Beginner");
}

UserLevel QuestionnaireController::LevelOf(const std::string& text) const {
    // Only an exact match with the localised name finds a level, so the texts in the options have
    // to be in the same language.
    for (auto& level : TableOf(UserLevel()))
        if (localizationContext->GetString(level.name) == text) return UserLevel(level.number);
    return UserLevel::Beginner;
}

} // namespace Tavro
