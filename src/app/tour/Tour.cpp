#include "app/tour/Tour.h"

#include "dashboard/classic/DashboardController.h"
#include "dashboard/personalised/PersonalizedDashboardController.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "devtools/touches/TouchIndicatorsCheck.h"
#include "engine/text/Markup.h"
#include "lesson/FlowExerciseController.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "session/ApplicationStateSignals.h"
#include "session/state/DashboardState.h"
#include "session/state/PersonalizedDashboardState.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro {

namespace fs = std::filesystem;

/// Everything has come to rest by then, and the player hasn't gone on yet.
static constexpr float untilRest = 6;
static constexpr float playersWait = 6.5f;
static constexpr float longestStay = 120;
static constexpr float step = 0.1f;

Tour::Tour(const std::string& backend, fs::path folder) : phone(backend), folder(fs::absolute(folder)) {}

Tour::~Tour() = default;

void Tour::AskForStars() {
    phone.device.store.Set("KeyShowRatingScreen", 4);
}

void Tour::Take(const std::string& email, const std::string& password) {
    fs::create_directories(folder);
    for (auto& old : fs::directory_iterator(folder))
        if (old.path().extension() == ".png") fs::remove(old);
    Open();
    try {
        LogIn(email, password);
        PlayLesson();
    } catch (const std::exception&) {
        Save("problem");
        throw;
    }
}

// ---- The way

/// A debug build, since only that has the player; but it looks like the product.
void Tour::Open() {
    phone.Build(debugBuild);
    phone.Open();
    phone.Preferences().shouldShowDebugSkip = false;
    phone.container.Get<UI::TouchIndicatorsCheck>()->ToggleTouchIndicators();

    // From now on both hear where the learner is.
    player = phone.container.Get<UI::DebugAutoPlayer>();
    auto& signals = *phone.container.Get<ApplicationStateSignals>();
    auto follow = [this](auto& dashboard) {
        isSplashOpen = [dashboard] { return dashboard && dashboard->IsLessonScreenReady(); };
    };
    signals.dashboardLoadedSignal.Subscribe(life, follow);
    signals.personalizedDashboardLoadedSignal.Subscribe(life, follow);
    signals.initialExerciseSceneLoadedSignal.Subscribe(life, [this](auto& begun) { lesson = begun; });
}

void Tour::LogIn(const std::string& email, const std::string& password) {
    if (!phone.WaitFor("Ya tengo una cuenta")) throw std::runtime_error("There is no get-started screen");
    Advance(untilRest);
    Save("get-started");
    phone.FillLogin(email, password);
    Advance(1);
    Save("login");
    phone.Tap("Iniciar sesión");
}

void Tour::PlayLesson() {
    WaitUntil("the dashboard", [&] { return WhereNow().name == "dashboard"; });
    Advance(untilRest);
    Save("dashboard");
    int done = LessonsDone();

    auto& preferences = phone.Preferences();
    preferences.autoPlayExercises.Set(true);
    preferences.autoPlayExerciseSkipTime.Set(playersWait);
    preferences.autoPlayDashboardSkipTime.Set(playersWait);
    player->SetAutoplayState(nullptr);
    FollowPlayer();
    player->StopAutoplay();
    if (LessonsDone() != done + 1)
        throw std::runtime_error("The lesson isn't counted: " + std::to_string(LessonsDone()) + " are done");
}

/// Until it is back from a lesson.
void Tour::FollowPlayer() {
    Place place = WhereNow();
    float stay = untilRest; // this one is saved already
    for (bool wasInLesson = false; !wasInLesson || place.name != "dashboard" || stay < untilRest;) {
        Advance(step);
        Place now = WhereNow();
        float before = now == place ? stay : 0;
        stay = before + step;
        place = now;
        wasInLesson |= lesson && !place.item.empty();
        if (before < untilRest && stay >= untilRest && !place.name.empty()) Save(place.name);
        if (stay > longestStay) throw std::runtime_error("The way ends here: " + place.name);
    }
}

// ---- Where it is

/// "LessonEndPD" as "lesson-end-pd".
static std::string FileName(std::string_view typeName) {
    std::string name;
    bool wasUpper = true;
    for (char c : typeName) {
        bool upper = c >= 'A' && c <= 'Z';
        if (upper && !wasUpper) name += '-';
        name += upper ? char(c - 'A' + 'a') : c;
        wasUpper = upper;
    }
    return name;
}

Tour::Place Tour::WhereNow() {
    Scene scene = phone.ActiveScene();
    if (scene == Scene::DashboardScene || scene == Scene::PersonalizedDashboardScene)
        return {isSplashOpen() ? "splash" : "dashboard", {}};
    if (scene != Scene::ExerciseScene || !lesson || !lesson->CurrentScreen()) return {};
    UI::Screen& screen = *lesson->CurrentScreen();
    auto* exercise = dynamic_cast<UI::ScreenExerciseBase*>(&screen);
    constexpr std::string_view prefix = "Screen";
    return {FileName(std::string_view(screen.node.name).substr(prefix.size())),
            exercise ? exercise->Results()->sessionItemId.OrEmpty() : std::string()};
}

/// As the backend told last.
int Tour::LessonsDone() {
    auto done = [](auto& lessons) {
        return int(std::ranges::count_if(
            lessons, [](auto& lesson) { return lesson->status == Model::LessonStatus::Completed; }));
    };
    auto& programme = *phone.container.Get<PersonalizedDashboardState>();
    if (programme.IsInPD()) {
        auto today = programme.GetPracticeDayLessons(); // days are equally long
        return programme.GetPracticeDayNumber() * int(today.size()) + done(today);
    }
    int all = 0;
    for (auto& goal : phone.container.Get<DashboardState>()->Goals()) {
        for (auto& course : goal->courses)
            all += done(course->lessons);
    }
    return all;
}

// ---- Time, log, pictures

void Tour::WaitUntil(const char* what, const std::function<bool()>& condition) {
    for (float waited = 0; !condition(); waited += step) {
        if (waited > longestStay) throw std::runtime_error(std::string("Waited in vain for ") + what);
        Advance(step);
    }
}

void Tour::Advance(float seconds) {
    phone.Advance(seconds);
    auto errors = phone.Errors();
    if (!errors.empty())
        throw std::runtime_error("The log has an error: " + Engine::ParseMarkup(errors[0], {}).text);
}

void Tour::Save(const std::string& name) {
    std::string number = std::to_string(pictures.size() + 1);
    if (number.size() < 2) number.insert(0, "0");
    pictures.push_back(phone.Shot(folder / (number + "-" + name + ".png")));
}

} // namespace Tavro
