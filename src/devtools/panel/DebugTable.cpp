/*
 * Builds the text-and-switch pages of the developers' panel, all with one class that is given a
 * pointer to the method that fills the page. Refresh throws the old rows away and calls that
 * method, which reads the current values from the injected services and adds rows through the
 * small helpers at the end. Rows therefore hold no state that must be kept in step: a change goes
 * to its service or preference, and the next Refresh reads it back. Buttons, steppers and inputs
 * get this by Then, while switches and choices pass their handler on as it is.
 */
#include "devtools/panel/DebugTable.h"

#include "client/HostResolver.h"
#include "core/settings/BuildSettings.h"
#include "devtools/panel/DebugRows.h"
#include "devtools/touches/TouchIndicatorsCheck.h"
#include "engine/device/Platform.h"
#include "engine/scene/Stage.h"
#include "engine/text/Ascii.h"
#include "engine/text/Label.h"
#include "model/service/Dashboard.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "model/service/WeekOneDashboard.h"
#include "onboarding/account/FinishedQuestionnaire.h"
#include "onboarding/account/SignupHandler.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"
#include "session/state/ExerciseState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {
namespace {

constexpr size_t logLines = 50; // more would take a while to set

/// "3 Travelling"
template<class R>
std::string IdAndName(const Model::Ref<R>& record, int R::*id) {
    // The id comes as a member pointer because records name it differently, such as Goal::id and
    // Lesson::lessonId. A null record gives an empty text, which Value turns into "none".
    return record ? std::to_string((*record).*id) + " " + record->name.OrEmpty() : "";
}

} // namespace

DebugTable::DebugTable(Page page) : page(page) {}

void DebugTable::OnCreated() {
    DebugPage::OnCreated();
    // Signing in or out can change what a page shows. A page out of view skips the work, as it is
    // made anew when it comes into view. The subscription is tied to life, so it must not be given
    // a longer one while it captures this.
    loginState->User().Changes(life, [this](auto&) {
        if (Active()) Refresh();
    });
}

void DebugTable::Refresh() {
    // The old rows have to go first, since the page method only adds rows and would otherwise
    // repeat the whole list below itself.
    Rows().Target().DestroyChildren();
    (this->*page)();
}

// ---- The pages

void DebugTable::Actions() {
    // The handler ignores the switch's value, because the call flips the present state. The row
    // must start from the stored preference, or the two would run in opposite directions.
    Switch("Mark where fingers touch", preferences->shouldShowTouchIndicators.Get(),
           [this](bool) { touchIndicators->ToggleTouchIndicators(); });
    Switch("Skip button in lessons", preferences->shouldShowDebugSkip,
           [this](bool on) { preferences->shouldShowDebugSkip = on; });
    Switch("Second skip button in the level test", preferences->showAdditionSkipButton.Get(),
           [this](bool on) { preferences->showAdditionSkipButton.Set(on); });
}

void DebugTable::ExerciseState() {
    auto& state = *exerciseState;
    // Without an active lesson the page ends after this one row, so the lines below describe a
    // lesson that is under way.
    if (!state.activeLesson.Get()) return Value("Lesson", "none");
    Value("Goal", IdAndName(state.activeGoal.Get(), &Model::Goal::id));
    Value("Course", IdAndName(state.activeCourse.Get(), &Model::Course::id));
    Value("Lesson", IdAndName(state.activeLesson.Get(), &Model::Lesson::lessonId));
    Value("Session", state.SessionId().OrEmpty());
    Value("Study type", Name(state.studyType));
    Value("Exercise", state.exerciseItemId);
    Value("Exercise type", Name(state.exerciseModeType));
}

void DebugTable::Log() {
    // The names stand in the order of LogLevel, because the position is cast to the level and
    // back. A new level needs its name at the same place here.
    Choice("Lines of the level", {"Verbose (all)", "Debug", "Information", "Warning", "Error"},
           size_t(logLevel), [this](size_t level) {
               logLevel = LogLevel(level);
               // Choice doesn't rebuild the page by itself, so the handler does it to fetch the
               // lines of the new level.
               Refresh();
           });
    Button("Clear", [this] { logSink->ClearSink(); });
    auto lines = logSink->GetLines(logLevel);
    // Takes the lesser of the two, so a short or empty log never leads to an index outside it.
    size_t count = std::min(lines.size(), logLines);
    for (size_t i = 0; i < count; ++i)
        Rows().Text(Type::caption, lines[lines.size() - 1 - i].message);
}

void DebugTable::PD() {
    // Entry 0 is the backend's choice, so the named ones begin at 1.
    std::vector<std::string> raffle{"the backend's choice"};
    // The size of the list is the next number to ask for: with only the first entry in it, number
    // 1 is fetched and lands at index 1. An empty name ends the list, so positions equal raffle
    // numbers and can be stored as they are.
    while (!GetRaffleString(int(raffle.size())).empty())
        raffle.push_back(GetRaffleString(int(raffle.size())));
    Choice("New accounts get", raffle, size_t(preferences->pdRaffleOn.Get()),
           [this](size_t option) { preferences->pdRaffleOn.Set(int(option)); });
    auto& state = *personalizedDashboardState;
    Value("Version", authenticateUser->PersonalizedDashboardVersion());
    Value("Programme's level", state.GetActiveUserProgramLevel());
    Value("Practice day", state.GetPracticeDayNumber());
    // The row is left out when there is no state of the first week.
    if (auto week = state.WeekOneState()) Value("Step of the first week", week->step);
}

void DebugTable::Requests() {
    Input("Backend, from the next start on", hostResolver->RestBaseUrl(),
          [this](auto& address) { hostResolver->SetRestBaseUrl(address); });
    Input("Milliseconds before each request", std::to_string(preferences->debugNetworkDelay.Get()),
          [this](auto& text) {
              auto delay = ToNumber<int>(text);
              // Text that is no number, or a negative one such as -5, is dropped. As Input
              // refreshes afterwards, the field then shows the stored delay again.
              if (delay && *delay >= 0) preferences->debugNetworkDelay.Set(*delay);
          });
}

void DebugTable::Settings() {
    auto& settings = *buildSettings;
    auto& platform = node.stage.device.platform;
    Value("Version", settings.VersionLong());
    Value("Build", settings.versionBuild);
    Value("App", settings.productName + " (" + settings.bundleIdentifier + ")");
    Value("Debug mode", settings.isDebugMode ? "True" : "False");
    std::string maker = platform.Manufacturer();
    // The space is added only after a known maker, so that the row doesn't begin with a blank.
    if (!maker.empty()) maker += ' ';
    Value("Device", maker + platform.Model() + ", " + platform.System());
}

void DebugTable::Signup() {
    Value("Accounts for testers",
          buildSettings->HasTestAccounts() ? "@" + buildSettings->testAccountDomain : "not in this build");
    // Positions 0 and 1 are the schedule numbers themselves, which is why the choice can be stored
    // without a mapping.
    Choice("Their plan", {GetStudySchedule(0).description, GetStudySchedule(1).description},
           size_t(preferences->studySchedule.Get()),
           [this](size_t plan) { preferences->studySchedule.Set(int(plan)); });
}

void DebugTable::SLT() {
    auto& state = *test->State();
    Value("Version", authenticateUser->StartingLevelTestVersion());
    Stepper(
        "Step", std::to_string(state.step), [this] { test->DecreaseStep(); },
        [this] { test->IncreaseStep(); });
    // The rows below act on laterTest, so the page ends here for other versions of the test.
    if (!authenticateUser->IsSLTv4Plus()) return;

    Switch("Long part of the section", state.testIndex != 0, [this](bool) { laterTest->ChangeStateIndex(); });
    for (int i = 0; i < int(state.userLevels.size()); ++i) {
        auto& skill = state.userLevels[size_t(i)];
        // Empty entries get no row but still count. If entry 1 is empty, the buttons of the next
        // skill still pass 2, the index that fits userLevels.
        if (!skill) continue;
        Stepper(
            Name(skill->testType), Name(skill->userlevel), [this, i] { laterTest->DecreaseLevel(i); },
            [this, i] { laterTest->IncreaseLevel(i); });
    }
}

void DebugTable::User() {
    auto user = loginState->User().Get();
    if (!user) return Value("Learner", "none");
    Value("First name", user->firstName.OrEmpty());
    Value("E-mail", user->email.OrEmpty());
    Value("Id", user->uuid.ToString());
    Value("Questionnaire", loginState->QuestionnaireCompleted() ? "completed" : "open");
}

// ---- Kinds of rows

void DebugTable::Value(std::string_view title, std::string_view value) {
    // Pages may pass empty text without checking it, as it appears as "none".
    Rows().Add<TavroDebugTextObject>().SetText(title, value.empty() ? "none" : value);
}

// The handler goes to the row without Then, so a toggle leaves the other rows standing.
void DebugTable::Switch(const char* title, bool on, std::function<void(bool)> set) {
    auto& row = Rows().Add<DebugSwitch>();
    row.SetData({.title = title, .onToggled = std::move(set)});
    row.Show(on);
}

void DebugTable::Input(const char* title, const std::string& value,
                       std::function<void(const std::string&)> set) {
    auto& row = Rows().Add<TavroDebugInfoWithInput>();
    row.SetText(title, "Set");
    row.InputField().SetText(value);
    // The handler reads the field when pressed, not when the row is made. It holds the row by
    // reference, which fits because button and field belong to the same row and go together.
    row.Button().SetData({.onPointerClicked = Then([&row, set] { set(row.InputField().Text()); })});
}

void DebugTable::Choice(const char* title, std::vector<std::string> options, size_t chosen,
                        std::function<void(size_t)> set) {
    auto& row = Rows().Add<DebugChoice>();
    // Must be worked out before options is moved from in the next line. A stored number outside
    // the list, such as 7 of 3 options, shows the first one; a negative one becomes a huge size_t
    // and ends there, too.
    size_t shown = chosen < options.size() ? chosen : 0;
    row.SetData({.title = title, .options = std::move(options), .onChosen = std::move(set)});
    row.Show(shown);
}

void DebugTable::Stepper(std::string_view title, std::string_view value, std::function<void()> less,
                         std::function<void()> more) {
    Build row = Rows().Row({.gap = 8});
    row.Add<TavroDebugTextObject>().SetText(title, value);
    row.Add<DebugChip>().SetData({.text = "−", .onPointerClicked = Then(std::move(less))});
    row.Add<DebugChip>().SetData({.text = "+", .onPointerClicked = Then(std::move(more))});
}

void DebugTable::Button(const char* text, std::function<void()> press) {
    Rows().Row().Add<DebugChip>().SetData({.text = text, .onPointerClicked = Then(std::move(press))});
}

std::function<void()> DebugTable::Then(std::function<void()> change) {
    // The change comes first, so that the new rows read the values it has just set.
    return [this, change = std::move(change)] {
        change();
        Refresh();
    };
}

} // namespace Tavro::UI
