#pragma once

#include "model/service/Questionnaire.h"

namespace Tavro {

/// Null without such a page. Ids begin with 1: a page without any can't be found.
Model::Ref<Model::QuestionnaireQuestion> FindPage(const Model::Questionnaire& questionnaire, int id);

/// The first of this kind on a page.
Model::Ref<Model::QuestionnaireContents> FindContent(const Model::QuestionnaireQuestion& question,
                                                     Model::QuestionnaireContentsType type);

/// Whether this content offers a plan at all.
bool HasPlans(const Model::QuestionnaireContents& content);

/// Which a page chooses that moves on by itself. Null without options.
Model::Ref<Model::QuestionnaireOption> FirstOption(const Model::QuestionnaireQuestion& question);

/// Whether this answer needs nothing of what its page asks for: a link that has a page of its own to lead to,
/// or the way home.
bool LeadsPast(const Model::QuestionnaireOption& option);

/// Pages name what is to happen when they are entered or left, such as "signup".
bool HasInterceptor(const Model::List<Model::Text>& interceptors, const char* name);

} // namespace Tavro
