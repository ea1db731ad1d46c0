#pragma once

#include "ui/widgets/Progress.h"

namespace Tavro::UI {

/// A score out of 100 on a high bar. The number stands at the end of the fill, or beside a short one.
class NlpWritingScoreBar : public ProgressBarWithPercentages {
public:
    /// At once, from 0 to 1.
    void SetScoreAndFill(float score);
    /// Counts up to it, then turns green.
    void SetAndAnimateScore(float score);

private:
    void Look(Build b) override;
    void ShowValue() override;

    float finalScore = 0;
    TweenSlot counting;
};

} // namespace Tavro::UI
