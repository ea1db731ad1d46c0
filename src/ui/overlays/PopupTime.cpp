/*
 * Lets the learner set a time with wheels of arrows, one for the hour, one for the minute and, on
 * 12-hour clocks, one for the half of the day. The wheels share one time value: an arrow changes
 * it and ShowTime writes it to the labels. Ask sets the value before anything is shown and reports
 * it on "Ok".
 */
#include "ui/overlays/PopupTime.h"

#include "engine/scene/Factory.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/widgets/TimePicker.h"

namespace Tavro::UI {

static constexpr int minuteStep = 5;
static constexpr int halfDay = 12;

void PopupTime::LookOfPane(Build pane) {
    pane.Translated(Type::h2.Centred(), Tr("Choose a time"));
    Build row = pane.Row({.align = Align::MiddleCentre});
    hour = LookOfWheel(row, 1, 24, &TimeOfDay::hour);
    row.Text(Type::h1, ":");
    minute = LookOfWheel(row, minuteStep, 60, &TimeOfDay::minute);
    // Works on the hour as well: 9 becomes 21, and 21 becomes 9 again, with either arrow. On
    // 24-hour clocks the handle stays empty, which ShowTime relies on.
    if (!timeDialog->Uses24Hours()) half = LookOfWheel(row, halfDay, 24, &TimeOfDay::hour);
    continueButton = pane.Add<ButtonText>(ButtonType::Primary);
    continueButton->SetText(localizationContext->GetString("Ok"));
}

Label& PopupTime::LookOfWheel(Build row, int step, int range, int TimeOfDay::*part) {
    Build wheel = row.Column({.width = 72, .align = Align::MiddleCentre});
    auto arrow = [&](const char* icon, int by) {
        wheel.Add<IconButtonBase>(IconButtonStyle{.icon = icon, .plate = false})
            .SetData({.onPointerClicked = [=, this] {
                // Adding the range first keeps the remainder from going negative: hour 0 less 1
                // gives 23. Nothing carries over, so minute 55 plus 5 gives 0 in the same hour.
                time.*part = (time.*part + by + range) % range;
                ShowTime();
            }});
    };
    arrow("expand_less", step);
    Label& number = wheel.Text(Type::h1.Centred());
    arrow("expand_more", -step);
    return number;
}

void PopupTime::ShowTime() {
    std::string text = FormatTime(time, !half); // "07:05" or "07:05 AM"
    hour->SetText(text.substr(0, 2));
    minute->SetText(text.substr(3, 2));
    // The short form has five characters, and substr(6) would throw on it.
    if (half) half->SetText(text.substr(6));
}

void PopupTime::Ask(TimeOfDay initial, std::function<void(TimeOfDay)> chosen) {
    time = initial;
    ShowTime();
    SetData({.onOk =
                 [this, chosen = std::move(chosen)] {
                     // Takes both out before hiding, so the callback needs nothing of the popup
                     // any more.
                     auto [tell, answer] = std::pair(chosen, time);
                     Hide();
                     tell(answer);
                 },
             .onClose = [this] { Hide(); },
             .onFadedOut = [this] { node.Destroy(); }});
    Show();
}

void AskForTime(Container& container, TimeOfDay initial, std::function<void(TimeOfDay)> chosen) {
    Node& canvas = container.Get<PopupCanvas>()->Parent();
    container.Get<Factory<PopupTime>>()->Create(canvas).Ask(initial, std::move(chosen));
}

} // namespace Tavro::UI
