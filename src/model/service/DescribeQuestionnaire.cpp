#include "model/service/Questionnaire.h"
#include "model/service/QuestionnaireContentOptions.h"
#include "model/service/QuestionnaireContents.h"
#include "model/service/QuestionnaireLeaves.h"
#include "model/service/QuestionnaireOld.h"
#include "model/service/QuestionnaireQuestion.h"
#include "model/service/QuestionnaireRules.h"

#include "model/record/Describe.h"
namespace Tavro::Model {
#include "model/service/Questionnaire.records"
#include "model/service/QuestionnaireContentOptions.records"
#include "model/service/QuestionnaireContents.records"
#include "model/service/QuestionnaireLeaves.records"
#include "model/service/QuestionnaireOld.records"
#include "model/service/QuestionnaireQuestion.records"
#include "model/service/QuestionnaireRules.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
