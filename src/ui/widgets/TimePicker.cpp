/*
 * Shows a title and a button with the chosen time, and hands the question for another to the
 * device's dialog. SetData and the dialog's answer both end in SetTime, which keeps the value and
 * renews the button's text, tap action and width together.
 */
#include "ui/widgets/TimePicker.h"

#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

#include <algorithm>
#include <cstdio>

namespace Tavro::UI {
namespace {

constexpr float rowHeight = 56;
constexpr Vec2 buttonSize{84, 40}; // wider for "07:30 PM"
constexpr float buttonMargin = 16;

} // namespace

std::string FormatTime(TimeOfDay time, bool uses24Hours) {
    // Hours 0 and 12 both become 12, and 13 becomes 24 % 12 + 1 = 1.
    int hour = uses24Hours ? time.hour : (time.hour + 11) % 12 + 1;
    char text[16];
    std::snprintf(text, sizeof text, "%02d:%02d", hour, time.minute);
    return uses24Hours ? text : std::string(text) + (time.hour < 12 ? " AM" : " PM");
}

void TimePicker::Look(Build b) {
    node.rect.SetSize({Space::cardWidth, rowHeight});
    node.Add<LayoutElement>().SetPreferred({-1, rowHeight}).SetFlexible({1, -1});
    title = b.Inset({Space::cardMargin, 0, 2 * Space::cardMargin + buttonSize.x, 0}).Text(Type::body);
    title->SetPlace(TextPlace::Middle);
    timeButton =
        b.Pin({1, 0.5f}, buttonSize, {-Space::cardMargin, 0}).Add<ButtonText>(ButtonType::Adjustable);
    timeButton->node.Add<TouchArea>();
}

void TimePicker::SetData(Data next) {
    if (next.title) title->SetText(*next.title);
    SetTime(next.initialTime);
}

void TimePicker::SetTime(TimeOfDay next) {
    time = next;
    timeButton->SetData({.text = FormatTime(time, timeDialog->Uses24Hours()),
                         .onPointerClicked = [this] { ShowTimePicker(); }});
    float text = timeButton->TextLabel().PreferredWidth();
    // A text 60 wide needs 60 + 32 = 92, more than the usual 84; shorter ones keep 84.
    timeButton->SetWidth(std::max(buttonSize.x, text + 2 * buttonMargin));
}

void TimePicker::ShowTimePicker() {
    // The answer may come after the row is gone, so the handle is asked before it is used.
    timeDialog->Ask(time, [picker = Handle<TimePicker>(this)](TimeOfDay chosen) {
        if (picker) picker->SetTime(chosen);
    });
}

std::string TimePicker::TimeStringInUTC() const {
    // The date matters because the distance to UTC can change over the year. Two hours ahead of
    // UTC, 01:30 gives "23:30"; that this is the day before is not told.
    Engine::DateTime today = clock->Local();
    today.hour = time.hour;
    today.minute = time.minute;
    Engine::DateTime utc = Engine::DateTime::Of(clock->FromLocal(today));
    return FormatTime({utc.hour, utc.minute}, true);
}

} // namespace Tavro::UI
