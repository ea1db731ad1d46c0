/*
 * Looks things up in pages as they were sent, for the buttons, the controller and the events
 * alike. Null entries in a list are passed over, and what isn't found comes back as null or false.
 * Requirements aren't checked here, so a content that is found may be one that this learner
 * doesn't see.
 */
#include "onboarding/questionnaire/QuestionContents.h"

#include "model/service/QuestionnaireContents.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

Ref<QuestionnaireQuestion> FindPage(const Questionnaire& questionnaire, int id) {
    auto found = std::ranges::find_if(questionnaire.questions,
                                      [id](auto& page) { return page && id > 0 && page->id == id; });
    return found == questionnaire.questions.end() ? nullptr : *found;
}

Ref<QuestionnaireContents> FindContent(const QuestionnaireQuestion& question,
                                       QuestionnaireContentsType type) {
    auto found = std::ranges::find_if(question.contents,
                                      [type](auto& content) { return content && content->type == type; });
    return found == question.contents.end() ? nullptr : *found;
}

bool HasPlans(const QuestionnaireContents& content) {
    return std::ranges::any_of(content.studySchedules, [](auto& plan) { return bool(plan); });
}

Ref<QuestionnaireOption> FirstOption(const QuestionnaireQuestion& question) {
    auto found = std::ranges::find_if(question.options, [](auto& option) { return bool(option); });
    return found == question.options.end() ? nullptr : *found;
}

// A "link" with follow-up 12 leads past; the same link with follow-up 0 doesn't, nor does a
// "primary" option with follow-up 12.
bool LeadsPast(const QuestionnaireOption& option) {
    return option.type == QuestionnaireOptionType::ToHomePage ||
           (option.buttonStyle == "link" && option.followUpQuestion > 0);
}

bool HasInterceptor(const List<Text>& interceptors, const char* name) {
    return std::ranges::count(interceptors, Text(name)) > 0;
}

} // namespace Tavro
