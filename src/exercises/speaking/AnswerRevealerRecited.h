#pragma once

#include "exercises/speaking/AnswerRevealerSpeaking.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {

/// A line of a dialogue that the learner is about to read aloud. Once it was read it folds: it lies exactly
/// where the line's bubble takes over, and looks like it.
class AnswerRevealerRecited : public AnswerRevealerSpeaking {
public:
    /// A touch anywhere in it plays the line.
    void SetListening(const ListenButton::Data& listening);

    Tween Fold(float seconds);
    /// From 0 to 1.
    void SetFolded(float share);

private:
    void Look(Build b) override;
    float Folded() const { return folded; }

    Handle<ButtonNoLinkedGraphic> button;
    float folded = 0;
};

} // namespace Tavro::UI
