#pragma once

#include "core/log/DebugLogPanelSink.h"
#include "core/preferences/UserPreferences.h"
#include "devtools/panel/DebugPage.h"
#include "placement/state/TestInUse.h"

namespace Tavro {
class AuthenticateUser;
class ExerciseState;
class HostResolver;
class LoginState;
class PersonalizedDashboardState;
class StartingLevelTestStateV2;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class TouchIndicatorsCheck;

/// The pages that only show values and set switches that the app has anyway. Each is a list of rows, made
/// anew whenever it comes into view or something was pressed. No row shows a password or token.
class DebugTable : public DebugPage {
public:
    using Page = void (DebugTable::*)();
    explicit DebugTable(Page page);

    void Actions();
    void ExerciseState();
    void Log();
    void PD();
    void Requests();
    void Settings();
    void Signup();
    void SLT();
    void User();

private:
    void OnCreated() override;
    void Refresh() override;

    // ---- Kinds of rows
    void Value(std::string_view title, std::string_view value);
    void Value(std::string_view title, int value) { Value(title, std::to_string(value)); }
    void Switch(const char* title, bool on, std::function<void(bool)> set);
    void Input(const char* title, const std::string& value, std::function<void(const std::string&)> set);
    void Choice(const char* title, std::vector<std::string> options, size_t chosen,
                std::function<void(size_t)> set);
    void Stepper(std::string_view title, std::string_view value, std::function<void()> less,
                 std::function<void()> more);
    void Button(const char* text, std::function<void()> press);
    /// Does it and shows the page anew.
    std::function<void()> Then(std::function<void()> change);

    const Page page;
    LogLevel logLevel = LogLevel::Verbose;

    Inject<UserPreferences> preferences;
    Inject<const BuildSettings> buildSettings;
    Inject<HostResolver> hostResolver;
    Inject<LoginState> loginState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<Tavro::ExerciseState> exerciseState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    TestInUse test;
    Inject<StartingLevelTestStateV2> laterTest;
    Inject<TouchIndicatorsCheck> touchIndicators;
    Inject<DebugLogPanelSink> logSink;
};

} // namespace Tavro::UI
