/*
 * Builds the controls of the reminders, a card with the switch and a card with days and time, and
 * stores the handles that SetData fills and shows or hides. It therefore has to run before
 * SetData.
 */
#include "dashboard/settings/ScreenReminderBase.h"
#include "dashboard/settings/SettingsPage.h"
#include "engine/text/Label.h"
#include "ui/controls/Switch.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/Divider.h"
#include "ui/widgets/TimePicker.h"

namespace Tavro::UI {

void ScreenReminderBase::LookOfChoices(Build column) {
    Build notifications = column.Sized(Space::cardWidth, SettingsPage::rowHeight).Plate(Plate::card);
    switchRow = notifications;
    notifications.Inset(Edges::Sides(Space::cardMargin, 0))
        .Translated(Type::body, Tr("Notifications"))
        .SetPlace(TextPlace::Middle);
    switchSound = notifications.Inset(Edges::Sides(Space::cardMargin, 0)).Named("Switch").Add<SwitchBasic>();

    Build card = column.Column({.plate = Plate::card});
    choices = card;
    Build days = card.Column({.padding = {0, 16, 0, 16}});
    // Rows are kept apart from their pickers, so that padding and divider go when a row is hidden.
    dayRow = days;
    dayPicker = days.Add<DayPicker>(false);
    Build time = card.Column();
    timeRow = time;
    // Part of the time row, so that no line is left under the days when there is no time to pick.
    time.Column({.padding = Edges::Sides(Space::cardMargin, 0)}).Add<Divider>();
    timePicker = time.Add<TimePicker>();
}

} // namespace Tavro::UI
