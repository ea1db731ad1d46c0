#include "dashboard/settings/ScreenReminderBase.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtons.h"
#include "ui/controls/Switch.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/Divider.h"
#include "ui/widgets/SoftScroll.h"
#include "ui/widgets/TimePicker.h"

namespace Tavro::UI {
namespace {

constexpr float rowHeight = 56;
constexpr float besideText = Space::headingMargin - Space::cardMargin;

} // namespace

void ScreenReminderBase::Look(Build b) {
    SetPage(Plate::airPage);
    b.Pin({0.5f, 0}, {375, 112.5f}).Art("mosaic");
    b.At(12, 50, 44, 44, Hold::Top)
        .Named("Back")
        .Add<IconButtonBasicSmallBack>()
        .SetData({.onPointerClicked = [this] {
            SaveReminders();
            node.SetActive(false);
        }});
    b.At(24, 104, 327, 35, Hold::Top).Translated(Type::title, Tr("Reminders"));
    scroll = b.At(0, 139, 375, 673, Hold::TopBottom)
                 .Add<SoftScroll>(SoftScroll::Style{
                     .column = {.padding = {Space::cardMargin, Space::titleToText, Space::cardMargin, 40},
                                .gap = 20},
                     .ground = Colours::air});
    Build column = scroll->Column();
    description =
        column.Column({.padding = Edges::Sides(besideText, 0)}).Text(Type::small.In(Colours::slate));
    LookOfChoices(column);
}

void ScreenReminderBase::LookOfChoices(Build column) {
    Build notifications = column.Sized(Space::cardWidth, rowHeight).Plate(Plate::card);
    switchRow = notifications;
    notifications.Inset(Edges::Sides(Space::cardMargin, 0))
        .Translated(Type::body, Tr("Notifications"))
        .SetPlace(TextPlace::Middle);
    switchSound = notifications.Inset(Edges::Sides(Space::cardMargin, 0)).Named("Switch").Add<SwitchBasic>();

    Build card = column.Column({.plate = Plate::card});
    choices = card;
    Build days = card.Column({.padding = {0, 16, 0, 16}});
    dayRow = days;
    dayPicker = days.Add<DayPicker>(false);
    Build time = card.Column();
    timeRow = time;
    time.Column({.padding = Edges::Sides(Space::cardMargin, 0)}).Add<Divider>();
    timePicker = time.Add<TimePicker>();
}

} // namespace Tavro::UI
