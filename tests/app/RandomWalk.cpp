#include "RandomWalk.h"

#include "dashboard/classic/CourseViewDashboard.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "lesson/screens/ScreenRating.h"

namespace Tavro {

using Engine::Vec2;

// ---- The storm

void RandomWalk::Storm(int deeds) {
    struct Deed {
        int share; ///< of a hundred
        std::function<void()> act;
    };
    const std::vector<Deed> possible = {{62, [&] { TouchSomething(1); }}, {20, [&] { TouchSomething(2); }},
                                        {8, [&] { TypeSomething(); }},    {5, [&] { LoseNetwork(); }},
                                        {4, [&] { PutAway(); }},          {1, [&] { CloseApp(); }}};
    for (int i = 0; i < deeds; ++i) {
        int lot = Dice(100);
        auto deed = std::ranges::find_if(possible, [&](auto& deed) { return (lot -= deed.share) < 0; });
        deed->act();
        FollowAnswers();
        learner->Advance(AnyOf<float>({0, 0, 0.1f, 0.3f, 0.3f, 1, 1, 4}));
        FollowAnswers();
    }
}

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

/// What would lead away from the walk's subject.
static bool IsLeftAlone(Engine::Node* hit) {
    static const std::set<std::string> others = {"Cerrar sesión", "Eliminar mi cuenta", "Idioma de la app"};
    auto* button = hit ? hit->GetInParents<UI::ButtonBase>() : nullptr;
    return button && std::ranges::any_of(button->node.GetInChildren<Engine::Label>(),
                                         [](auto* label) { return others.contains(label->Text()); });
}

/// Taken each time, these would end every lesson at once.
static bool LeadsAway(const Engine::TestStage::Thing& thing) {
    return thing.Name() == "Back" || thing.Name() == "Exit" || thing.text == "Cerrar la conversación";
}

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
        if (LeadsAway(thing) && Dice(8)) thing = AnyOf(things);
        bool isMicrophone = thing.Name().starts_with("IconButtonDragable");
        auto& [how, by, frames] = AnyOf(isMicrophone ? holds : Dice(3) ? taps : gestures);
        int down = i * Dice(12);
        hand.push_back({thing.box.Centre(), by, down, down + frames});
        step += (i ? " and " : "") + std::string(how) + " " + thing.Name() + " \"" + thing.text + "\"";
    }
    Note(step);

    auto& input = learner->stage.input;
    int last = std::ranges::max(hand, {}, &Finger::up).up;
    for (int frame = 0; frame <= last; ++frame) {
        for (int i = 0; i < fingers; ++i) {
            auto& [from, by, down, up] = hand[size_t(i)];
            float way = float(frame - down) / float(up - down);
            if (way == 0 && !IsLeftAlone(input.NodeAt(from))) input.Down(i, from);
            if (way > 0 && way < 1) input.Move(i, from + by * way);
            if (way == 1) input.Up(i, from + by);
        }
        learner->Advance();
    }
}

void RandomWalk::TypeSomething() {
    if (!learner->stage.input.focus.Get()) return;
    auto text = AnyOf<std::string>(
        {"a", "coffee", "¿Qué? 🙂", "I don't know what to say, but I say it all the same"});
    Note("types " + text);
    learner->Type(text);
    if (Dice(2)) learner->Press(Engine::Key::Enter);
}

void RandomWalk::LoseNetwork() {
    auto seconds = AnyOf<float>({0.3f, 3, 60});
    constexpr int silent = -1;
    int status = AnyOf<int>({silent, 0, 500, 503});
    std::string how = status == silent ? "no answer" : status ? std::to_string(status) : "no connection";
    Note("gets " + how + " for " + std::to_string(seconds) + " s");
    if (status == silent)
        learner->LoseServer();
    else
        learner->device.http.network = &learner->refusal;
    learner->refusal.otherwise = [status](auto&) {
        return Engine::HttpResponse{.status = status, .error = status ? "" : "Connection refused"};
    };
    learner->scheduler.After(outage.emplace(), seconds, [&] { learner->ServerIsBack(); });
}

void RandomWalk::PutAway() {
    Note("does something else");
    learner->stage.SetFocus(false);
    learner->device.clock.Advance(AnyOf<double>({1, 30, 600}));
    learner->stage.SetFocus(true);
}

void RandomWalk::CloseApp() {
    Note("closes the app");
    std::ranges::copy(learner->Errors(), std::back_inserter(errors));
    outage.reset();
    exercise.clear();
    auto later = std::make_unique<Phone>(sandbox);
    later->TakeOver(*learner);
    later->device.clock.SetUtc(learner->device.clock.Utc());
    learner = std::move(later);
    learner->Open();
    learner->FollowLessons();
}

// ---- What is seen of it

void RandomWalk::Note(std::string step) {
    char time[20];
    std::snprintf(time, sizeof time, "%8.2f  ", learner->device.clock.Steady());
    steps.push_back(time + step);
    if (steps.size() > 25) steps.pop_front();
}

std::string RandomWalk::Steps() const {
    std::string lines;
    for (auto& step : steps)
        lines += step + "\n";
    return lines;
}

/// Who sees the next exercise has done the one before.
void RandomWalk::FollowAnswers() {
    auto* shown = learner->ExerciseShown();
    std::string now = shown && shown->Results() ? *shown->Results()->sessionItemId : "";
    if (now == exercise) return;
    auto session = [](auto& id) { return id.substr(0, id.find('-')); };
    if (!exercise.empty() && session(now) == session(exercise)) answers.insert(exercise);
    exercise = now;
}

std::vector<std::string> RandomWalk::LostAnswers() const {
    auto lost = answers;
    for (auto& request : sandbox.Requests("/exercise"))
        if (auto result = Model::FromJson<Model::ExerciseRequest>(request.body)->results)
            lost.erase(*result->sessionItemId);
    return {lost.begin(), lost.end()};
}

std::vector<std::string> RandomWalk::Faults() const {
    static const std::regex expected(
        "404: Error calling Exercise|" // a result that had arrived comes again, but its lesson is over
        "(ApiException|status|failed:) 5|HTTP (socket )?error|Connection refused|[Tt]imed? ?out|"
        "just failed to load|No next item|TrackPopupError|TrackMissingImage|_fail");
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
    outage.reset();
    learner->ServerIsBack();
    Note("only wants to go on");
    if (learner->stage.input.focus.Get()) learner->Press(Engine::Key::Escape);
    Reach("the dashboard", [&] { return IsOnDashboard(); });
    Reach("the next lesson", [&] {
        auto splashes = learner->Root().GetInChildren<UI::ScreenLessonStartBase>();
        return !splashes.empty() && splashes.back()->IsReady() && learner->CanTap("¡Vamos!");
    });
}

void RandomWalk::Reach(const char* goal, const std::function<bool()>& isThere) {
    constexpr float longest = 900;
    constexpr int everywhere = 40;
    double end = learner->device.clock.Steady() + longest;
    for (int inVain = 0; !isThere(); ++inVain) {
        if (learner->Await([&] { return isThere() || Step(); }, 3))
            inVain = 0;
        else if (inVain % 4 < 3 || !GoBack())
            LookAround(inVain);
        if (inVain > everywhere || learner->device.clock.Steady() > end)
            throw std::runtime_error("There is no way to " + std::string(goal) + "\n" + learner->Describe());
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

bool RandomWalk::Step() {
    if (learner->TapAny({"Reintentar", "Aceptar", "Entendido", "Cancelar"})) return true;
    if (IsOnDashboard()) return OpenLesson();
    return IsInTest() ? learner->GoOn() || learner->Step() : StepInLesson();
}

/// What can be said is said, as far as the talk has come. Other exercises end by themselves, once something
/// could be done there.
bool RandomWalk::StepInLesson() {
    for (auto microphone : {"IconButtonDragableLargeSpeak", "IconButtonDragableRedMicrophone"}) {
        if (!learner->CanTap(microphone)) continue;
        learner->Hold(microphone, 1.5f);
        return true;
    }
    if (learner->TapAny({"Ver palabras útiles", "Empezar a conversar"}) || learner->GoOn()) return true;
    if (!learner->Root().GetInChildren<UI::ScreenRating>().empty()) return learner->TapAny({"Exit"});
    auto* exercise = learner->ExerciseShown();
    if (!exercise || !exercise->CanBeSkipped() || !CanBeAnswered(*exercise)) return false;
    exercise->SkipCorrect();
    learner->Advance(0.5f);
    return true;
}

/// By something else than the way back.
bool RandomWalk::CanBeAnswered(const UI::ScreenExerciseBase& exercise) {
    if (exercise.ExerciseModeType() == Model::ExerciseModeType::RoleplayBot)
        return false; // has its microphone
    return learner->stage.input.focus.Get() || std::ranges::any_of(learner->Things(), [](auto& thing) {
               return thing.touchable && thing.Name() != "Back";
           });
}

bool RandomWalk::OpenLesson() {
    if (learner->TapAny({nextDay, nextWeek, "Ver todo mi programa", "Continuar", "¡Vamos!", "Escuchando"}))
        return true;
    auto* next = learner->ActiveScene() == Scene::DashboardScene ? NextOfCourses() : learner->NextLesson();
    if (!next) return false;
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
        if (card->CourseExpanded()) return &card->StartButton().node;
        if (!next) next = &card->node;
    }
    return next;
}

} // namespace Tavro
