#include "core/services/NotificationRegistration.h"
#include "dashboard/settings/ReminderSaver.h"
#include "dashboard/settings/ScreenReminderBase.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "placement/screens/ScreenStartingLevelReminder.h"

namespace Tavro::UI::Playground {

static void BindReminders(Build page) {
    auto& container = page.Target().stage.container;
    container.Bind<NotificationRegistration>().One<NotificationRegistrationNop>();
    container.Bind<ReminderSaver>().One();
}

void Reminders(Build page) {
    BindReminders(page);
    page.Add<ScreenReminderBase>().SetData(
        {.hasNotificationSwitch = true,
         .hasDayPick = true,
         .hasTimePick = true,
         .descriptionText = "Practicas #PRACTICE_DAYS_PER_WEEK# [semi-strong]días[/semi-strong] por semana. "
                            "Elige cuándo te avisamos."});
}

void ReminderInTest(Build page) {
    BindReminders(page);
    FlowItem item;
    item.title = "¿Te recordamos practicar?";
    item.description = "Elige cuándo.#PRACTICE_DAYS_WEEKDAY_LIST##SET_REMINDER_TIME#";
    item.options = {{.id = 1, .description = "Activar recordatorios"}, {.id = 2}};
    page.Add<ScreenStartingLevelReminder>().SetDataSLT({.question = item, .nextQuestion = [](int, int) {}});
}

} // namespace Tavro::UI::Playground
