#pragma once

#include "app/testing/AppStage.h"

namespace Tavro {

/// Pages, each by a text on it, and what is touched there.
using Road = std::vector<std::pair<const char*, const char*>>;

/// The shortest one up to the account: somebody who begins from nothing, and can't say on which days.
inline const Road beginnersRoad = {{"¿Para qué quieres aprender inglés?", "Para viajar"},
                                   {"Vas a hablar desde el primer día", "Continuar"},
                                   {"¿Entiendes esta frase?", "No"},
                                   {"¿Y esta?", "No"},
                                   {"Empezamos por el principio", "Es mi primera vez"},
                                   {"¿Hasta dónde quieres llegar?", "A conversar sin miedo"},
                                   {"Tu destino: Intermedio", "Continuar"},
                                   {"Elige tu plan", "Sin días fijos"},
                                   {"Elige tu plan", "Continuar"},
                                   {"Este es tu plan", "Me gusta"}};

/// Up to the plans: somebody who needs English at work, and reads it well.
inline const Road workersRoad = {{"¿Para qué quieres aprender inglés?", "Para mi trabajo"},
                                 {"Vas a hablar desde el primer día", "Continuar"},
                                 {"¿Entiendes esta frase?", "Sí"},
                                 {"¿Y esta?", "Sí"},
                                 {"Una más", "Sí"},
                                 {"¿Cuánto inglés sabes?", "Converso despacio"},
                                 {"¿Hasta dónde quieres llegar?", "A sentirme como en casa"},
                                 {"Lo que cambia", "Continuar"},
                                 {"Tu destino: Avanzado", "Continuar"}};

constexpr auto newPassword = "una-clave-larga";

/// Answers the pages of the questionnaire, up to a new account and its programme.
class QuestionnaireHands {
public:
    explicit QuestionnaireHands(AppStage& phone) : phone(phone) {}

    /// Waits for the page with this text.
    void Arrive(std::string_view at);
    /// Scrolls down for it. False if it isn't there.
    bool Finds(std::string_view what);
    void Touch(std::string_view what);
    /// From Monday on. Two of the days have the same letter.
    void TapDay(int day);
    void Choose(std::string_view at, std::string_view what);
    /// Up to the page with this text, or to the road's end.
    void Take(const Road& road, std::string_view end = {});
    void Enter(std::string_view at, std::string_view field, std::string_view text, std::string_view button);
    /// The three pages with fields. `newPassword` is the account's.
    void SignUp(std::string_view name, std::string_view email);
    /// Looks on until the button works, and goes on.
    void SeeTheProof();
    /// The workers' whole way, to the level test.
    void AnswerAll(const std::string& name, std::string_view email);

    AppStage& phone;
    std::function<void()> onArrival = [] {}; ///< the page has come to rest
};

} // namespace Tavro
