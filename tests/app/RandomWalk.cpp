/*
 * Plays a random learner on a phone against a sandbox backend, then gathers what went wrong. Begin
 * logs the phone's owner in, Storm does weighted random deeds, and GoOn ends the trouble and works
 * its way to a dashboard and the next lesson, or throws. During the storm, Follow looks at the app
 * after each deed and each pause and notes ended sessions and finished exercises. Closing the app
 * replaces the whole phone, so its log and requests are kept in errors and sent first. Strays and
 * Faults read these together with the present phone's.
 */
#include "RandomWalk.h"

#include "dashboard/classic/CourseViewDashboard.h"
#include "dashboard/classic/GoalSelectorDashboard.h"
#include "engine/device/Links.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "lesson/screens/ScreenRating.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"
#include "ui/overlays/Overlay.h"
#include "ui/overlays/PopupLogin.h"
#include "ui/overlays/Spinner.h"

#include <ranges>

namespace Tavro {

using Engine::Vec2;

// The subject's hash is added to the seed, so one seed gives each subject a walk of its own. The
// base is built before `learner` exists, so the clock is handed over as a function that may only
// be called later. It reads `learner` at each call and so follows Reopen to the new phone.
RandomWalk::RandomWalk(const std::string& subject, int seed, const std::vector<std::string>& learners)
    : RandomStory(std::hash<std::string>()(subject) + uint64_t(seed),
                  [this] { return learner->device.clock.Steady(); }) {
    owner = AnyOf(learners);
    guest = AnyOf<std::string>({"sofia", "v3-lesson"});
    // Taken before anything has happened, since Strays compares the account with this at the end.
    settingsOfGuest = sandbox.AccountOf(guest, false);
}

void RandomWalk::Begin(bool slowly) {
    auto who = sandbox.LearnerNamed(owner);
    learner->Open();
    learner->FillLogin(who.email, who.password);
    // Between filling in and tapping, so that the login request itself already gets a late answer.
    if (slowly) SlowDown();
    learner->TestStage::Tap("Iniciar sesión");
}

// ---- The storm

void RandomWalk::Storm(int deeds) {
    // The weights add up to 100 and so read as percentages: 58 of 100 deeds touch with one finger,
    // one closes the app.
    const std::vector<Deed> possible = {{58, [&] { TouchSomething(1); }}, {18, [&] { TouchSomething(2); }},
                                        {8, [&] { TypeSomething(); }},    {5, [&] { LoseNetwork(); }},
                                        {8, [&] { PutAway(); }},          {2, [&] { OpenLink(); }},
                                        {1, [&] { CloseApp(); }}};
    for (int i = 0; i < deeds; ++i) {
        DoAnyOf(possible);
        Follow();
        // Two of the eight values are 0, so about a quarter of the deeds are followed by the next
        // one without any time in between.
        learner->Advance(AnyOf<float>({0, 0, 0.1f, 0.3f, 0.3f, 1, 1, 4}));
        Follow();
    }
}

// `by` is the way from where the finger comes down to where it goes up, and `frames` is how long
// that takes. It must be at least 1, because TouchSomething divides by it.
struct Gesture {
    const char* name;
    Vec2 by;
    int frames;
};
static const std::vector<Gesture> taps = {{"taps", {}, 1}}, holds = {{"holds", {}, 90}},
                                  gestures = {{"holds", {}, 90},
                                              {"drags up", {0, 250}, 10},
                                              {"drags down", {0, -250}, 10},
                                              {"drags left", {-200, 0}, 10},
                                              {"drags right", {200, 0}, 10}};

/// What would give the app another language, or a guest another account.
bool RandomWalk::IsLeftAlone(Engine::Node* hit) {
    if (!hit) return false;
    std::set<std::string> others = {"Idioma de la app"};
    // Holds for everybody but the owner, and also while nobody is signed in, because SignedIn is
    // then empty.
    if (SignedIn() != owner) {
        if (hit->GetInParents<UI::GoalSelectorDashboard>()) return true;
        others.insert({"Recordatorios de práctica", "Eliminar mi cuenta"});
    }
    // A finger mostly lands on some part of a button, so the search goes up to the button first
    // and then down to all its labels. The texts must match exactly.
    auto* button = hit->GetInParents<UI::ButtonBase>();
    return button && std::ranges::any_of(button->node.GetInChildren<Engine::Label>(),
                                         [&](auto* label) { return others.contains(label->Text()); });
}

/// Taken each time, these would end every lesson at once.
static bool LeadsAway(const Engine::TestStage::Thing& thing) {
    return thing.Name() == "Back" || thing.Name() == "Exit" || thing.text == "Cerrar la conversación";
}

// Plans the whole way of each finger first and then plays all of them frame by frame, so that two
// fingers can be down at once. The places are fixed in the plan: if the page moves meanwhile, a
// finger touches what is there by then.
void RandomWalk::TouchSomething(int fingers) {
    auto things = learner->Things();
    std::erase_if(things, [](auto& thing) { return !thing.touchable; });
    if (things.empty()) return Note("finds nothing to touch");

    struct Finger {
        Vec2 from, by;
        int down, up; ///< frames
    };
    std::vector<Finger> hand;
    std::string step;
    for (int i = 0; i < fingers; ++i) {
        auto thing = AnyOf(things);
        // Seven times out of eight a thing that leads away is drawn again. The second draw stands,
        // even if it leads away too.
        if (LeadsAway(thing) && Dice(8)) thing = AnyOf(things);
        bool isMicrophone = thing.Name().starts_with("IconButtonDragable");
        // A microphone is always held. Of the other things two in three are tapped, and the rest
        // get one of the five gestures.
        auto& [how, by, frames] = AnyOf(isMicrophone ? holds : Dice(3) ? taps : gestures);
        // The first finger comes down at frame 0, the second up to 11 frames later.
        int down = i * Dice(12);
        hand.push_back({thing.box.Centre(), by, down, down + frames});
        step += (i ? " and " : "") + std::string(how) + " " + thing.Name() + " \"" + thing.text + "\"";
    }
    Note(step);

    auto& input = learner->stage.input;
    // The finger that goes up last decides. With one held from 0 to 90 and one tapping from 7 to
    // 8, this is 90.
    int last = std::ranges::max(hand, {}, &Finger::up).up;
    for (int frame = 0; frame <= last; ++frame) {
        for (int i = 0; i < fingers; ++i) {
            auto& [from, by, down, up] = hand[size_t(i)];
            // A drag that comes down at frame 7 and takes 10 frames has way 0 at frame 7, 0.5 at
            // 12 and 1 at 17. Comparing with 0 and 1 is exact, as the numerator is then 0 or equal
            // to the denominator. Before 7 it is negative and after 17 above 1, where nothing
            // matches.
            float way = float(frame - down) / float(up - down);
            // Asked at the moment of touching and not in the plan, because the page or the account
            // may have changed since.
            if (way == 0 && !IsLeftAlone(input.NodeAt(from))) input.Down(i, from);
            if (way > 0 && way < 1) input.Move(i, from + by * way);
            if (way == 1) input.Up(i, from + by);
        }
        learner->Advance();
    }
}

void RandomWalk::TypeSomething() {
    // Without a focused field the deed passes without a note.
    if (!learner->stage.input.focus.Get()) return;
    auto text = AnyOf<std::string>(
        {"a", "coffee", "¿Qué? 🙂", "I don't know what to say, but I say it all the same"});
    Note("types " + text);
    learner->Type(text);
    if (Dice(2)) learner->Press(Engine::Key::Enter);
}

// Schedules no end. After Begin answers therefore stay late until something else takes the
// network's place, while LoseNetwork sets a time for it.
void RandomWalk::SlowDown() {
    learner->slow.longest = AnyOf<double>({0.3, 1, 4});
    learner->device.http.network = &learner->slow;
}

void RandomWalk::LoseNetwork() {
    auto seconds = AnyOf<float>({0.3f, 3, 60});
    // Negative, so that they can't be mistaken for a status or for 0, which means no connection.
    // `slow` is in the list twice and so makes up a third of the outages.
    constexpr int silent = -1, slow = -2;
    int status = AnyOf<int>({silent, slow, slow, 0, 500, 503});
    std::string how = status == silent ? "no answer"
                      : status == slow ? "late answers"
                      : status         ? std::to_string(status)
                                       : "no connection";
    Note("gets " + how + " for " + std::to_string(seconds) + " s");
    if (status == silent)
        learner->LoseServer();
    else if (status == slow)
        SlowDown();
    else
        learner->device.http.network = &learner->refusal;
    // The status is captured by value, because the answers are made long after this method has
    // returned.
    learner->refusal.otherwise = [status](auto&) {
        return Engine::HttpResponse{.status = status, .error = status ? "" : "Connection refused"};
    };
    // The new Lifetime takes the place of the one from an outage that is still going on, so each
    // outage has its own end. If 0.3 s follow upon 60 s, the network is back after 0.3 s.
    learner->scheduler.After(outage.emplace(), seconds, [&] { learner->ServerIsBack(); });
}

/// Also several times in a row, with a glance at the phone in between.
void RandomWalk::PutAway() {
    for (int times = AnyOf<int>({1, 1, 2, 4}); times > 0; --times) {
        auto seconds = AnyOf<double>({1, 20, 600, 600, 8 * 3600});
        Note("does something else for " + std::to_string(int(seconds)) + " s");
        learner->PutAway(seconds);
        learner->Advance(AnyOf<float>({0, 0.3f, 2, 6}));
    }
    // CloseApp waits for this moment. It is counted from the end of the last break, so several
    // breaks in a row don't add up.
    allIsAnswered = Now() + 5;
}

/// Systems may deliver it twice.
void RandomWalk::OpenLink() {
    // Drawn once, before the loop, so that a second delivery brings the very same link. No time
    // passes between the two.
    std::string link = AnyLink();
    for (int times = Dice(3) ? 1 : 2; times > 0; --times)
        learner->device.links.opened.Fire(link);
}

/// Not while tokens that were exchanged before a break may still be on their way: without them, nobody can
/// stay signed in.
void RandomWalk::CloseApp() {
    // Waits only for what is left: at 103 with everything answered by 105, it is 2 seconds.
    if (Now() < allIsAnswered) learner->Advance(float(allIsAnswered - Now()));
    // In a third of the cases a link arrives just before the end, so the app may be closed in the
    // middle of following it.
    if (Dice(3) == 0) {
        OpenLink();
        learner->Advance(AnyOf<float>({0, 0, 0.1f, 1}));
    }
    Reopen(Dice(3) ? "" : AnyLink());
}

// Puts a new phone in the old one's place, while the sandbox with its accounts stays. References
// to the old phone or its parts are invalid afterwards.
void RandomWalk::Reopen(const std::string& link) {
    Note("closes and opens the app");
    // Log and requests have to be saved here, as they go with the old phone.
    std::ranges::copy(learner->Errors(), std::back_inserter(errors));
    std::ranges::copy(learner->device.http.Requests(), std::back_inserter(sent));
    // The timer of an outage runs on the old phone's scheduler and has to go before it.
    outage.reset();
    allIsAnswered = 0;
    // Otherwise an exercise of the same session, seen after the start, would count the one on the
    // closed app's screen as done.
    exercise.clear();
    auto later = std::make_unique<Phone>(sandbox);
    // The old phone must still exist here, so it is replaced only after this. The link has to be
    // in place before Open, which starts the app.
    later->TakeOver(*learner);
    later->device.links.launch = link;
    learner = std::move(later);
    learner->Open();
}

/// Some were opened before.
std::string RandomWalk::AnyLink() {
    // Three links in four are new. An old one may have been used already or belong to either
    // learner.
    if (links.empty() || Dice(4)) return NewLink(Somebody());
    Note("has an old link");
    return AnyOf(links);
}

std::string RandomWalk::NewLink(const std::string& who) {
    Note("has a link of " + who);
    return links.emplace_back(learner->ResetLinkOf(who));
}

/// Who has an account.
std::string RandomWalk::Somebody() {
    // The owner's account may have been deleted during the storm, and then the guest is the only
    // choice. Theirs can't go that way, since IsLeftAlone keeps fingers off the button.
    return Dice(2) && !sandbox.AccountOf(owner).empty() ? owner : guest;
}

// ---- What is seen of it

std::string RandomWalk::SignedIn() const {
    auto& user = learner->container.Get<LoginState>()->User().Get();
    // Goes by the accounts that the sandbox still has, so somebody whose account is deleted counts
    // as nobody.
    for (auto& known : sandbox.Learners())
        if (user && known.email == user->email) return known.key;
    return {};
}

void RandomWalk::Follow() {
    FollowSession();
    FollowAnswers();
}

/// Only that of a deleted account may end by itself.
void RandomWalk::FollowSession() {
    if (learner->Root().GetInChildren<UI::PopupLogin>().empty()) return;
    auto email = learner->Preferences().lastKnownEmail.Get().value_or("");
    // A deleted account is no longer among the learners, so its end isn't noted.
    if (std::ranges::any_of(sandbox.Learners(), [&](auto& known) { return known.email == email; }))
        endedSessions.insert(email);
}

/// Who sees the next exercise has done the one before.
void RandomWalk::FollowAnswers() {
    auto* shown = learner->ExerciseShown();
    std::string now = shown && shown->Results() ? *shown->Results()->sessionItemId : "";
    if (now == exercise) return;
    // The session is what stands before the first hyphen: "7-2" belongs to "7".
    auto session = [](auto& id) { return id.substr(0, id.find('-')); };
    // From "" to "7-1" a lesson begins and its student is noted. From "7-1" to "7-2" the first
    // exercise is done and has to reach the backend. From "7-2" to "" nothing is added, because a
    // learner who leaves the lesson gets there too.
    if (session(now) != session(exercise))
        student = SignedIn();
    else if (!exercise.empty())
        answers.emplace(exercise, student);
    exercise = now;
}

/// Those of others wait until they are back.
std::vector<std::string> RandomWalk::LostAnswers() const {
    auto lost = answers;
    // Goes by what the sandbox has received. The phone's own requests include those that never
    // arrived.
    for (auto& request : sandbox.Requests("/exercise"))
        if (auto result = Model::FromJson<Model::ExerciseRequest>(request.body)->results)
            lost.erase(*result->sessionItemId);
    std::erase_if(lost, [now = SignedIn()](auto& answer) { return answer.second != now; });
    auto ids = std::views::keys(lost);
    return {ids.begin(), ids.end()};
}

// Learns from the sandbox whose token is whose, then goes through the phone's requests in the
// order they were sent. The first to send a body or to name a session owns it, and anybody else
// who does so later is a stray.
std::set<std::string> RandomWalk::Strays() const {
    std::map<std::string, std::string> learners; // by what their requests carry
    for (auto& request : sandbox.Requests())
        if (!request.learner.empty()) learners[request.Header("Authorization")] = request.learner;
    // Closed phones come first and the present one last. The order matters, because `reader` is
    // whoever asked for a dashboard most recently.
    auto requests = sent;
    std::ranges::copy(learner->device.http.Requests(), std::back_inserter(requests));

    std::set<std::string> strays;
    std::string reader;                              // of the last dashboard
    std::map<std::string, std::string> lessons;      // their sessions, and who began them
    std::map<const std::string*, std::string> calls; // and who made them: each attempt sends the same bytes
    for (auto& request : requests) {
        std::string sender = learners[std::string(request.headers.Get("Authorization"))];
        // A token that never reached the backend has no known owner, so nothing can be said about
        // its request.
        if (sender.empty()) continue;
        std::string path = request.address.substr(request.address.rfind('/'));
        if (path.find("dashboard") != std::string::npos) reader = sender;
        if (path == "/start-exercise" && sender != reader)
            strays.insert("A lesson from the page of " + reader + " is begun by " + sender);
        if (!request.body) continue;
        // emplace leaves an existing entry as it is, so this is the first sender however often the
        // body is sent. The copies in `requests` keep the bodies alive, so no address can come to
        // stand for another one.
        auto& caller = calls.emplace(request.body.get(), sender).first->second;
        if (sender != caller)
            strays.insert("What " + caller + " sent to " + path + " is sent again by " + sender);
        std::string session = MemberOf(*request.body, "sessionId");
        if (session.empty()) continue;
        auto& student = lessons.emplace(session, sender).first->second;
        if (sender != student) strays.insert(path + " for a lesson of " + student + " comes from " + sender);
    }
    // Also finds changes that can't be told from the phone's requests.
    std::string settings = sandbox.AccountOf(guest, false);
    if (settings != settingsOfGuest)
        strays.insert("The account of " + guest + " has changed from " + settingsOfGuest + " to " + settings);
    return strays;
}

std::vector<std::string> RandomWalk::Faults() const {
    // Searched for anywhere in a line. "status 0" and "status 503" are expected, "status 404"
    // isn't: a 404 is only accepted for the two calls named here.
    static const std::regex expected(
        "404: Error calling Exercise|" // a result that had arrived comes again, but its lesson is over
        "401: Error calling|"          // a token has expired, a link is old, or a password was made up
        "404: Error calling ForgotPassword|"
        "(ApiException|status|failed:) [05]|HTTP (socket )?error|Connection refused|[Tt]imed? ?out|"
        "came to no end|just failed to load|No next item|TrackPopupError|TrackMissingImage|_fail");
    auto faults = errors;
    std::ranges::copy(learner->Errors(), std::back_inserter(faults));
    std::erase_if(faults, [](auto& line) { return std::regex_search(line, expected); });
    return faults;
}

// ---- The calm

bool RandomWalk::IsInTest() {
    auto scene = learner->ActiveScene();
    return scene == Scene::StartingLevelScene || scene == Scene::StartingLevelSceneV2 ||
           scene == Scene::ExerciseSceneSltV4 || learner->FlowIsOpen();
}

bool RandomWalk::IsOnDashboard() {
    auto scene = learner->ActiveScene();
    return scene == Scene::DashboardScene || scene == Scene::PersonalizedDashboardScene;
}

void RandomWalk::GoOn() {
    // Before the server is back, so that no timer of the storm is left to interfere.
    outage.reset();
    learner->ServerIsBack();
    Note("only wants to go on");
    if (learner->Sees("El servicio está en pausa")) Reopen();
    if (Dice(2)) ComeByLink();
    if (learner->stage.input.focus.Get()) learner->Press(Engine::Key::Escape);
    Reach("the dashboard", [&] { return IsOnDashboard(); });
    // Ends on the splash without starting the lesson. Reach asks for the goal before each Step,
    // which matters here because OpenLesson taps the same button.
    Reach("the next lesson", [&] {
        auto splashes = learner->Root().GetInChildren<UI::ScreenLessonStartBase>();
        return !splashes.empty() && splashes.back()->IsReady() && learner->CanTap("¡Vamos!");
    });
}

/// To a page of their own. Nothing of before lies over it.
void RandomWalk::ComeByLink() {
    std::string who = Somebody();
    learner->device.links.opened.Fire(NewLink(who));
    // Without the wait, a learner who is already on their dashboard would seem to have arrived
    // before the app has followed the link.
    learner->Advance(5); // the page before may look like theirs
    auto isThere = [&] {
        if (learner->ActiveScene() == Scene::SceneChanger) learner->TapAny({"Reintentar"}); // the app's start
        return SignedIn() == who && (IsOnDashboard() || IsInTest()) && WhatLiesOverThePage().empty();
    };
    if (!learner->Await(isThere, 60)) Fail("The link of " + who + " leads to no free page of theirs");
}

void RandomWalk::Fail(const std::string& problem) {
    throw std::runtime_error(problem + ". Signed in: " + SignedIn() +
                             ". Over the page:" + WhatLiesOverThePage() + "\n" + learner->Describe());
}

/// Popups, sheets and rings.
std::string RandomWalk::WhatLiesOverThePage() {
    std::string names;
    auto look = [&](auto things) {
        for (auto* thing : things) {
            // What the start has shown may still stand on its page, which has slid away.
            auto seen = thing->node.rect.BoundsIn(learner->Root().rect).Intersect(learner->Root().rect.Box());
            if (thing->IsShown() && !seen.Empty()) names += " " + thing->node.name;
        }
    };
    look(learner->Root().GetInChildren<UI::Overlay>());
    look(learner->Root().GetInChildren<UI::Spinner>());
    return names;
}

// Lets the app run for up to 3 seconds at a time until the goal is reached or Step has done
// something. Rounds in vain are counted: 0, 1 and 2 look around, 3 tries to go back, and so on in
// fours. It gives up after more than 40 of them in a row, or after 900 seconds by the phone's
// clock.
void RandomWalk::Reach(const std::string& goal, const std::function<bool()>& isThere) {
    constexpr float longest = 900;
    constexpr int everywhere = 40;
    double end = learner->device.clock.Steady() + longest;
    for (int inVain = 0; !isThere(); ++inVain) {
        if (learner->Await([&] { return isThere() || Step(); }, 3))
            inVain = 0;
        else if (inVain % 4 < 3 || !GoBack())
            LookAround(inVain);
        if (inVain > everywhere || learner->device.clock.Steady() > end) Fail("There is no way to " + goal);
        // Step can finish exercises, and these have to be known to LostAnswers as well.
        FollowAnswers();
    }
}

/// First up the page, then down.
void RandomWalk::LookAround(int looks) {
    learner->DragFrom({0, 0}, {0, looks < 10 ? -300.f : 200.f});
    learner->Advance(1);
}

/// Out of what lies over a dashboard. Nobody leaves a lesson.
bool RandomWalk::GoBack() {
    return learner->ActiveScene() != Scene::ExerciseScene && learner->TapAny({"Exit", "Back", "Ahora no"});
}

// Does at most one thing and says whether it did, which is what Reach counts by. Dialogs come
// first, as they may lie over any of the pages handled below.
bool RandomWalk::Step() {
    FollowSession();
    if (learner->TapAny({"Reintentar", "Aceptar", "Entendido", "Cancelar"})) return true;
    if (IsOnDashboard()) return OpenLesson();
    if (learner->ActiveScene() == Scene::SignupScene) return LogIn();
    return IsInTest() ? learner->GoOn() || learner->Step() : StepInLesson();
}

/// The guest does, from wherever the way to an account was left.
bool RandomWalk::LogIn() {
    // This link marks the login form. Anywhere else one tap leads nearer to it, and the next Step
    // looks again.
    if (!learner->CanTap("¿Olvidaste tu contraseña?"))
        return learner->TapAny({"Ya tengo una cuenta", "Salir", "Back"});
    auto who = sandbox.LearnerNamed(guest);
    Note(who.key + " logs in");
    learner->Fill("Correo electrónico", who.email);
    learner->Fill("Contraseña", who.password);
    learner->TestStage::Tap("Iniciar sesión"); // above the keyboard or not
    return true;
}

/// What can be said is said, as far as the talk has come. Other exercises end by themselves, once something
/// could be done there.
bool RandomWalk::StepInLesson() {
    if (learner->Microphone() && learner->Speak()) return true;
    if (learner->TapAny({"Ver palabras útiles", "Empezar a conversar"}) || learner->GoOn()) return true;
    if (!learner->Root().GetInChildren<UI::ScreenRating>().empty()) return learner->TapAny({"Exit"});
    auto* exercise = learner->ExerciseShown();
    // An exercise that offers nothing to do isn't skipped. Step then returns false, and if that
    // never changes, Reach fails instead of hiding it.
    if (!exercise || !exercise->CanBeSkipped() || !CanBeAnswered(*exercise)) return false;
    exercise->SkipCorrect();
    learner->Advance(0.5f);
    return true;
}

/// By something else than the way back.
bool RandomWalk::CanBeAnswered(const UI::ScreenExerciseBase& exercise) {
    if (exercise.ExerciseModeType() == Model::ExerciseModeType::RoleplayBot)
        return false; // has its microphone
    if (!learner->stage.input.Enabled()) return false;
    return learner->stage.input.focus.Get() || std::ranges::any_of(learner->Things(), [](auto& thing) {
               return thing.touchable && thing.Name() != "Back";
           });
}

bool RandomWalk::OpenLesson() {
    if (learner->TapAny({nextDay, nextWeek, "Ver todo mi programa", "Continuar", "¡Vamos!", "Escuchando"}))
        return true;
    auto* next = learner->ActiveScene() == Scene::DashboardScene ? NextOfCourses() : learner->NextLesson();
    if (!next) return false;
    // A card that is covered or scrolled out of sight isn't hit at its centre. Returning false
    // makes Reach scroll and try again.
    auto* hit = learner->stage.input.NodeAt(next->rect.CanvasCentre());
    if (!hit || !hit->IsWithin(*next)) return false;
    learner->Tap(*next);
    return true;
}

/// The open course's button, or else a course.
Engine::Node* RandomWalk::NextOfCourses() {
    Engine::Node* next = nullptr;
    for (auto* card : learner->Root().GetInChildren<UI::CourseViewDashboard>()) {
        if (card->CourseCompleted()) continue;
        // An open course wins even behind closed ones: of done, closed and open it is the third,
        // of done, closed and closed the second. With all courses done there is none.
        if (card->CourseExpanded()) return &card->StartButton().node;
        if (!next) next = &card->node;
    }
    return next;
}

} // namespace Tavro
