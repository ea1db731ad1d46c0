#include "core/text/TextUtilities.h"
#include "devtools/playground/Pages.h"
#include "onboarding/widgets/CardSchedule.h"
#include "onboarding/widgets/PopoverQuestionnaire.h"
#include "onboarding/widgets/QuestionnaireInputContainer.h"
#include "onboarding/widgets/QuestionnaireTextListContainer.h"
#include "onboarding/widgets/QuestionnaireTextWithLinks.h"
#include "onboarding/widgets/StudyScheduleRadioButtonGroup.h"
#include "ui/controls/ButtonText.h"
#include "ui/pages/PageColumn.h"
#include "ui/widgets/DayPicker.h"

namespace Tavro::UI::Playground {
namespace {

using Model::Make;
using Model::QuestionnaireContentsType;

PageColumn ColumnOf(Build page) {
    return PageColumn(page.At(20, 100, Space::cardWidth, 0).Column({.align = Align::UpperCentre}));
}

std::string Tags(const Model::Text& text) {
    std::string markup = text.OrEmpty();
    TextUtilities::ReplaceAll(markup, "strong>", "b>");
    return markup;
}

Model::Ref<Model::QuestionnaireStudySchedule> Plan(int months, const char* pace, int days, int minutes) {
    return Make(Model::QuestionnaireStudySchedule{.months = months,
                                                  .monthsText = "meses",
                                                  .monthsTextBottom = pace,
                                                  .minutesPerSession = minutes,
                                                  .minutesPerSessionText = "minutos por día",
                                                  .practiseDaysPerWeek = days,
                                                  .practiseDaysPerWeekText = "días por semana"});
}

void AddList(const PageColumn& column, const char* type,
             Model::List<Model::Ref<Model::QuestionnaireListItem>> items) {
    column.Gap(Space::blocks);
    column.Add<QuestionnaireTextListContainer>({.listItems = std::move(items),
                                                .listType = type,
                                                .checkRequirements = [](auto&) { return true; },
                                                .replaceTags = Tags});
}

} // namespace

void QuestionnaireFields(Build page) {
    PageColumn column = ColumnOf(page);
    auto add = [&](QuestionnaireContentsType type, const char* typed) {
        auto& field = column.Add<QuestionnaireInputContainer>({.fieldType = type});
        if (typed) field.node.GetInChildren<InputFieldBase>()[0]->SetText(typed);
        column.Gap(24);
        return Handle(field);
    };
    add(QuestionnaireContentsType::SignupName, nullptr);
    add(QuestionnaireContentsType::SignupName, "Lucía");
    add(QuestionnaireContentsType::SignupName, nullptr)->Accepts();
    add(QuestionnaireContentsType::SignupEmail, "lucia@example")->Accepts();
    auto password = add(QuestionnaireContentsType::SignupPassword, "una-clave");
    password->StaySelectedOn(column.Here().Add<QuestionnaireTermsAndPrivacyPolicy>().node);
}

void QuestionnairePlans(Build page) {
    PageColumn column = ColumnOf(page);
    auto chosen = Plan(6, "Con calma", 3, 40);
    column.Add<StudyScheduleRadioButtonGroup>(
        {.studySchedules = {chosen, Plan(4, "Más rápido", 5, 30), Plan(9, "Sin días fijos", 2, 45)},
         .currentlySelectedSchedule = chosen,
         .replaceTagsCallback = Tags});
    column.Gap(Space::blocks);
    column.Add<DayPicker>({.title = "Elige tres días",
                           .days = {0, 2, 4},
                           .targetDayCount = 3,
                           .doneText = "¡Listo! Tres días a la semana"});
    column.Gap(Space::blocks);
    column.Add<CardSchedule>({chosen});
}

void QuestionnaireLists(Build page) {
    PageColumn column = ColumnOf(page);
    AddList(column, "number",
            {Make(Model::QuestionnaireListItem{
                 .number = 1, .title = "Aprendes algo nuevo", .text = "En lecciones de pocos minutos."}),
             Make(Model::QuestionnaireListItem{
                 .number = 2, .title = "Lo dices en voz alta", .text = "Y oyes cómo suena."})});
    AddList(column, "normal",
            {Make(Model::QuestionnaireListItem{.text = "Ejemplos con pesos y con calles de México."}),
             Make(Model::QuestionnaireListItem{.text = "Recordatorios en tu teléfono."})});
    column.Gap(Space::blocks);
    column.Add<QuestionnaireTextWithLinks>(
        {.text = "Si no avanzas de nivel, te devolvemos tu dinero. Cómo funciona",
         .links = {{"Cómo funciona", [] {}}}});
}

void QuestionnaireSheet(Build page) {
    auto& sheet = page.Add<PopoverQuestionnaire>();
    page.At(32, 700, 311, 52, Hold::Bottom)
        .Add<ButtonText>()
        .SetData({.text = "Mostrar", .onPointerClicked = [&sheet] { sheet.Show(); }});
    sheet.node.MoveToFront();
    sheet.SetData(
        {.modal = Make(Model::QuestionnaireContentsGuaranteeOptionsModal{.title = "Nuestra garantía"}),
         .createContents = [](Node& parent, auto&) {
             PageColumn column(parent);
             for (auto* text : {"Practica los días de tu plan y haz la prueba de nivel al final.",
                                "¿No subiste de nivel? Escríbenos y te devolvemos lo que pagaste."}) {
                 column.Gap(Space::blocks);
                 column.Text("Paragraph", text, Type::body.In(Colours::slate));
             }
         }});
    sheet.Show();
}

} // namespace Tavro::UI::Playground
