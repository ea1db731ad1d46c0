#include "ui/widgets/TimePicker.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

#include <cstdio>

namespace Tavro::UI {

std::string FormatTime(TimeOfDay time, bool uses24Hours) {
    int hour = uses24Hours ? time.hour : (time.hour + 11) % 12 + 1;
    char text[16];
    std::snprintf(text, sizeof text, "%02d:%02d", hour, time.minute);
    return uses24Hours ? text : std::string(text) + (time.hour < 12 ? " AM" : " PM");
}

void TimePicker::Look(Build b) {
    node.rect.SetWidth(Space::textWidth);
    node.Add<VerticalGroup>(LinearStyle{.spacing = 12});
    node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    node.Add<LayoutElement>().SetFlexible({1, -1});
    title = b.Text(Type::body);
    timeButton = b.Add<ButtonText>(ButtonType::Basic);
}

void TimePicker::SetData(Data next) {
    if (next.title) title->SetText(*next.title);
    int minutes = int(next.initialTime.count());
    SetTime({minutes / 60 % 24, minutes % 60});
}

void TimePicker::SetTime(TimeOfDay next) {
    time = next;
    timeButton->SetData({.text = FormatTime(time, timeDialog->Uses24Hours()),
                         .onPointerClicked = [this] { ShowTimePicker(); }});
}

void TimePicker::ShowTimePicker() {
    timeDialog->Ask(time, [picker = Handle<TimePicker>(this)](TimeOfDay chosen) {
        if (picker) picker->SetTime(chosen);
    });
}

std::string TimePicker::TimeStringInUTC() const {
    DateTime today = clock->Local();
    today.hour = time.hour;
    today.minute = time.minute;
    DateTime utc = DateTime::Of(clock->FromLocal(today));
    return FormatTime({utc.hour, utc.minute}, true);
}

} // namespace Tavro::UI
