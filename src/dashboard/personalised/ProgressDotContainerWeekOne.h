#pragma once

#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/ProgressDot.h"

namespace Tavro::UI {

class AudioEffectController;
class SmallTick;

/// A day of the first week: a dot with a label below. While a day is being completed its dot is a tick.
class ProgressDotContainerWeekOne : public View {
public:
    using State = ProgressDot::DotState;

    struct Data {
        State state = State::Undone;
        std::string activeText; ///< with a hole for the number, said of the current day
        int dayNumber = 1;
        float roomAtLeft = 0; ///< for the label, from the dot's middle
        float roomAtRight = 0;
    };
    void SetData(Data next);

    Tween AnimateCompletionTickmarkIn();
    /// Leaves the dot of a day that is done.
    Tween AnimateCompletionTickmarkOut();
    /// The label comes back with what it says in the new state.
    Tween AnimateDayTextState(bool fadeIn, float duration, State newState);
    Tween SetAndAnimateDotToActive();
    Tween FadeTextOut(float duration);

private:
    void Look(Build b) override;
    void SetText();

    Inject<AudioEffectController> audioEffectController;
    Inject<LocalizationContext> localizationContext;
    Handle<ProgressDot> progressDot;
    Handle<Label> dayText;
    Handle<SmallTick> tickmark;
    Data data;
};

/// What all marks on the line of the first week have below them. As wide as its text.
Label& LabelBelowDot(Build mark);
void SetLabelBelowDot(Label& label, std::string_view text);
inline constexpr float weakLabel = 0.3f; ///< of what is still to come

} // namespace Tavro::UI
