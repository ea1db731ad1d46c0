#pragma once

#include "model/service/QuestionnaireQuestion.h"

namespace Tavro {

/// The first of this kind on a page.
Model::Ref<Model::QuestionnaireContents> FindContent(const Model::QuestionnaireQuestion& question,
                                                     Model::QuestionnaireContentsType type);

/// Pages name what is to happen when they are entered or left, such as "signup".
bool HasInterceptor(const Model::List<Model::Text>& interceptors, const char* name);

} // namespace Tavro
