/*
 * Leads a learner through the app and saves numbered pictures of what is met on the way. Open
 * starts the app once; the other steps tap buttons or let the auto player act, and then wait.
 * WaitUntil is the heart of it: it moves time in small steps, asks WhereNow what is in front, and
 * saves a picture when a kind of place comes to rest for the first time. A logged error or a place
 * that never changes ends the tour with an exception.
 */
#include "app/tour/Tour.h"

#include "app/testing/QuestionnaireHands.h"
#include "dashboard/shared/ScrollViewBase.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "devtools/touches/TouchIndicatorsCheck.h"
#include "engine/text/Markup.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/screens/SkillBasedCompleted.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/WeekOneDashboard.h"
#include "session/state/DashboardState.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/overlays/Overlay.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro {

namespace fs = std::filesystem;

/// Everything has come to rest by then, also a dashboard that tells what a lesson has changed, and the player
/// hasn't gone on yet.
static constexpr float untilRest = 7;
// Must stay above untilRest: a page is pictured after 7 seconds and the player goes on after 8.5,
// which leaves 1.5 to spare.
static constexpr float playersWait = 8.5f;
// In seconds without a change of place, after which WaitUntil gives up.
static constexpr float longestStay = 120;
static constexpr float step = 0.1f;

// The path is made absolute at once, so a later change of the working directory doesn't move the
// pictures. Old PNG files go because numbering begins again at 01; other files stay.
Tour::Tour(const std::string& backend, fs::path folder) : phone(backend), folder(fs::absolute(folder)) {
    fs::create_directories(this->folder);
    for (auto& old : fs::directory_iterator(this->folder))
        if (old.path().extension() == ".png") fs::remove(old);
}

// ---- The way

/// A debug build, since only that has the player; but it looks like the product.
void Tour::Open() {
    // The player is set only once the app is open, so it also tells whether that has happened.
    // This lets SignUp and LogIn both call Open.
    if (player) return;
    phone.Build(debugBuild);
    phone.device.permissions.answers[Engine::Permission::Microphone] = Engine::PermissionAnswer::Granted;
    phone.Open();
    if (inEnglish) {
        auto& language = phone.container.Get<LocalizationContext>()->uiLanguage;
        // A subscription instead of a single Set, so that English returns when the app changes the
        // language later.
        language.Subscribe(life, [&language](auto&) { language.Set("en"); }); // learners begin with Spanish
    }
    phone.Preferences().shouldShowDebugSkip = false;
    phone.container.Get<UI::TouchIndicatorsCheck>()->ToggleTouchIndicators();
    player = phone.container.Get<UI::DebugAutoPlayer>(); // hears from now on where the learner is
    Rest();
}

void Tour::SignUp() {
    Open();
    QuestionnaireHands hands(phone);
    // The hands advance the phone directly, past WaitUntil, so the pictures of the questionnaire
    // come from here. Going through Tour's own Advance also checks the log on each page.
    hands.onArrival = [this] {
        Advance(1);
        Save("question");
    };
    phone.Tap(phone.Says("Get started"));
    hands.AnswerAll("Lucía", "lucia@example.com");
}

void Tour::LogIn(const std::string& email, const std::string& password) {
    Open();
    phone.FillLogin(email, password);
    Rest();
    phone.Tap(phone.Says("Log in"));
    // Rest has left the login screen in `place`, so this can't be true before the tap has led
    // somewhere.
    WaitUntil([this] { return place.isDashboard; });
    Rest();
}

void Tour::TakeTest() {
    Play();
    WaitUntil([this] { return phone.ActiveScene() == Scene::PersonalizedDashboardScene; });
    player->StopAutoplay();
}

void Tour::PlayLesson() {
    int done = LessonsDone();
    Play();
    // `place` may still be the dashboard from before the lesson. Without waiting for the exercise
    // scene first, the next wait would end at once.
    WaitUntil([this] { return phone.ActiveScene() == Scene::ExerciseScene; });
    WaitUntil([this] { return place.isDashboard; });
    // Stopped before resting, or the player would begin another lesson from the dashboard.
    player->StopAutoplay();
    if (LessonsDone() != done + 1)
        throw std::runtime_error("The lesson isn't counted: " + std::to_string(LessonsDone()) + " are done");
    Rest();
}

void Tour::PlayFirstWeek() {
    // Tested before each lesson, so nothing is played if the week is already finished.
    while (!phone.Sees(phone.Says("You finished your first week!")))
        PlayLesson();
    // The page after it comes from the backend.
    for (auto& button : {phone.Says("See my whole program"), std::string("Continuar")}) {
        phone.Tap(button);
        Rest();
    }
}

void Tour::LookIntoMenu() {
    // The order is the way through the menu: each button has to be on the page that the one before
    // it opened, and logging out comes last.
    for (auto& button : {std::string("Menu"), phone.Says("Settings"), phone.Says("Practice reminders"),
                         std::string("Back"), phone.Says("Log out")}) {
        phone.Tap(button);
        Rest();
    }
}

void Tour::Play() {
    auto& preferences = phone.Preferences();
    preferences.autoPlayExercises.Set(true);
    preferences.autoPlayExerciseSkipTime.Set(playersWait);
    preferences.autoPlayDashboardSkipTime.Set(playersWait);
    player->SetAutoplayState(nullptr);
}

// ---- Where it is

/// "ScreenLessonEndPD" as "lesson-end-pd".
static std::string FileName(std::string_view typeName) {
    if (constexpr std::string_view prefix = "Screen"; typeName.starts_with(prefix))
        typeName.remove_prefix(prefix.size());
    std::string name;
    // Starting as true keeps a hyphen from the front. A hyphen goes only before a capital that
    // follows something else, so a run of capitals stays together: "HTTPServer" becomes
    // "httpserver".
    bool wasUpper = true;
    for (char c : typeName) {
        bool upper = c >= 'A' && c <= 'Z';
        if (upper && !wasUpper) name += '-';
        name += upper ? char(c - 'A' + 'a') : c;
        wasUpper = upper;
    }
    return name;
}

static std::string KindOf(const UI::Screen& screen) {
    // Exercises are named by their mode and not their class, so each mode gets a picture of its
    // own.
    if (auto* exercise = dynamic_cast<const UI::ScreenExerciseBase*>(&screen))
        return FileName(Name(exercise->ExerciseModeType()));
    // The splash of such a lesson comes back at its end.
    bool isEnd = !screen.node.GetInChildren<UI::SkillBasedCompleted>().empty();
    return FileName(screen.ClassName()) + (isEnd ? "-end" : "");
}

// Looks at the node that a touch at the origin would hit and climbs its parents. Overlays are
// asked first because they cover pages, then dashboards, then other screens. While input is off,
// or when nothing known is found, the kind stays empty, which never counts as rest but still
// counts towards longestStay.
Tour::Place Tour::WhereNow() {
    auto& input = phone.stage.input;
    Engine::Node* touched = input.Enabled() ? input.NodeAt({}) : nullptr;
    if (!touched) return {};
    if (auto* sheet = touched->GetInParents<UI::Overlay>()) return {sheet, FileName(sheet->node.name)};
    if (auto* page = touched->GetInParents<UI::ScrollViewBase>()) return {page, KindOfDashboard(), true};
    if (auto* screen = touched->GetInParents<UI::Screen>()) return {screen, KindOf(*screen)};
    return {touched};
}

// The scene settles the first two cases. In the personalized dashboard a finishing text wins over
// the state, so a finished first week isn't called "first-week".
std::string Tour::KindOfDashboard() {
    if (phone.ActiveScene() == Scene::DashboardScene) return "courses";
    if (phone.ActiveScene() != Scene::PersonalizedDashboardScene) return "level-test";
    for (auto [text, kind] : {std::pair{"You finished your first week!", "finished-first-week"},
                              {"Go to the next week", "finished-week"},
                              {"Go to the next day", "finished-day"}})
        if (phone.Sees(phone.Says(text))) return kind;
    return phone.container.Get<PersonalizedDashboardState>()->IsInWeekOne() ? "first-week" : "programme";
}

/// As the backend told last.
int Tour::LessonsDone() {
    auto done = [](auto& lessons) {
        return int(std::ranges::count_if(
            lessons, [](auto& lesson) { return lesson->status == Model::LessonStatus::Completed; }));
    };
    auto& programme = *phone.container.Get<PersonalizedDashboardState>();
    // In the first week the step itself serves as the count.
    if (programme.IsInWeekOne()) return programme.WeekOneState()->step;
    if (programme.IsInPD()) {
        auto today = programme.GetPracticeDayLessons(); // days are equally long
        // Earlier days count in full. With day number 2, three lessons a day and one done today,
        // that is 2 * 3 + 1 = 7.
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

void Tour::Rest() {
    // Starts the count anew, so a place that was already quiet has to stay so for another 7
    // seconds.
    stay = 0;
    WaitUntil([this] { return !place.kind.empty() && stay >= untilRest; });
}

void Tour::WaitUntil(const std::function<bool()>& condition) {
    // The condition is tested before time moves, so it may hold at once, and then no picture is
    // taken.
    while (!condition()) {
        Advance(step);
        Place now = WhereNow();
        // Any change of place sets this back to zero. At 0.1 a step, a new place needs about 70
        // more steps to count as at rest.
        stay = now == place ? stay + step : 0;
        place = now;
        if (stay > longestStay) throw std::runtime_error("The way ends here: " + place.kind);
        bool isAtRest = !place.kind.empty() && stay >= untilRest;
        // insert reports false for a kind seen earlier, so each kind is saved here once in the
        // whole tour, however often it returns.
        if (isAtRest && kindsSeen.insert(place.kind).second) Save(place.kind);
    }
}

void Tour::Advance(float seconds) {
    phone.Advance(seconds);
    // Checked after every advance, so the tour stops close to the moment of the error. Only the
    // first one is told, with its markup taken out.
    auto errors = phone.Errors();
    if (!errors.empty())
        throw std::runtime_error("The log has an error: " + Engine::ParseMarkup(errors[0], {}).text);
}

void Tour::Save(const std::string& name) {
    // Padded to two digits so that names sort in order: the first is "01-question.png" if the
    // questionnaire begins the tour, and the tenth starts with "10".
    std::string number = std::to_string(pictures.size() + 1);
    if (number.size() < 2) number.insert(0, "0");
    pictures.push_back(phone.Shot(folder / (number + "-" + name + ".png")));
}

} // namespace Tavro
