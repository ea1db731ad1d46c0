#pragma once

#include "dashboard/settings/ScreenReminderBase.h"
#include "model/record/Ref.h"

namespace Tavro {
class LevelTestState;
class SceneChanger;
} // namespace Tavro

namespace Tavro::Model {
struct UserFeaturesStartingLevelTest;
}

namespace Tavro::UI {

class SettingsSlide;

/// Whether learners choose the days and the time of their reminders, which came with version 3 of the
/// starting-level test. `justCompleted` says that they finished it since they signed in.
bool OffersReminderTimes(const Model::Ref<Model::UserFeaturesStartingLevelTest>& test,
                         bool onPersonalizedDashboard, bool justCompleted);

/// The reminders' page in the settings. Closing it saves what was chosen.
class ScreenReminderSettings : public ScreenReminderBase {
public:
    /// `settings` are what it covers.
    explicit ScreenReminderSettings(Node& settings);

    void Show();
    /// Also destroys it.
    void Hide();

private:
    void Look(Build b) override;
    void OnCreated() override;
    void UpdateUi() override;
    void Fill();

    Inject<SceneChanger> sceneChanger;
    Inject<LevelTestState, "first"> firstLevelTestState;
    Inject<LevelTestState, "later"> laterLevelTestState;

    Handle<Node> settings;
    Handle<SettingsSlide> slide;
    TweenSlot choicesFade;
    bool enableContent = false;
};

} // namespace Tavro::UI
