/*
 * Makes the reminders page of the settings: it decides whether days and time are offered, fills
 * the base page accordingly and slides in and out. Look has to come before Fill, since Fill leads
 * to SetData, which uses the controls. SetData in turn calls the UpdateUi defined here, which
 * fades the card of choices in or out with the state of notifications.
 */
#include "dashboard/settings/ScreenReminderSettings.h"

#include "dashboard/settings/SettingsPage.h"
#include "dashboard/settings/SettingsSlide.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "model/service/User.h"
#include "session/SceneChanger.h"
#include "session/VersionText.h"
#include "session/state/LevelTestState.h"
#include "session/state/LoginState.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

static constexpr int firstTestWithReminders = 3;
static constexpr float fadeDuration = 0.25f;

ScreenReminderSettings::ScreenReminderSettings(Node& settings) : settings(settings) {}

void ScreenReminderSettings::Look(Build b) {
    SetPage(Plate::airPage);
    auto& page = b.Inset({}).Add<SettingsPage>(Tr("Reminders"), [this] { Hide(); });
    scroll = page.Scroll();
    description = page.Description();
    LookOfChoices(scroll->Column());
}

void ScreenReminderSettings::OnCreated() {
    ScreenReminderBase::OnCreated();
    // The slide is made before Show or Hide can use it, and Fill runs once the controls exist.
    slide = node.Add<SettingsSlide>(*settings);
    Fill();
}

// ---- Coming and going

void ScreenReminderSettings::Show() {
    slide->In();
}

void ScreenReminderSettings::Hide() {
    // Saved before the slide begins, while the pickers can still be read. The node is destroyed
    // when the slide is over.
    SaveReminders();
    slide->Out([this] { node.Destroy(); });
}

// ---- What is offered

bool OffersReminderTimes(const Model::Ref<Model::UserFeaturesStartingLevelTest>& test,
                         bool onPersonalizedDashboard, bool justCompleted) {
    if (!test) return false;
    bool hasReminders = VersionNumber(test->version) >= firstTestWithReminders;
    // Holds even if the test is switched off for this learner, because it comes before the check
    // of `on`.
    if (onPersonalizedDashboard && hasReminders) return true;
    if (!test->on) return false;
    // A completed test counts from version 3: version 2 gives false. One that isn't marked as
    // completed yet follows justCompleted, whatever its version.
    return test->completed ? hasReminders : justCompleted;
}

void ScreenReminderSettings::Fill() {
    auto features = loginState->Features();
    // Only the version that the learner takes knows anything.
    bool justCompleted = firstLevelTestState->IsCompleted() || laterLevelTestState->IsCompleted();
    // Set before SetData, whose call of UpdateUi already reads it. Without features the test is
    // null and nothing is offered.
    enableContent = OffersReminderTimes(features ? features->startingLevelTest : nullptr,
                                        sceneChanger->activeScene.Get() == Scene::PersonalizedDashboardScene,
                                        justCompleted);
    auto text = enableContent
                    ? Tr("You practice #MINUTES_PER_PRACTICE_DAY# [semi-strong]minutes[/semi-strong], "
                         "#PRACTICE_DAYS_PER_WEEK# [semi-strong]days[/semi-strong] a week. Choose when we "
                         "remind you.")
                    : Tr("With notifications on, we remind you to practice.");
    SetData({.hasNotificationSwitch = true,
             .hasDayPick = enableContent,
             .hasTimePick = enableContent,
             .descriptionText = localizationContext->GetStringRaw(text)});
}

/// Days and time come and go with the switch.
void ScreenReminderSettings::UpdateUi() {
    ScreenReminderBase::UpdateUi();
    bool shown = enableContent && NotificationsAreOn();
    // Switched on before the fade, or fading in would not be seen. For fading out it stays active
    // until the fade is complete.
    if (shown) choices->SetActive(true);
    auto& group = choices->GetOrAdd<Engine::Group>();
    // Takes effect at once, so a card that is fading out no longer holds touches.
    group.blocksTouches = shown;
    Change(choicesFade, DOFade(group, shown ? 1 : 0, fadeDuration).OnComplete([this, shown] {
        choices->SetActive(shown);
    }));
}

} // namespace Tavro::UI
