/*
 * Gives the page a button for each of the item's options and leads on with the one chosen. An
 * option with the action "pushPermission" first asks for leave to send notifications, and Choose
 * follows from the callback once there is an answer.
 */
#include "placement/screens/ScreenStartingLevelInfoOptions.h"

#include "session/FeatureVersions.h"

namespace Tavro::UI {

void ScreenStartingLevelInfoOptions::BuildFoot(Build foot) {
    for (size_t i = 0; i < data.question.options.size(); ++i)
        AddButton(foot, data.question.options[i], ButtonType::Basic, [this, i] { OnOption(i); });
}

void ScreenStartingLevelInfoOptions::OnOption(size_t index) {
    if (data.question.options[index].specialAction == "pushPermission")
        AskForPush(index);
    else
        Choose(data.question.options[index]);
}

/// Whatever the learner answers, the flow goes on.
void ScreenStartingLevelInfoOptions::AskForPush(size_t index) {
    tavroAnalytics->PushNotificationPrompt(data.question.id, TestVersion(*loginState));
    // Set before the request, so that an answer that comes at once finds it. It keeps the index
    // and reads the option from `data` when the answer comes.
    notificationRegistration->SetCallback(run.life, [this, index](bool granted) {
        if (granted) TrackReminderOrdered();
        Choose(data.question.options[index]);
    });
    notificationRegistration->RegisterForNotifications();
}

void ScreenStartingLevelInfoOptions::TrackReminderOrdered() {
    std::string version = TestVersion(*loginState, "3");
    notificationRegistration->LogBrazeEvent("lx_slt_reminder_ordered", {{"slt_version", version}});
    tavroAnalytics->TrackStartingLevelTestReminderOrdered(data.question.id, version);
}

void ScreenStartingLevelIconOptions::BuildTexts(const PageColumn& column) {
    BuildIcon(column);
    ScreenStartingLevelInfoOptions::BuildTexts(column);
}

} // namespace Tavro::UI
