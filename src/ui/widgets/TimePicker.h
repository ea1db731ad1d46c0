#pragma once

#include "engine/device/Clock.h"
#include "engine/device/TimeDialog.h"
#include "engine/inject/Inject.h"
#include "ui/View.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// A row of a card that shows a time of day; a tap on it asks for another with the phone's own dialog.
class TimePicker : public View {
public:
    struct Data {
        std::optional<std::string> title;
        TimeOfDay initialTime;
    };
    void SetData(Data next);
    void ShowTimePicker();
    TimeOfDay Time() const { return time; }
    /// Today's moment at which clocks here show the time, such as "12:05".
    std::string TimeStringInUTC() const;

private:
    void Look(Build b) override;
    void SetTime(TimeOfDay next);

    Inject<TimeDialog> timeDialog;
    Inject<Clock> clock;
    Handle<Label> title;
    Handle<ButtonText> timeButton;
    TimeOfDay time;
};

/// "07:05" or "07:05 AM".
std::string FormatTime(TimeOfDay time, bool uses24Hours);

} // namespace Tavro::UI
