/*
 * Opens a password-reset link in a running app that is showing a popup, a lesson, the level test,
 * the questionnaire or the log-in, and checks that the link's learner lands on their first page.
 * Each row of situations leads a MailReader to one such spot, and Cases multiplies the rows by
 * whose link it is and by when a pending request is answered. LightNetwork sits between app and
 * Sandbox to make single answers late. Answers are scripted first, then Come plays the situation,
 * and only then is the link fired. The other tests cover a refused link, an ended session and
 * feedback left pending at log-out.
 */
#include "LevelTestTaker.h"
#include "app/testing/QuestionnaireHands.h"
#include "engine/device/Links.h"
#include "engine/draw/Compositor.h"
#include "session/state/LoginState.h"
#include "ui/controls/SpinningRing.h"
#include "ui/overlays/Dimmer.h"
#include "ui/overlays/PopupTime.h"
#include "ui/widgets/TimePicker.h"

namespace Tavro {
namespace {

using Engine::HttpClient;
using Words = std::vector<std::string>;

/// The sandbox without its pictures, which take longer than all the rest of a journey. Answers can be late.
struct LightNetwork : HttpClient {
    LightNetwork(HttpClient& sandbox, Engine::Scheduler& scheduler) : sandbox(sandbox), scheduler(scheduler) {
        pictures.otherwise = [](auto&) { return Engine::HttpResponse{.status = 404}; };
    }
    // Pictures get their 404 here. A path with an entry in delays has its answer held back, and
    // all the rest goes straight to the sandbox. Even a delayed request reaches the sandbox at
    // once; only the answer is late, so what it changes in the backend has happened long before
    // the app hears of it.
    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override {
        if (request.address.ends_with(".png") || request.address.ends_with(".jpg"))
            return pictures.Send(std::move(request), std::move(done), thread);
        // Taking the entry out makes the delay count for one answer only. The key is the last part
        // of the address with its slash: an address ending in "/v1/login" looks for "/login".
        auto delay = delays.extract(request.address.substr(request.address.rfind('/')));
        if (delay.empty()) return sandbox.Send(std::move(request), std::move(done), thread);
        // The response arrives as a reference that ends with this call, so the closures inside
        // copy it, and done too, to keep them for the wait.
        auto deliver = [=, this, &main = scheduler, seconds = delay.mapped()](const auto& response) {
            main.OnMain([=, this] {
                // The wait is counted on the main thread by the phone's scheduler, so it passes
                // only as a test advances the time. After it, done runs on a worker, not on the
                // main thread.
                scheduler.After(life, seconds, [=, this] { scheduler.OnWorker([=] { done(response); }); });
            });
        };
        return sandbox.Send(std::move(request), deliver, thread);
    }

    HttpClient& sandbox;
    Engine::Scheduler& scheduler;
    // Built from scheduler, so it has to stay declared after it.
    Engine::ScriptedHttp pictures{scheduler};
    std::map<std::string, double> delays; ///< of the next answer to "/login", in the phone's seconds
    // Goes with each delayed answer's timer. As the last member it is destroyed first, while the
    // others still exist.
    Engine::Lifetime life;
};

/// Somebody who may be anywhere in the app when the mail for a forgotten password comes.
struct MailReader : LevelTestTaker {
    // The device keeps a pointer to a member of this object, so a reader must stay where it was
    // built.
    explicit MailReader(Sandbox& sandbox) : LevelTestTaker(sandbox) { device.http.network = &light; }

    /// Opens the app, still signed in: a mail's token is exchanged like that of a session.
    void ComeBack(const std::string& pages = {}) {
        std::string link = ResetLinkOf(key);
        device.store.Set("KeyRefreshToken", link.substr(link.find('=') + 1));
        OpenAt(pages);
    }
    /// In the questionnaire, at the last of these pages.
    void OpenAt(const std::string& pages) {
        // The ids go into a JSON list as they are, so "10,20,30" becomes [10,20,30]. With no pages
        // the store is left alone. Writing comes before Open, which starts from what is stored.
        if (!pages.empty())
            device.store.Set("KeyQuestionnaireMemory", R"({"visitedQuestionIds":[)" + pages + "]}");
        Open();
    }
    // Unlike ComeBack, stores no token, so the app opens on its way to the log-in. The last tap
    // doesn't wait for the answer, which lets a test catch the request under way.
    void TryToLogIn(const std::string& password) {
        Open();
        FillLogin(sandbox.LearnerNamed(key).email, password);
        TestStage::Tap("Iniciar sesión");
    }
    /// Doesn't wait for what the last one does.
    void TapAll(Words things) {
        // There must be at least one thing. The list is a copy, so taking the last one off leaves
        // the caller's list whole, which matters to Taps.
        std::string last = things.back();
        things.pop_back();
        for (auto& thing : things)
            Tap(thing);
        // The plain tap of TestStage doesn't wait for its target, so this does.
        Await([&] { return CanTap(last); });
        TestStage::Tap(last);
    }
    void OpenReminders() {
        // Without the permission the switch leads to the page of RefusedNotifications instead.
        device.permissions.SetGranted(Engine::Permission::Notifications);
        ComeBack();
        Preferences().pushEnabled.Set(true);
        TapAll({"Menu", "Ajustes", "Recordatorios de práctica"});
    }
    /// Comes back for a lesson of one exercise: the first of the course whose record has this.
    void BeginLesson(std::string_view part) {
        auto exercises = sandbox.Exercises();
        auto has = [&](auto& exercise) { return exercise.find(part) != std::string::npos; };
        // Some exercise has to contain the part, since the result of the search is used unchecked.
        std::string exercise = *std::ranges::find_if(exercises, has);
        // Puts an id first in the record's first inner object: {"x":{"y":1}} becomes
        // {"x":{"id":"a","y":1}}. The comma at the end relies on that object having a field
        // already.
        exercise.insert(exercise.find(":{") + 2, R"("id":"a",)");
        sandbox.Next("/start-exercise",
                     {.status = 200, .body = R"({"sessionId":"s","sessionSplash":{"new":["Coffee"]}})"});
        // The two answers are given in this order: first the exercise, then an empty one, after
        // which the lesson is over. They are queued before the app opens so that no request can
        // overtake them.
        sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + exercise + "}"});
        sandbox.Next("/exercise", {.status = 200, .body = "{}"});
        DontAskForStars();
        ComeBack();
        TapAll({"En la cafetería", "Empezar la lección 4", "¡Vamos!"});
    }
    /// Behind the intro, with the microphone.
    void BeginSpeaking() {
        BeginLesson(R"("speaking")");
        TapAll({"Continuar"});
    }

    // Compares the end of the address, slash included, so "/exercise" isn't found in
    // "/start-exercise".
    bool HasSent(const std::string& path) {
        return std::ranges::any_of(device.http.Requests(),
                                   [&](auto& request) { return request.address.ends_with(path); });
    }

    std::string key; ///< of the learner, in the sandbox
    LightNetwork light{network, scheduler};
    QuestionnaireHands questionnaire{*this};
};

// ---- What is open or under way as the link comes

struct Situation {
    std::string name;
    // Must have an entry in homes, where the test looks up the first page and the neighbour.
    std::string learner;
    // Has to be on the screen before the link is fired; Come gives it 20 seconds.
    std::string sees;
    // Is called with the reader's key already set, and may leave its last tap unfinished.
    std::function<void(MailReader&)> come;
    std::string request{};          ///< that is under way
    std::vector<double> answers{0}; ///< a case for each: the seconds until it comes
};

// Copies the words into the function, because the rows pass temporaries that are gone when a test
// runs.
auto Taps(const Words& things) {
    return [=](MailReader& reader) {
        reader.ComeBack();
        reader.TapAll(things);
    };
}
auto LogsIn(const std::string& password = "cafe-con-leche") {
    return [=](MailReader& reader) { reader.TryToLogIn(password); };
}

// The link's token is exchanged in so many seconds while a request is under way, and this is later.
constexpr double exchangeOfLink = 3, afterExchange = 4;

/// No answer, or one at any moment of this time.
std::vector<double> Between(double first, double last) {
    // Between(2.1, 4.5) gives never, then 2.1, 2.4, 2.7 and so on, which spreads the answers
    // around the 3 seconds that the link's exchange takes.
    std::vector<double> answers{never};
    for (double seconds = first; seconds < last; seconds += 0.3)
        answers.push_back(seconds);
    return answers;
}

// Page ids for OpenAt. The second list continues the first, which is initialised before it.
const std::string untilName = "10,20,30,40,50,80,90,120,130,160,170",
                  untilEnd = untilName + ",180,190,200,210,220,230";

/// A new popup, or a request that goes on without its page, gets a row.
const std::vector<Situation> situations = {
    // ---- The dashboards
    {"Menu", "lucia", "Ajustes", Taps({"Menu"})},
    {"Help", "lucia", "Ayuda", Taps({"Menu", "Ayuda y comentarios"})},
    {"Language", "lucia", "Inglés", Taps({"Menu", "Ajustes", "Idioma de la app"})},
    {"QuestionOfDeletion", "lucia", "¿Quieres eliminar tu cuenta?",
     Taps({"Menu", "Ajustes", "Eliminar mi cuenta"})},
    {"Deletion",
     "lucia",
     "Ajustes",
     Taps({"Menu", "Ajustes", "Eliminar mi cuenta", "Eliminar mi cuenta"}),
     "/delete-user",
     {afterExchange, never}},
    {"QuestionOfGoal", "lucia", "¿Cambiar de objetivo?",
     [](auto& reader) {
         reader.ComeBack();
         // A drag has no target to wait for, so the menu's button tells that the dashboard is
         // there.
         reader.Await([&] { return reader.CanTap("Menu"); });
         reader.DragFrom({0, 0}, {0, 500});
         reader.TapAll({"Inglés para el trabajo"});
     }},
    {"Programme", "v3-lesson", "Tu programa en detalle",
     [](auto& reader) {
         reader.ComeBack();
         reader.Arrive();
         reader.Finds("Tu nivel inicial");
         reader.TapAll({"Tu nivel inicial"});
     }},
    {"Reminders", "v3-lesson", "Recordatorios",
     [](auto& reader) {
         reader.OpenReminders();
         reader.TapAll({"J"});
     }},
    {"ChosenReminders",
     "v3-lesson",
     "Ajustes",
     [](auto& reader) {
         reader.OpenReminders();
         reader.TapAll({"J", "Back"});
     },
     "/update-reminders",
     {afterExchange, never}},
    {"Time", "v3-lesson", "Elige una hora",
     [](auto& reader) {
         reader.OpenReminders();
         reader.TapAll({"09:30"});
         UI::AskForTime(reader.container, {9, 0}, reader.device.timeDialog.choose);
     }},
    {"RefusedNotifications", "v3-lesson", "Permite las notificaciones",
     [](auto& reader) {
         reader.ComeBack();
         reader.Preferences().pushPermissionShown.Set(true);
         reader.TapAll({"Menu", "Ajustes", "Recordatorios de práctica", "Switch"});
     }},
    {"NoFirstScene", "lucia", "Reintentar",
     [](auto& reader) {
         // Scripted before the app opens, since the dashboard is asked for at the start. It fails
         // for each attempt, or a retry would bring the dashboard after all.
         reader.sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
         reader.ComeBack();
     }},

    // ---- Lessons
    {"StartOfLesson",
     "lucia",
     "Back",
     Taps({"En la cafetería", "Empezar la lección 4"}),
     "/start-exercise",
     {afterExchange, never}},
    {"Splash", "lucia", "¡Vamos!", Taps({"En la cafetería", "Empezar la lección 4"})},
    {"NoLesson", "lucia", "Algo falló",
     [](auto& reader) {
         reader.sandbox.Next("/start-exercise", {.status = 500, .times = everyAttempt});
         reader.ComeBack();
         reader.TapAll({"En la cafetería", "Empezar la lección 4"});
     }},
    {"EndedSession", "lucia", "Tu sesión se cerró",
     [](auto& reader) {
         reader.ComeBack();
         reader.Tap("En la cafetería");
         // The refresh has to fail as well; otherwise the app could renew the session and start
         // the lesson.
         for (auto* path : {"/start-exercise", "/refresh"})
             reader.sandbox.Next(path, {.status = 401, .times = everyAttempt});
         reader.TapAll({"Empezar la lección 4"});
         reader.WaitFor("Tu sesión se cerró");
         // The link's token is exchanged through "/refresh" too, so the scripted 401 must be gone
         // before the link comes.
         reader.sandbox.AnswerAsUsual();
     }},
    {"FirstHint", "lucia", "Entendido", [](auto& reader) { reader.BeginLesson(R"("easy")"); }},
    {"Tip", "lucia", "Entendido", [](auto& reader) { reader.BeginLesson(R"("interactiveTip")"); }},
    {"Synonym", "lucia", "Conocías un sinónimo",
     [](auto& reader) {
         reader.BeginLesson("a little garlic");
         reader.Tap("Continuar");
         reader.Write("some garlic");
     }},
    {"MicrophonePage", "lucia", "Tu voz es tu mejor práctica",
     [](auto& reader) {
         reader.device.permissions.SetGranted(Engine::Permission::Microphone, false);
         // With no stored answer the app first explains why it wants the microphone.
         // RefusedMicrophone leaves this entry alone and sees the refusal instead.
         reader.device.store.Remove("micPermission");
         reader.BeginSpeaking();
         reader.Speak();
     }},
    {"RefusedMicrophone", "lucia", "Permite usar el micrófono",
     [](auto& reader) {
         reader.device.permissions.SetGranted(Engine::Permission::Microphone, false);
         reader.BeginSpeaking();
         reader.Speak();
     }},
    {"NoMicrophone", "lucia", "No hay micrófono",
     [](auto& reader) {
         // Cleared before the lesson begins, so that the exercise finds no device when it opens.
         reader.device.microphone.devices.clear();
         reader.BeginSpeaking();
     }},
    {"TwoMicrophones", "lucia", "Elige un micrófono",
     [](auto& reader) {
         reader.device.microphone.devices = {"Built-in", "Headset"};
         reader.BeginSpeaking();
     }},
    {"LostRecording", "lucia", "Reintentar",
     [](auto& reader) {
         reader.sandbox.Next("/vokon", {.status = 503, .times = everyAttempt});
         reader.BeginSpeaking();
         reader.Speak();
     }},
    {"QuestionOnLeavingATalk", "lucia", "¿Quieres salir?",
     [](auto& reader) {
         reader.BeginLesson(R"("roleplayBot")");
         reader.TapAll({"Ver palabras útiles", "Empezar a conversar", "Back"});
     }},
    {"Result",
     "lucia",
     "Continuar",
     [](auto& reader) {
         reader.BeginLesson("Could I have the recipe?");
         reader.TapAll({"Could I have the recipe?", "Continuar"});
     },
     "/exercise",
     {afterExchange, never}},
    {"NoNextExercise", "lucia", "Algo salió mal",
     [](auto& reader) {
         reader.BeginLesson("Could I have the recipe?");
         reader.Tap("Could I have the recipe?");
         // Removes the empty answer that BeginLesson had queued for the next "/exercise". It would
         // end the lesson before the failure below could show.
         reader.sandbox.AnswerAsUsual();
         reader.sandbox.Next("/exercise", {.status = 500, .times = everyAttempt});
         reader.TapAll({"Continuar"});
     }},
    {"Stars", "lucia", "¿Qué te parece Tavro?",
     [](auto& reader) {
         reader.BeginLesson("Could I have the recipe?");
         // Comes after BeginLesson, which calls DontAskForStars and would undo an earlier setting.
         reader.device.store.Set("KeyShowRatingScreen", 4);
         reader.TapAll({"Could I have the recipe?", "Continuar", "Continuar"});
     }},
    {"NoWayBack", "lucia", "Algo falló",
     [](auto& reader) {
         reader.BeginLesson("Could I have the recipe?");
         // Only now, because BeginLesson needs a working dashboard to start from; the one that
         // fails is the one after the lesson.
         reader.sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
         reader.TapAll({"Could I have the recipe?", "Continuar", "Continuar"});
     }},

    // ---- The level test
    {"PageOfLevelTest", "hugo", "Ver mi prueba", Taps({"Empezar"})},
    {"LessonOfLevelTest", "carmen", "Continuar", Taps({"Empezar", "Primera lección"})},

    // ---- The questionnaire
    {"QuestionOnLeaving", "elena", "¿Quieres dejar las preguntas?",
     [](auto& reader) {
         reader.ComeBack("1");
         reader.questionnaire.Choose("¿Para qué quieres aprender inglés?", "Back");
     }},
    {"NoQuestionnaire", "elena", "Reintentar",
     [](auto& reader) {
         reader.sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
         reader.ComeBack("1");
     }},
    {"Name",
     "ines",
     "Continuar",
     [](auto& reader) {
         reader.ComeBack(untilName);
         reader.questionnaire.Enter("¿Cómo te llamas?", "Nombre", "Inés", "Continuar");
     },
     "/update-name",
     {afterExchange, never}},
    {"LastSave", "elena", "Empezar mi programa",
     [](auto& reader) {
         reader.ComeBack(untilEnd);
         reader.TapAll({"Empezar mi programa"});
     },
     "/questionnaire-state", Between(0.3, 4.8)},
    {"Signup",
     "sofia",
     "Crear mi cuenta",
     [](auto& reader) {
         // OpenAt rather than ComeBack: nobody is signed in yet, and the questionnaire goes on
         // from its stored pages.
         reader.OpenAt(untilName);
         reader.questionnaire.SignUp("Sofía", reader.sandbox.LearnerNamed("sofia").email);
     },
     "/signup",
     {afterExchange, never}},
    {"KnownAddress", "lucia", "Enviarme el enlace",
     [](auto& reader) {
         reader.OpenAt(untilName);
         reader.questionnaire.SignUp("Lucía", reader.sandbox.LearnerNamed("lucia").email);
     }},

    // ---- The log-in
    {"Login", "v3-lesson", "Iniciar sesión", LogsIn(), "/login", Between(2.1, 4.5)},
    {"WrongPassword", "sofia", "No pudimos iniciar tu sesión", LogsIn("not-hers")},
    {"TooOldApp", "tomas", "Hay una versión nueva", LogsIn()},
    {"RequestOfMail",
     "sofia",
     "Enviarme el enlace",
     [](auto& reader) {
         reader.TryToLogIn("not-hers");
         reader.TapAll({"Aceptar", "¿Olvidaste tu contraseña?", "Enviarme el enlace"});
     },
     "/forgot-password",
     {afterExchange, never}},
    {"PasswordMail", "sofia", "Revisa tu correo",
     [](auto& reader) {
         reader.TryToLogIn("not-hers");
         reader.TapAll({"Aceptar", "¿Olvidaste tu contraseña?", "Enviarme el enlace"});
     }},
};

/// What a learner's first page says, and who else has one of this kind.
struct Home {
    std::string page;
    std::string neighbour;
};
// Looked up with at(), which throws for a missing name. A new learner in situations needs a row
// here, and so does the neighbour named in it, whose page is looked up in turn.
const std::map<std::string, Home> homes = {
    {"lucia", {"3 de 7 completadas", "sofia"}},
    {"sofia", {"7 lecciones", "lucia"}},
    {"elena", {"7 lecciones", "lucia"}},
    {"ines", {"7 lecciones", "lucia"}},
    {"tomas", {"7 lecciones", "lucia"}},
    {"v3-lesson", {"¡Hola, Lucía!", "ana"}},
    {"ana", {"¡Hola, Ana!", "v3-lesson"}},
    {"hugo", {"Seis partes cortas. Tu avance se guarda.", "carmen"}},
    {"carmen", {"Cinco lecciones cortas en dos días. Tu avance se guarda.", "hugo"}}};

// ---- The link

struct LinkJourney : testing::Test {
    // The key is set first because ComeBack reads it. A failed ASSERT leaves only this function,
    // not the test that called it.
    void Come(const Situation& situation) {
        reader.key = situation.learner;
        situation.come(reader);
        ASSERT_TRUE(reader.WaitFor(situation.sees, 20)) << reader.Describe();
    }
    size_t Rings() { return reader.Root().GetInChildren<UI::SpinningRing>().size(); }
    // The launch page while it loads: nothing to read or touch, and exactly one ring, so a ring
    // left over from the page before would be noticed.
    bool ShowsOnlyARing() { return reader.Things().empty() && Rings() == 1; }
    // Popups and dimmers may stay in the tree as long as they are hidden and fully transparent,
    // but no ring may be there at all.
    void ExpectNothingAboveThePage() {
        EXPECT_EQ(Rings(), 0u);
        EXPECT_FALSE(reader.stage.input.focus.Get()) << "The keyboard is up";
        for (auto* overlay : reader.Root().GetInChildren<UI::Overlay>())
            EXPECT_FALSE(overlay->IsShown()) << reader.Describe();
        for (auto* dimmer : reader.Root().GetInChildren<UI::Dimmer>())
            EXPECT_EQ(dimmer->Alpha(), 0);
    }
    /// Begins their next lesson, or goes on in the level test.
    bool GoesOn() {
        // The level test counts as going on once Step has done one thing. Elsewhere the splash of
        // a lesson has to appear.
        Scene scene = reader.ActiveScene();
        if (scene == Scene::StartingLevelScene || scene == Scene::StartingLevelSceneV2)
            return reader.Await([&] { return reader.Step(); }, 1);
        if (auto* next = reader.NextLesson()) reader.Tap(*next);
        // Only "¡Vamos!" ends the wait. Until then each round taps whichever button leads further,
        // and the comma drops the result of that tap, so a successful tap isn't taken for the
        // goal.
        auto isThere = [&] {
            return reader.CanTap("¡Vamos!") || (reader.TapAny({"Empezar la lección 1", "Empezar la lección 4",
                                                               "Continuar", "En la cafetería"}),
                                                false);
        };
        return reader.Await(isThere, 3);
    }

    // Declared before reader, which is built on it and so is also destroyed before it.
    Sandbox sandbox;
    MailReader reader{sandbox};
};

struct Case {
    Situation situation;
    bool own;      ///< or a neighbour's
    double answer; ///< seconds until the request is answered
};
// GoogleTest finds this by its name and uses the text as the test's name, so it must be unique and
// hold only letters, digits and underscores. That is why seconds are written as milliseconds:
// Login with the learner's own link and 2.4 seconds is "Login_OwnLink_After2400ms". An answer of 0
// adds nothing.
void PrintTo(const Case& one, std::ostream* out) {
    *out << one.situation.name << (one.own ? "_OwnLink" : "_AnothersLink");
    if (one.answer == never)
        *out << "_NoAnswer";
    else if (one.answer > 0)
        *out << "_After" << std::lround(one.answer * 1000) << "ms";
}
// Every situation is crossed with both kinds of link and with each of its answers. A row without a
// request has the single answer 0 and so gives two cases.
std::vector<Case> Cases() {
    std::vector<Case> cases;
    for (auto& situation : situations)
        for (bool own : {true, false})
            for (double answer : situation.answers)
                cases.push_back({situation, own, answer});
    // Whose account is deleted has no link any more.
    std::erase_if(cases, [](auto& one) {
        // Deletion has two answers and two kinds of link, and three of its four cases remain. The
        // own link with never stays, since that request doesn't get as far as the sandbox.
        return one.situation.request == "/delete-user" && one.own && one.answer == afterExchange;
    });
    return cases;
}

/// The app is anywhere, and the link's learner is the same as before or another one.
struct LinkWhile : LinkJourney, testing::WithParamInterface<Case> {
    /// Waits until the request is under way. The link's will take its time, too.
    void Overlap(const std::string& request) {
        // Comes before the delay below is set. The app's start may exchange a token through
        // "/refresh" as well, and would use up the delay meant for the link.
        ASSERT_TRUE(reader.AdvanceUntil([&] { return reader.HasSent(request); }, 1));
        reader.Advance();
        reader.light.delays["/refresh"] = exchangeOfLink;
    }
};

TEST_P(LinkWhile, LeadsItsLearnerToTheirFirstPageAsALaunchDoes) {
    auto& [situation, own, answer] = GetParam();
    std::string learner = own ? situation.learner : homes.at(situation.learner).neighbour;
    std::string link = reader.ResetLinkOf(learner), email = sandbox.LearnerNamed(learner).email;
    // An answer that never comes is scripted on the device, so the sandbox doesn't see the
    // request. A late one goes through LightNetwork and does reach it. Without a request the delay
    // is stored under "", which matches nothing, as the keys looked up begin with a slash.
    if (answer == never)
        reader.device.http.Next(situation.request, {}, never);
    else
        reader.light.delays[situation.request] = answer;
    Come(situation);
    if (situation.request.empty())
        reader.Advance(1);
    else
        Overlap(situation.request);

    auto accounts = [&] {
        return std::vector{sandbox.AccountOf(situation.learner), sandbox.AccountOf(learner)};
    };
    // Taken after the situation, so that what its request has already changed in the sandbox
    // belongs to the state before the link.
    auto before = accounts();
    // From here on the sandbox's list holds only what is sent once the link comes, which the count
    // further down relies on.
    sandbox.ForgetRequests();
    sandbox.PassTime(std::chrono::minutes(-5)); // the link's tokens expire earlier than those before
    reader.light.delays["/slt-dashboard"] = 1;  // the test's first page comes as soon as this is there
    for (bool focused : {false, true}) {        // the mail is read elsewhere
        reader.stage.SetFocus(focused);
        reader.Advance();
    }
    reader.device.links.opened.Fire(link);
    EXPECT_TRUE(reader.Await([&] { return ShowsOnlyARing(); }, 5)) << reader.Describe();
    // Leaves room for the 3 seconds that Overlap gives to the link's exchange.
    EXPECT_TRUE(reader.Await([&] { return !ShowsOnlyARing(); }, 5));
    reader.Advance(1.5f);
    EXPECT_TRUE(reader.Sees(homes.at(learner).page)) << reader.Describe();
    // The greeting alone isn't enough, as several learners share the page "7 lecciones"; the
    // address tells them apart.
    EXPECT_EQ(reader.container.Get<LoginState>()->CurrentLearner().Get().value_or(Learner()).email, email);
    ExpectNothingAboveThePage();
    reader.Advance(3); // a further attempt would come
    // What learners chose reaches the backend all the same, once they are back.
    bool comesAgain = own && situation.request == "/update-reminders";
    if (!situation.request.empty()) {
        // The bool counts as 1 or 0: the reminders are sent exactly once more when their learner
        // returns, and nothing is sent again in the other cases, above all not under a neighbour's
        // name.
        EXPECT_EQ(sandbox.Requests(situation.request).size(), comesAgain);
    }
    // Only reminders whose first request was lost still change an account, when they are repeated.
    // With a late answer the sandbox had stored them before the first snapshot, so repeating them
    // makes no difference.
    EXPECT_EQ(accounts() != before, comesAgain && answer == never);
    // Failures scripted by a situation may not all be used up, and would spoil the lesson that
    // begins next.
    sandbox.AnswerAsUsual();
    EXPECT_TRUE(GoesOn()) << reader.Describe();
}

INSTANTIATE_TEST_SUITE_P(, LinkWhile, testing::ValuesIn(Cases()), testing::PrintToStringParamName());

TEST_F(LinkJourney, ShowsTheLaunchPageAgain) {
    // Copies the top two fifths of the picture: 1000 rows with a stride of 4000 bytes give 400
    // rows of 1000 pixels of four bytes. The ring turns, so a picture with it would differ from
    // one moment to the next. A copy is needed because the stage goes on drawing.
    auto aboveTheRing = [&] {
        auto& picture = reader.stage.Picture();
        auto* pixels = picture.Pixels();
        return std::vector(pixels, pixels + picture.Height() * 2 / 5 * picture.Stride() / 4);
    };
    reader.key = "lucia";
    reader.ComeBack();
    reader.Advance(0.1f);
    auto launch = aboveTheRing();
    ASSERT_TRUE(reader.Await([&] { return reader.CanTap("Menu"); }));
    // Proves that the dashboard looks different up there; otherwise the comparison after the link
    // would say nothing.
    EXPECT_FALSE(aboveTheRing() == launch);
    reader.device.links.opened.Fire(reader.ResetLinkOf("lucia"));
    reader.Advance(1);
    EXPECT_TRUE(aboveTheRing() == launch) << reader.Shot("launch-page-after-link.png");
}

struct RefusedLink : LinkJourney, testing::WithParamInterface<const char*> {
    // Returns the nodes themselves rather than their texts, so a page that was built anew with the
    // same words would count as a change.
    std::vector<Engine::Node*> WhatCanBeTouched() {
        std::vector<Engine::Node*> nodes;
        for (auto& thing : reader.Things())
            if (thing.touchable) nodes.push_back(thing.node);
        return nodes;
    }
};

TEST_P(RefusedLink, ChangesNothing) {
    // The name has to be that of a row in situations, since the result of the search isn't
    // checked.
    Come(*std::ranges::find(situations, GetParam(), &Situation::name));
    reader.Advance(1);
    auto before = WhatCanBeTouched();
    reader.device.links.opened.Fire("tavro://forgot-password?token=used");
    reader.Advance();
    // The ring shows that the link was taken up. After the refusal it has to go and leave the page
    // as it was.
    EXPECT_EQ(Rings(), 1u);
    reader.Advance(5);
    EXPECT_EQ(Rings(), 0u);
    EXPECT_EQ(WhatCanBeTouched(), before) << reader.Describe();
}

INSTANTIATE_TEST_SUITE_P(, RefusedLink,
                         testing::Values("Reminders", "Splash", "Synonym", "PageOfLevelTest",
                                         "QuestionOnLeaving", "PasswordMail"));

// ---- After the session

/// They are told that it ended, and asked to log in as who they were.
TEST_F(LinkJourney, IsRememberedWhenTheSessionEnds) {
    std::string email = sandbox.LearnerNamed("ana").email;
    for (bool othersWereHere : {false, true}) {
        SCOPED_TRACE(othersWereHere);
        AppOnPhone phone(sandbox);
        if (othersWereHere) {
            phone.LogIn("lucia");
            ASSERT_TRUE(phone.WaitFor("3 de 7 completadas"));
        } else {
            phone.Open();
        }
        phone.device.links.opened.Fire(phone.ResetLinkOf("ana"));
        ASSERT_TRUE(phone.WaitFor("¡Hola, Ana!")) << phone.Describe();

        // Stands for the same phone at a later start, with what the first app had stored.
        AppOnPhone later(phone);
        // Scripted only after Ana's link has been exchanged, which needs "/refresh" to work, and
        // before the later app opens and tries the stored token.
        sandbox.Next("/refresh", {.status = 401, .times = everyAttempt});
        later.Open();
        ASSERT_TRUE(later.WaitFor("Ya tengo una cuenta"));
        later.Advance(1);
        EXPECT_TRUE(later.Sees("Inicia sesión otra vez como " + email + ". Tu avance está a salvo."))
            << later.Describe();
        // What comes first can depend on what the phone has stored, so this step is taken only if
        // it is there.
        if (later.Sees("Continuar")) later.Tap("Continuar");
        later.Advance(1);
        later.Tap("Ya tengo una cuenta");
        later.Advance(1);
        EXPECT_TRUE(later.Sees(email)) << later.Describe();
    }
}

/// Without a link: whether the app tries again by itself or because it comes back to the screen.
TEST_F(LinkJourney, WhatSomebodySaidOfALessonIsNeverTheNextLearners) {
    for (bool isPutAway : {false, true}) {
        MailReader phone(sandbox);
        phone.key = "lucia";
        phone.BeginLesson("Could I have the recipe?");
        phone.device.store.Set("KeyShowRatingScreen", 4);
        // The feedback never gets an answer, so it is still pending when Lucía logs out.
        phone.device.http.Next("/feedback-lesson", {}, never);
        phone.TapAll({"Could I have the recipe?", "Continuar", "Continuar", "Box", "Enviar mi opinión"});
        phone.Tap("Continuar");
        ASSERT_TRUE(phone.HasSent("/feedback-lesson"));
        phone.container.Get<AuthenticateUser>()->LogOut();

        auto ana = sandbox.LearnerNamed("ana");
        phone.FillLogin(ana.email, ana.password);
        phone.TestStage::Tap("Iniciar sesión");
        ASSERT_TRUE(phone.WaitFor("¡Hola, Ana!")) << phone.Describe();
        // When put away, the app loses the focus and gets it back, which is the return to the
        // screen. In the other round the focus doesn't change, and only the passing time can bring
        // a new attempt.
        if (isPutAway) phone.stage.SetFocus(false);
        phone.stage.SetFocus(true);
        phone.Advance(10);
        // By now the stored token is Ana's. Feedback may arrive under another token or not at all,
        // but not under hers.
        for (auto& request : sandbox.Requests("/feedback-lesson"))
            EXPECT_NE(request.Header("Authorization"), "Bearer " + phone.Preferences().jwtToken.Get());
    }
}

} // namespace
} // namespace Tavro
