/*
 * Offers switches that each write one boolean preference. Add makes the row and remembers it with
 * its preference, so that Refresh can set every switch from the stored values. A new switch
 * therefore needs just one more call in OnCreated.
 */
#include "devtools/panel/TavroDebugPanelEditor.h"

#include "devtools/panel/DebugRows.h"
#include "engine/scene/Stage.h"
#include "ui/screens/SceneContainer.h"

namespace Tavro::UI {

void TavroDebugPanelEditor::OnCreated() {
    DebugPage::OnCreated();
    Add("Show scene containers", userPreferences->showSceneContainer, [this] { ShowSceneContainer(); });
    Add("Load no pictures", userPreferences->disabledExerciseImages);
    Add("Questionnaire without sign-up", userPreferences->ignoreQuestionnaireSignup);
    Add("Quick animations", userPreferences->shouldSpeedupAnimations);
}

void TavroDebugPanelEditor::Add(const char* title, Preference<bool>& preference,
                                std::function<void()> onChanged) {
    auto& row = Rows().Add<DebugSwitch>();
    row.SetData({.title = title, .onToggled = [&preference, onChanged](bool on) {
                     preference.Set(on);
                     // Runs after the preference is set, because ShowSceneContainer reads the new
                     // value from there. Rows without a follow-up pass none.
                     if (onChanged) onChanged();
                 }});
    // Keeps the preference's address, so it must belong to something that outlives the page.
    switches.emplace_back(row, &preference);
}

void TavroDebugPanelEditor::Refresh() {
    for (auto& [row, preference] : switches)
        row->Show(preference->Get());
}

/// Of those that are there. New ones are on.
void TavroDebugPanelEditor::ShowSceneContainer() {
    bool shown = userPreferences->showSceneContainer.Get();
    for (auto* container : node.stage.Root().GetInChildren<SceneContainer>(true))
        container->node.SetActive(shown);
}

} // namespace Tavro::UI
