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
    std::string ReplaceTags(const Model::Text& text, const QuestionnaireController& answers) const;

    std::string CurrentMonth() const;
    /// In which a programme of so many months ends that begins now.
    std::string LastMonth(int months) const;

private:
    Engine::DateTime LastDay(int months) const;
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
