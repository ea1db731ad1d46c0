#pragma once

#include "AppOnPhone.h"
#include "ui/controls/IconBadges.h"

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
                                   {"Así llegas a Intermedio", "Continuar"},
                                   {"Elige tu plan", "Sin días fijos"},
                                   {"Elige tu plan", "Continuar"},
                                   {"Este es tu plan", "Me gusta"}};

constexpr auto newPassword = "una-clave-larga";

/// Answers the pages of the questionnaire on this phone.
struct QuestionnaireHands {
    explicit QuestionnaireHands(AppOnPhone& phone) : phone(phone) {}

    /// Waits for the page with this text.
    void Arrive(const char* at) {
        ASSERT_TRUE(phone.WaitFor(at, 30)) << at << "\n" << phone.Describe();
        phone.Advance(0.6f);
        if (!pictures.empty()) phone.Shot(pictures + std::to_string(++page) + ".png");
    }
    /// Scrolls down for it. False if it isn't there.
    bool Finds(std::string_view what) {
        for (int drags = 0; drags < 6 && !phone.Sees(what); ++drags) {
            phone.DragFrom({0, -100}, {0, 300}, 0.3f);
            phone.Advance(0.5f);
        }
        return phone.Sees(what);
    }
    void Touch(std::string_view what) {
        Finds(what);
        phone.Tap(what);
    }
    /// From Monday on. Two of the days have the same letter.
    void TapDay(int day) {
        for (auto& thing : phone.Things())
            if (thing.node->Get<UI::IconBadgeToggle>() && day-- == 0) return phone.TapAt(thing.box.Centre());
        FAIL() << "No such day:\n" << phone.Describe();
    }
    void Choose(const char* at, std::string_view what) {
        Arrive(at);
        Touch(what);
    }
    /// Up to the page with this text, or to the road's end.
    void Take(const Road& road, std::string_view end = {}) {
        for (auto& [at, what] : road) {
            if (at == end) break;
            Arrive(at);
            Touch(what);
        }
        if (!end.empty()) Arrive(end.data());
    }
    void Enter(const char* at, std::string_view field, std::string_view text, std::string_view button) {
        Arrive(at);
        phone.Fill(field, text);
        phone.Advance(0.5f);
        phone.Tap(button);
    }
    void SignUp(const char* name, const char* email) {
        Enter("¿Cómo te llamas?", "Nombre", name, "Continuar");
        Enter("¿Cuál es tu correo?", "Correo electrónico", email, "Continuar");
        Enter("Crea tu contraseña", "Contraseña", newPassword, "Crear mi cuenta");
    }
    /// Looks on until the button works, and goes on.
    void SeeTheProof() {
        Arrive("Tu programa funciona");
        ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.Works("Continuar"); }, 20));
        phone.Tap("Continuar");
    }

    AppOnPhone& phone;
    std::string pictures; ///< how their names begin; by default there are none
    int page = 0;
};

/// Somebody who has just installed the app.
struct NewLearner : testing::Test, QuestionnaireHands {
    NewLearner() : QuestionnaireHands(device) {
        phone.Open();
        EXPECT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
    }

    Sandbox sandbox;
    AppOnPhone device{sandbox};
};

} // namespace Tavro
