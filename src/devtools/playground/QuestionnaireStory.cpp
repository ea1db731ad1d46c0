/*
 * Puts widgets that tell the onboarding story on four pages with sample data: promises, a slide
 * show that goes round, a group of preparing steps, and two tables with a testimonial. Most of the
 * data is JSON, parsed on the spot into the options that a widget's SetData takes. The slide show
 * and the testimonial, whose data name pictures, are added through AddWithDrawings.
 */
#include "devtools/playground/DrawnPictures.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "model/record/Record.h"
#include "onboarding/widgets/CardTestimonial.h"
#include "onboarding/widgets/PreparingProgramGroup.h"
#include "onboarding/widgets/ProgramPromise.h"
#include "onboarding/widgets/QuestionnaireTable.h"
#include "onboarding/widgets/SlideShow.h"

namespace Tavro::UI::Playground {

using namespace Model;

namespace {

// Adds a widget while a Drawings object exists for its container. That object ends when the
// function returns, so it covers the adding but not the SetData which the caller makes on the
// result.
template<class W>
W& AddWithDrawings(Build place) {
    Drawings drawings(place.Target().stage.container);
    return place.Add<W>();
}

// Given to the tables as their replaceTags: it replaces nothing and hands the text back as it
// stands.
std::string AsWritten(const Text& text) {
    return text.OrEmpty();
}

} // namespace

void ProgrammePromise(Build page) {
    Build column = page.At(20, 100, Space::cardWidth, 0).Column({.gap = 20});
    // The length is a text of its own and isn't worked out from the months, so it has to be kept
    // in step by hand: February to August is 6 months, and to May 3.
    column.Add<ProgramPromise>().SetData({"Febrero", "Agosto", "6 meses", UserLevel::Beginner});
    column.Add<ProgramPromise>().SetData({"Febrero", "Mayo", "3 meses", UserLevel::Advanced});
}

void Slides(Build page) {
    auto& slides = AddWithDrawings<SlideShow>(page.At(32, 100, Space::textWidth, 0));
    // Starting again from the finished handler makes the slides go round without end. `slides`
    // refers to the widget itself and not to a local, so the handler may run after this function
    // has returned, as long as the widget lives.
    slides.SetData({.options = FromJson<QuestionnaireContentsSlideshowOptions>(R"({"items": [
        {"image": "lesson-coffee", "text": "Escuchas a gente que habla como en la calle."},
        {"image": "lesson-market", "text": "Contestas en voz alta, y te entienden."},
        {"image": "lesson-book", "text": "Lo repasas justo antes de olvidarlo."}]})"),
                    .onSlideShowFinished = [&slides] { slides.StartCarousel(); }});
    // The first round is started by hand, once there are items to show.
    slides.StartCarousel();
}

void PreparingProgramme(Build page) {
    // Each step is parsed from its own piece of JSON, so they can differ in shape: the first two
    // have two titles each and no colour, the last has one title and a barColor.
    auto item = [](const char* json) { return FromJson<QuestionnairePreparingProgramItem>(json); };
    page.At(20, 152, Space::cardWidth, 0)
        .Add<PreparingProgramGroup>()
        .SetData({.items = {item(R"({"label": "Tu nivel y tu meta", "duration": 2500,
                                     "titles": ["Leyendo tus respuestas", "Buscando tu punto de partida"]})"),
                            item(R"({"label": "Tus lecciones", "duration": 3000,
                                     "titles": ["Eligiendo tus lecciones", "Ordenando los temas"]})"),
                            item(R"({"label": "Tu calendario", "duration": 2000, "barColor": "#0CB531",
                                     "titles": ["Reservando tus días"]})")}});
}

void Comparisons(Build page) {
    Build column = page.At(20, 80, Space::cardWidth, 0).Column({.gap = 24});
    // Each call adds one more table to the same column, so the order of the calls is the order on
    // the page.
    auto table = [column](const char* json) {
        column.Add<QuestionnaireTable>().SetData(
            {.tableOptions = FromJson<QuestionnaireTableContentOptions>(json), .replaceTags = AsWritten});
    };
    // Cells belong to columns by their position, so each row has two of them, one for each column.
    table(R"({"columns": [{"type": "string", "icon": "ExamIcon", "content": "Hoy"},
                          {"type": "string", "icon": "TrophyIcon", "content": "En 6 meses"}],
              "rows": [{"cells": [{"type": "text", "content": "Frases sueltas"},
                                  {"type": "title", "content": "Llamadas completas"}]},
                       {"cells": [{"type": "text", "content": "Mensajes cortos"},
                                  {"type": "title", "content": "Correos de trabajo"}]},
                       {"cells": [{"type": "text", "content": "Traducir todo"},
                                  {"type": "title", "content": "Pensar en inglés"}]}]})");
    // Four columns, so four cells in each row. The first has no content in its heading and the
    // logo column has just a type, which shows headings without text beside ones that have it.
    table(R"({"columns": [{"type": "string"}, {"type": "logo"}, {"type": "string", "content": "Solo"},
                          {"type": "string", "content": "Curso"}],
              "rows": [{"cells": [{"type": "text", "content": "Hablas cada día, también sin compañía"},
                                  {"type": "positive-icon"}, {"type": "negative-icon"}, {"type": "negative-icon"}]},
                       {"cells": [{"type": "text", "content": "A tu hora"},
                                  {"type": "positive-icon"}, {"type": "positive-icon"}, {"type": "negative-icon"}]}]})");
    AddWithDrawings<CardTestimonial>(column).SetData(
        {FromJson<QuestionnaireContentsTestimonialOptions>(R"({"name": "Valeria Ortiz", "country": "Colombia",
            "image": "person-valeria",
            "text": "“Ayer atendí mi primera llamada en inglés. Y sin apuntes.”"})")});
}

} // namespace Tavro::UI::Playground
