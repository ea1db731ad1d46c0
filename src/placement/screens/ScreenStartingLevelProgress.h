#pragma once

#include "placement/screens/ScreenStartingLevelBase.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {

/// Shows that something is being made. Where the item has a hidden continuation, it moves on by itself.
class ScreenStartingLevelProgress : public ScreenStartingLevelBase {
public:
    bool UpdateData(const Data& next) override;
    void OnAnimatedIn() override;

protected:
    void BuildFoot(Build foot) override;
    virtual void OnClick() { Choose(data.question.options.front()); }
    bool HasHiddenContinuation() const { return !data.question.hiddenContinuation.empty(); }
    /// Calls `OnCompleteProgress` at its end.
    virtual void Animate();
    void OnCompleteProgress();
    /// Whether the learner is too good for a part of the programme, and goes past it.
    bool SkipsProgramme() const;

    TweenSlot progressSequence;
    Handle<ProgressBase> progress;
};

/// A ring.
class ScreenStartingLevelRadial : public ScreenStartingLevelProgress {
    void Look(Build b) override;
    void OnClick() override;
};

/// The logo, and then the programme.
class ScreenStartingLevelProgramme : public ScreenStartingLevelProgress {
    void OnClick() override;
};

} // namespace Tavro::UI
