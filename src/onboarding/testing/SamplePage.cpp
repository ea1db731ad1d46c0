/*
 * Makes the data for a single questionnaire page from JSON, so that the page can be shown without
 * the signup flow. A real questionnaire engine and real texts stand behind it, while the callbacks
 * that would lead on do nothing.
 */
#include "onboarding/testing/SamplePage.h"

#include "core/services/BrazeHandler.h"
#include "core/services/MobileAttribution.h"
#include "model/record/Record.h"
#include "onboarding/BindOnboarding.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "onboarding/questionnaire/QuestionnaireTexts.h"

namespace Tavro::UI {

using namespace Model;

void BindOnboardingForSamples(Container& container) {
    container.Bind<BrazeHandler>().One();
    container.Bind<MobileAttribution>().One<MobileAttributionEditor>();
    BindOnboarding(container);
}

ScreenQuestionV2::Data SamplePage(Container& container, std::string_view json) {
    auto question = FromJson<QuestionnaireQuestion>(json);
    auto engine = container.New<QuestionnaireController>();
    auto texts = container.New<QuestionnaireTexts>();
    // The one question is both the whole questionnaire and its start, so its own id serves as the
    // initial one.
    engine->Load(Make(Questionnaire{.initialQuestion = question->id, .questions = {question}}));
    engine->SetInitialQuestion();
    // Header and overlay are left out and stay empty handles. The callbacks capture engine and
    // texts by copy, as both are locals here.
    return {.question = question,
            .questionnaireState = engine->QuestionnaireState(),
            .replaceTags = [=](const Text& text) { return texts->ReplaceTags(text, *engine); },
            .checkRequirements = [=](auto& requirement) { return engine->CheckRequirements(requirement); },
            .getCurrentMonth = [=] { return texts->CurrentMonth(); },
            .getMonthLater = [=](int months) { return texts->LastMonth(months); },
            .onOptionSelected = [](int) {},
            .onOptionStudyScheduleSelected = [](int, int) {},
            .onSaveDaySelection = [=](const std::vector<int>& days) { engine->SetDaySelection(days); },
            .setUser = [](const auto&) {},
            .createAccountExists = [](Node&) {},
            .endQuestionnaire = [] {}};
}

} // namespace Tavro::UI
