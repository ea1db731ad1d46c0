/*
 * Stacks five sign-up fields in one column, with names, an email and a password, some empty and
 * some filled in. The local `add` makes a field, leaves a gap of 24 below it and returns it, so a
 * caller can go on to check it with Accepts.
 */
#include "devtools/playground/Pages.h"
#include "onboarding/widgets/QuestionnaireInputContainer.h"
#include "onboarding/widgets/QuestionnaireTextWithLinks.h"
#include "ui/pages/PageColumn.h"

namespace Tavro::UI::Playground {

using Model::QuestionnaireContentsType;

void QuestionnaireFields(Build page) {
    PageColumn column(page.At(20, 100, Space::cardWidth, 0).Column({.align = Align::UpperCentre}));
    auto add = [&](QuestionnaireContentsType type, const char* typed = "") -> QuestionnaireInputContainer& {
        auto& field = column.Add<QuestionnaireInputContainer>({.fieldType = type});
        // With no text given, the input isn't touched at all, rather than being set to an empty
        // one.
        if (*typed) field.node.GetInChildren<InputFieldBase>()[0]->SetText(typed);
        column.Gap(24);
        return field;
    };
    add(QuestionnaireContentsType::SignupName);
    add(QuestionnaireContentsType::SignupName, "Lucía");
    add(QuestionnaireContentsType::SignupName).Accepts(); // says what is wrong
    add(QuestionnaireContentsType::SignupEmail, "lucia@example").Accepts();
    auto& password = add(QuestionnaireContentsType::SignupPassword, "una-clave");
    // The terms go in at the column's current place, below the password, and the field is then
    // told of their node.
    password.StaySelectedOn(column.Here().Add<QuestionnaireTermsAndPrivacyPolicy>().node);
}

} // namespace Tavro::UI::Playground
