#include "onboarding/questionnaire/QuestionContents.h"

#include "model/service/QuestionnaireContents.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

Ref<QuestionnaireContents> FindContent(const QuestionnaireQuestion& question,
                                       QuestionnaireContentsType type) {
    auto found = std::ranges::find_if(question.contents,
                                      [type](auto& content) { return content && content->type == type; });
    return found == question.contents.end() ? nullptr : *found;
}

bool HasInterceptor(const List<Text>& interceptors, const char* name) {
    return std::ranges::count(interceptors, Text(name)) > 0;
}

} // namespace Tavro
