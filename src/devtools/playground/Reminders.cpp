/*
 * Puts two reminder screens on show with prepared data. Both pages first bind
 * NotificationRegistrationNop in the stage's container, so that whatever they ask for afterwards
 * under NotificationRegistration is that one. Reminders then fills LoginState by hand before it
 * adds its settings screen, while ReminderInTest gives its screen a finished question and needs no
 * login.
 */
#include "core/services/NotificationRegistration.h"
#include "dashboard/settings/ScreenReminderSettings.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "placement/screens/ScreenStartingLevelReminder.h"
#include "session/state/LoginState.h"

namespace Tavro::UI::Playground {

static void BindReminders(Build page) {
    auto& container = page.Target().stage.container;
    container.Bind<NotificationRegistration>().One<NotificationRegistrationNop>();
}

void Reminders(Build page) {
    BindReminders(page);
    auto& container = page.Target().stage.container;
    auto test = Make(Model::UserFeaturesStartingLevelTest{.version = "3", .on = true, .completed = true});
    // The features go into LoginState before the screen is added, so it can find them from its
    // first moment.
    container.Get<LoginState>()->SetResponse(
        Make(Model::LoginResponse{.features = Make(Model::UserFeatures{.startingLevelTest = test})}));
    container.Get<NotificationRegistration>()->RegisterForNotifications();
    page.Add<ScreenReminderSettings>(page.Box());
}

void ReminderInTest(Build page) {
    BindReminders(page);
    FlowItem item;
    item.title = "¿Te recordamos practicar?";
    item.description = "Elige cuándo.#PRACTICE_DAYS_WEEKDAY_LIST##SET_REMINDER_TIME#";
    // The second option has only an id, so the screen also has to cope with an option without
    // words.
    item.options = {{.id = 1, .description = "Activar recordatorios"}, {.id = 2}};
    page.Add<ScreenStartingLevelReminder>().SetDataSLT({.question = item, .nextQuestion = [](int, int) {}});
}

} // namespace Tavro::UI::Playground
