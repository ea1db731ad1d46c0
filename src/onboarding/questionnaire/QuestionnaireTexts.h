#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"
#include "model/record/Text.h"

namespace Tavro {

class LoginState;
class QuestionnaireController;
class SignupState;

/// Fills the placeholders in the questionnaire's texts, such as "#TARGET_LEVEL#", with what the learner has
/// answered, and turns the few tags of the web into markup.
class QuestionnaireTexts {
public:
    QuestionnaireTexts();
    ~QuestionnaireTexts();

    std::string ReplaceTags(const Model::Text& text, const QuestionnaireController& answers) const;

    /// "05 ene 2027", or only the month.
    std::string GetCurrentDateText(bool monthsOnly, bool shortenMonth = false) const;
    /// A programme of so many months that begins now ends on this day.
    std::string GetMonthsLaterText(int months, bool monthsOnly, bool shortenMonth = false) const;

private:
    std::string GetLocalizedDate(const Engine::DateTime& date, bool monthsOnly, bool shortenMonth) const;
    std::string WeeklyTime(int minutes) const;
    std::string WeeklyTimeShort(int minutes) const;
    std::string DaysOf(const QuestionnaireController& answers) const;
    std::string FirstName() const;

    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Inject<Engine::Clock> clock;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<SignupState> signupState;
};

} // namespace Tavro
