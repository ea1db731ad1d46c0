#pragma once

#include "AppOnPhone.h"

namespace Tavro {

/// An exercise of the mode "easy" whose answer is "a cup of coffee", as the backend sends it.
inline std::string CoffeeItem(const std::string& more = {}) {
    return R"({"easy":{"id":"a","exerciseItemId":1,"answer":{"target":"a cup of coffee",)"
           R"("translation":"una taza de café",)"
           R"("audio":{"url":"/sounds/a-cup-of-coffee-grace-57253d8f.mp3"}},)"
           R"("image":{"url":"/images/lesson-coffee.png"},)"
           R"("options":[{"text":"a cup of coffee","correct":true},{"text":"a glass of milk"},)"
           R"({"text":"a piece of cake"},{"text":"a bottle of water"}])" +
           more + "}}";
}

/// A learner who is at the dashboard of a course and can play the same lesson again and again.
struct LearnerOnPhone : AppOnPhone {
    explicit LearnerOnPhone(Sandbox& sandbox) : AppOnPhone(sandbox) {
        LogIn("lucia");
        Touch("En la cafetería");
    }

    void Touch(std::string_view what) {
        if (!WaitFor(what)) throw std::runtime_error("Not there: " + std::string(what) + "\n" + Describe());
        Advance(3); // until it can be touched
        if (Sees("Entendido")) {
            Tap("Entendido"); // a first hint lies over it
            Advance(1);
        }
        Tap(what);
    }

    /// A lesson of one exercise, from the dashboard and back. The backend forgets it, so that the dashboard
    /// is the same each time.
    void PlayLesson() {
        sandbox.Next("/start-exercise",
                     {.status = 200, .body = R"({"sessionId":"s","sessionSplash":{"new":["Coffee"]}})"});
        sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + CoffeeItem() + "}"});
        sandbox.Next("/exercise", {.status = 200, .body = "{}"});
        Preference<int>(*container.Get<Engine::Store>(), "KeyShowRatingScreen").Set(0); // not due
        for (auto* what : {"Empezar la lección 4", "¡Vamos!", "a cup of coffee", "Continuar", "Continuar"})
            Touch(what);
        if (!WaitFor("Empezar la lección 4")) throw std::runtime_error("No dashboard:\n" + Describe());
        Advance(3);
    }

    /// How much of each kind is alive.
    static std::string Held() {
        using namespace Engine;
        return std::to_string(Alive<Node>::Count()) + " nodes, " +
               std::to_string(Alive<Subscription>::Count()) + " subscriptions, " +
               std::to_string(Alive<Clip>::Count()) + " clips";
    }
};

} // namespace Tavro
