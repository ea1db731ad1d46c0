/*
 * Lets a developer start the automatic player, set its waiting times and pick an exercise type to
 * stop at. Edits are written to the user preferences, and UpdateSettingsToAutoPlayer then calls on
 * the player. The player gets a callback by which it can turn the switch off again. Refresh fills
 * the rows from the preferences, except for the switch, which follows plays.
 */
#include "devtools/panel/TavroDebugPanelAutoplay.h"

#include "devtools/panel/DebugRows.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "engine/device/Console.h"
#include "engine/text/Ascii.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Tavro::UI {
namespace {

/// Digits with a point, in every language.
std::string Written(float number) {
    char text[64];
    // to_chars writes no closing zero, so the string is made from the start and the end it
    // returns.
    return {text, std::to_chars(text, std::end(text), number).ptr};
}

/// "nan" and "inf" are numbers, too, and would stop the player.
std::optional<float> ReadSeconds(const std::string& text) {
    auto seconds = ToNumber<float>(text);
    return seconds && std::isfinite(*seconds) && *seconds >= 0 ? seconds : std::nullopt;
}

} // namespace

void TavroDebugPanelAutoplay::OnCreated() {
    DebugPage::OnCreated();
    // Has to be read before the update at the end of this method, which writes plays back into the
    // preference.
    plays = userPreferences->autoPlayExercises.Get();
    autoplay = Rows().Add<DebugSwitch>();
    autoplay->SetData({.title = "Play automatically", .onToggled = [this](bool on) {
                           plays = on;
                           UpdateSettingsToAutoPlayer();
                       }});
    dashboardWait = AddWait("Seconds on a dashboard", userPreferences->autoPlayDashboardSkipTime);
    exerciseWait = AddWait("Seconds on a page of a lesson", userPreferences->autoPlayExerciseSkipTime);
    AddModes();
    UpdateSettingsToAutoPlayer();
}

Handle<DebugField> TavroDebugPanelAutoplay::AddWait(const char* title, Preference<float>& wait) {
    auto& field = Rows().Add<DebugField>();
    field.SetLabel(title);
    field.onEndEditing.Subscribe(life, [this, &field, &wait] {
        // Unusable text changes nothing: with 2.5 stored, "abc" or "-1" is replaced by "2.5" and
        // the player isn't called. Valid text is written back in the same plain form.
        auto seconds = ReadSeconds(field.Text());
        if (seconds) wait.Set(*seconds);
        field.SetText(Written(wait.Get()));
        if (seconds) UpdateSettingsToAutoPlayer();
    });
    return field;
}

void TavroDebugPanelAutoplay::AddModes() {
    // "None" takes index 0, so the type names start at 1 and positions in modes match the options
    // of the row.
    modes = {"None"};
    for (auto& mode : TableOf(Model::ExerciseModeType()))
        modes.emplace_back(mode.name);
    stopAt = Rows().Add<DebugChoice>();
    stopAt->SetData({.title = "Stop at an exercise of the type",
                     .options = modes,
                     .onChosen = [this](size_t option) { ChooseMode(option); }});
}

void TavroDebugPanelAutoplay::ChooseMode(size_t option) {
    console->Log("Dropdown value: " + modes[option]);
    userPreferences->stopOnExerciseType.Set(option == 0 ? "" : modes[option]);
    UpdateSettingsToAutoPlayer();
}

void TavroDebugPanelAutoplay::UpdateSettingsToAutoPlayer() {
    userPreferences->autoPlayExercises.Set(plays);
    // The callback may be called after the page is gone, hence the handle and its check. It clears
    // plays and the switch but leaves the preference alone.
    autoPlayer->SetAutoplayState([page = Handle(this)] {
        if (!page) return;
        page->plays = false;
        page->autoplay->Show(false);
    });
}

void TavroDebugPanelAutoplay::Refresh() {
    autoplay->Show(plays);
    dashboardWait->SetText(Written(userPreferences->autoPlayDashboardSkipTime.Get()));
    exerciseWait->SetText(Written(userPreferences->autoPlayExerciseSkipTime.Get()));
    auto mode = std::ranges::find(modes, userPreferences->stopOnExerciseType.Get().value_or(""));
    // A stored name that isn't among the modes shows option 0, "None".
    stopAt->Show(mode == modes.end() ? 0 : size_t(mode - modes.begin()));
}

} // namespace Tavro::UI
