/*
 * Shows questionnaire pages made from JSON: one with many kinds of content, one with a study plan
 * already chosen, and one with its sheet open. Sample makes sure that the onboarding services are
 * bound and turns the JSON into the screen's data, which each page hands to a ScreenQuestionV2.
 * Answers that should be there from the start are written into the data before SetData; the sheet
 * can be opened just after it.
 */
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/testing/SamplePage.h"
#include "onboarding/widgets/PopoverQuestionnaire.h"

namespace Tavro::UI::Playground {

/// As the backend describes one. A copy of this is a good start for a new page.
static constexpr auto wholePage = R"({
    "id": 1,
    "contents": [
        {"type": "title", "text": "Así vas a aprender"},
        {"type": "description", "text": "Un poco cada día, <strong>siempre en voz alta</strong>."},
        {"type": "list", "listType": "number", "listHeading": "En cada lección", "listItems": [
            {"number": 1, "title": "Escuchas", "text": "Gente de verdad, a su velocidad."},
            {"number": 2, "title": "Contestas", "text": "Y oyes cómo suena."}
        ]},
        {"type": "list", "listType": "normal", "listItems": [
            {"text": "Sin anuncios."},
            {"text": "También sin conexión."}
        ]},
        {"type": "list", "listType": "none", "listItems": [
            {"title": "Sin prisa", "text": "Cada lección dura diez minutos."}
        ]},
        {"type": "paragraphs", "paragraphs": [
            {"label": "¿Y si un día no puedo?", "text": "Tu plan te espera."}
        ]},
        {"type": "footnote", "text": "Puedes cambiar tu meta cuando quieras."},
        {"type": "appRating", "appRatingTexts": {"def": "<strong>4.8</strong> de 5 en la tienda"}}
    ],
    "options": [
        {"id": 1, "description": "Continuar", "buttonStyle": "primary"},
        {"id": 2, "description": "Ya tengo una cuenta", "buttonStyle": "link"}
    ]
})";

// QuestionnairePlans takes the schedule from contents[0], so the studySchedule entry must stay
// first. The first schedule has three days per week and the day selection asks for three too;
// change one and the other should follow.
static constexpr auto plans = R"({
    "id": 1,
    "contents": [
        {"type": "studySchedule", "studySchedules": [
            {"id": 1, "months": 6, "monthsText": "meses", "monthsTextBottom": "Con calma",
             "practiseDaysPerWeek": 3, "practiseDaysPerWeekText": "días por semana",
             "minutesPerSession": 40, "minutesPerSessionText": "minutos por día"},
            {"id": 2, "months": 4, "monthsText": "meses", "monthsTextBottom": "Más rápido",
             "practiseDaysPerWeek": 5, "practiseDaysPerWeekText": "días por semana",
             "minutesPerSession": 30, "minutesPerSessionText": "minutos por día"}
        ]},
        {"type": "daySelection", "daySelectionOptions":
            {"days": 3, "textInProgress": "Elige tres días", "textDone": "¡Listo! Tres días a la semana"}},
        {"type": "scheduleSummary"}
    ]
})";

// QuestionnaireSheet opens a popover that it looks for in the built screen, so the guarantee has
// to keep its modal, which holds the title and contents to show.
static constexpr auto guarantee = R"({
    "id": 1,
    "contents": [
        {"type": "guarantee", "guaranteeOptions": {
            "label": "Tu avance, garantizado",
            "text": "Si no avanzas de nivel, te devolvemos tu dinero. #HANDLE#",
            "modal": {"handle": "Cómo funciona", "title": "Nuestra garantía", "contents": [
                {"type": "paragraphs", "paragraphs": [
                    {"text": "Practica los días de tu plan y haz la prueba de nivel al final."},
                    {"label": "¿No subiste de nivel?", "text": "Escríbenos y te devolvemos lo que pagaste."}
                ]}
            ]}
        }}
    ]
})";

static ScreenQuestionV2::Data Sample(Build page, const char* json) {
    Container& container = page.Target().stage.container;
    // Pages on one stage share the container, so the bindings are made just once. SignupHandler
    // stands for the whole set: if it is found, the rest is taken to be bound as well.
    if (!container.Find<SignupHandler>()) BindOnboardingForSamples(container);
    return SamplePage(container, json);
}

void QuestionnairePage(Build page) {
    auto data = Sample(page, wholePage); // binds what the page needs, so it comes first
    page.Add<ScreenQuestionV2>().SetData(data);
}

void QuestionnairePlans(Build page) {
    auto data = Sample(page, plans);
    // Chooses the first schedule, the one of 6 months, as if the learner had picked it on an
    // earlier page. It is the question's own entry and not a second one written out here.
    data.questionnaireState->studySchedule = data.question->contents[0]->studySchedules[0];
    // Three entries, as many as the chosen schedule and the day selection ask for.
    data.questionnaireState->days = {0, 2, 4};
    page.Add<ScreenQuestionV2>().SetData(data);
}

void QuestionnaireSheet(Build page) {
    auto data = Sample(page, guarantee);
    auto& screen = page.Add<ScreenQuestionV2>();
    screen.SetData(data);
    // The popover comes with the guarantee in the data, so it is looked up after SetData. Index 0
    // relies on there being at least one.
    screen.node.GetInChildren<PopoverQuestionnaire>()[0]->Show();
}

} // namespace Tavro::UI::Playground
