#pragma once

#include "engine/device/TimeDialog.h"
#include "ui/overlays/Popup.h"

namespace Tavro::UI {

/// Stands in for the phone's dialog on devices that have none.
class PopupTime : public Popup {
public:
    /// Comes up and is gone after use. Nothing is `chosen` when the learner taps beside it.
    void Ask(TimeOfDay initial, std::function<void(TimeOfDay)> chosen);

private:
    void LookOfPane(Build pane) override;
    Label& LookOfWheel(Build row, int step, int range, int TimeOfDay::*part);
    void ShowTime();

    Inject<TimeDialog> timeDialog;
    Handle<Label> hour;
    Handle<Label> minute;
    Handle<Label> half; ///< AM or PM, where clocks tell
    TimeOfDay time;
};

/// For `DesktopTimeDialog::popup`.
void AskForTime(Container& container, TimeOfDay initial, std::function<void(TimeOfDay)> chosen);

} // namespace Tavro::UI
