#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/testing/SamplePage.h"

namespace Tavro::UI::Playground {

/// As the backend describes one. A copy of this is a good start for a new page.
static constexpr auto json = R"({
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

void QuestionnairePage(Build page) {
    Container& container = page.Target().stage.container;
    if (!container.Find<SignupHandler>()) BindOnboardingForSamples(container);
    page.Add<ScreenQuestionV2>().SetData(SamplePage(container, json));
}

} // namespace Tavro::UI::Playground
