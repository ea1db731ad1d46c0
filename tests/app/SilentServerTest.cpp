/*
 * Checks that a server which falls silent does not leave the learner stuck. LearnersWay describes
 * a journey from the first opening to a lesson as a list of steps, each tied to one request. Take
 * starts an outage, begins a step, ends the outage and then wants the step's goal within ten
 * seconds, tapping only what the app offers. Steps build on each other, so they have to be taken
 * in order on one LearnersWay. The later tests look at pages that wait: a lesson must have a way
 * back, and the end of the level test must show a spinner.
 */
#include "LevelTestTaker.h"
#include "ui/overlays/Spinner.h"

#include <algorithm>

namespace Tavro {
namespace {

/// The way of a learner through the app, one step for each request that holds it up.
class LearnersWay {
public:
    struct Step {
        std::string request;
        std::function<void()> begin;
        // Compared with the whole text of a thing on the page, so a label that merely contains one
        // of these is not tapped.
        std::vector<std::string_view> offers; ///< taken when the app makes them
        std::string_view goal;
        // Such a step gets a new phone in Take before it begins.
        bool opensApp = false;
    };

    // These answers are used up in order: the lesson starts, its first exercise is the coffee
    // item, and the reply without an item ends the lesson.
    LearnersWay() {
        sandbox.Next("/start-exercise",
                     {.status = 200, .body = R"({"sessionId":"s","sessionSplash":{"new":["Coffee"]}})"});
        sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + CoffeeItem() + "}"});
        sandbox.Next("/exercise", {.status = 200, .body = "{}"});
    }

    std::vector<Step> Steps() {
        // The phone is looked up when the step begins, not here: there is none yet when the list
        // is made, and Take replaces it later.
        auto open = [this] { phone->Open(); };
        auto logIn = [this] {
            auto lucia = sandbox.LearnerNamed("lucia");
            phone->FillLogin(lucia.email, lucia.password);
            phone->Tap("Iniciar sesión");
        };
        auto startWithOldTokens = [this] {
            // The 401 makes the app ask for new tokens, and so brings about the /refresh that this
            // step is about.
            sandbox.Next("/start-exercise", {.status = 401});
            Touch({"En la cafetería", "Empezar la lección 4"});
        };
        // Each step begins on the page where the one before it ended. The same request can occur
        // more than once, because a dashboard loaded after a lesson and one loaded at the start
        // hold the learner up in different places.
        return {
            {"/config", open, {"Reintentar"}, "Ya tengo una cuenta", true},
            {"/login", logIn, {"Reintentar", "Aceptar", "Iniciar sesión"}, "En la cafetería"},
            {"/start-exercise",
             [this] {
                 Touch({"En la cafetería", "Empezar la lección 4"});
             },
             {"Reintentar", "Aceptar", "Empezar la lección 4"},
             "¡Vamos!"},
            {"/exercise",
             [this] {
                 Touch({"¡Vamos!", "a cup of coffee", "Continuar"});
             },
             {"Continuar"},
             "¡Lección 4 completada!"},
            {"/dashboard",
             [this] { Touch({"Continuar"}); },
             {"Reintentar", "Aceptar"},
             "Empezar la lección 4"},
            {"/es.mo", open, {"Reintentar"}, "En la cafetería", true},
            {"/refresh", open, {"Reintentar"}, "En la cafetería", true},
            {"/dashboard", open, {"Reintentar"}, "En la cafetería", true},
            {"/refresh", startWithOldTokens, {"Reintentar", "Aceptar", "Empezar la lección 4"}, "¡Vamos!"},
        };
    }

    /// Does a step during an outage, and says whether the learner can go on within 10 seconds of its end.
    bool Take(const Step& step, const std::function<void(AppOnPhone&)>& outage, float seconds) {
        // The new phone is made from the old one while that still exists. Later openings expect
        // the dashboard without another login, so the learner has to remain signed in across them.
        if (step.opensApp)
            phone = phone ? std::make_unique<AppOnPhone>(*phone) : std::make_unique<AppOnPhone>(sandbox);
        phone->DontAskForStars();
        outage(*phone);
        step.begin();
        // The result is dropped on purpose: during the outage the learner may or may not get
        // through. Only the second call decides.
        Reach(step, seconds);
        phone->ServerIsBack();
        return Reach(step, 10);
    }

    std::string Describe() { return phone->Describe(); }

private:
    void Touch(const std::vector<std::string_view>& labels) {
        for (auto label : labels) {
            phone->Advance(3); // until it can be touched
            if (phone->Sees("Entendido")) {
                phone->Tap("Entendido"); // a first hint lies over it
                phone->Advance(1);
            }
            phone->Tap(label);
        }
    }
    bool Reach(const Step& step, float seconds) {
        // Looks for the goal first and otherwise makes at most one tap per look. The loop stops
        // after it because the tap can change the page, which makes the list of things out of
        // date. If several offers are visible, their order on the page decides and not the order
        // in offers.
        auto isThere = [&] {
            if (phone->Sees(step.goal)) return true;
            for (auto& thing : phone->Things()) {
                if (!thing.touchable || !std::ranges::count(step.offers, thing.text)) continue;
                phone->TapAt(thing.box.Centre());
                break;
            }
            return false;
        };
        return phone->AdvanceUntil(isThere, seconds);
    }

    // Declared before the phone, so that it outlives it.
    Sandbox sandbox;
    std::unique_ptr<AppOnPhone> phone;
};

TEST(SilentServer, OneLostAnswerHoldsNobodyUp) {
    LearnersWay way;
    for (auto& step : way.Steps()) {
        // Only the next answer to this one path is held back for good; other requests are
        // answered, so the app has to give up waiting and ask again.
        auto outage = [&](AppOnPhone& phone) { phone.device.http.Next(step.request, {}, never); };
        EXPECT_TRUE(way.Take(step, outage, 0)) << step.request << "\n" << way.Describe();
    }
}

TEST(SilentServer, TheLearnerGoesOnSoonAfterItsReturn) {
    for (float seconds : {6.f, 30.f}) {
        // Each length of outage gets a journey of its own. ASSERT ends the test at the first
        // failure, since the following steps would begin on the wrong page.
        LearnersWay way;
        for (auto& step : way.Steps())
            ASSERT_TRUE(way.Take(step, &AppOnPhone::LoseServer, seconds))
                << step.request << " after " << seconds << " s\n"
                << way.Describe();
    }
}

/// Who opens the app meanwhile is told that the service is out, and that is all.
TEST(SilentServer, NorDoesAGatewayHoldTheLearnerUpOnceItsServerIsBack) {
    auto outage = [](AppOnPhone& phone) { phone.LoseServerBehindGateway(503); };
    auto none = [](AppOnPhone&) {};
    LearnersWay way;
    for (auto& step : way.Steps()) {
        // Steps that open the app are still taken, without an outage, because the steps after them
        // need the page they lead to.
        bool goesOn = step.opensApp ? way.Take(step, none, 0) : way.Take(step, outage, 30);
        ASSERT_TRUE(goesOn) << step.request << "\n" << way.Describe();
    }
}

// ---- Nobody looks at a page that says nothing for longer than a second

bool ShowsSpinner(AppOnPhone& phone) {
    // A spinner can be among the nodes without being visible, so finding one is not enough.
    for (auto* spinner : phone.Root().GetInChildren<UI::Spinner>())
        if (spinner->IsShown()) return true;
    return false;
}

/// On each kind of dashboard.
TEST(SilentServer, ALessonThatDoesntComeHasAWayBack) {
    struct Case {
        std::string learner;
        std::function<void(LevelTestTaker&)> untilLesson;
        // An empty label stands for a dashboard where the lesson is found through NextLesson and
        // not by its text.
        std::string start;
    };
    for (auto& [learner, untilLesson, start] : std::vector<Case>{
             {"lucia", [](auto& phone) { phone.Tap("En la cafetería"); }, "Empezar la lección 4"},
             {"v7-lesson", [](auto& phone) { phone.Arrive(); }, ""},
             {"carmen",
              [](auto& phone) {
                  phone.TakeUntilPage(1);
                  phone.Tap("Empezar");
              },
              "Primera lección"},
             {"hugo", [](auto& phone) { phone.TakeUntilPage(31); }, "Empezar"}}) {
        Sandbox sandbox;
        LevelTestTaker phone(sandbox);
        phone.Begin(learner);
        untilLesson(phone);
        auto startLesson = [&] { start.empty() ? phone.Tap(*phone.NextLesson()) : phone.Tap(start); };
        // Only now, because the way to the lesson needs answers from the server.
        phone.LoseServer();
        startLesson();
        phone.Advance(2);
        phone.Shot("silent-before-lesson-" + learner + ".png");
        phone.Tap("Back");
        phone.Advance(1);
        // The button is gone once the learner has left the waiting page.
        EXPECT_FALSE(phone.Sees("Back")) << learner;
        phone.Shot("silent-back-" + learner + ".png");
    }
}

TEST(SilentServer, TheEndOfTheLevelTestShowsThatItTakesTime) {
    Sandbox sandbox;
    LevelTestTaker taker(sandbox);
    taker.Begin("carmen");
    taker.TakeUntilPage(46);
    taker.LoseServer();
    taker.Tap("Ahora no");
    // Long enough for a wait of more than a second to become visible as a spinner.
    taker.Advance(2.5f);
    EXPECT_TRUE(ShowsSpinner(taker));
    taker.Shot("silent-end-of-test.png");
    taker.ServerIsBack();
    taker.TakeAll();
    taker.Advance(2);
    EXPECT_FALSE(ShowsSpinner(taker));
}

} // namespace
} // namespace Tavro
