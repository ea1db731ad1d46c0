#pragma once

#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/PracticeWeek.h"
#include "dashboard/personalised/ProgressDot.h"

#include <vector>

namespace Engine {
class Burst;
}

namespace Tavro::UI {

class ProgressDay;

/// How a day stands on the bar.
struct DayOnBar {
    float x; ///< from the bar's middle
    int number;
    ProgressDot::DotState state;

    bool operator==(const DayOnBar&) const = default;
};
std::vector<DayOnBar> DaysOnBar(const Model::PracticeWeek& week);

/// The days of a week as dots on a line, which is filled up to the current one.
class PracticeWeekProgress : public View {
public:
    void SetData(const PracticeWeek::Data& data);

    /// The current day's dot becomes a tick.
    Tween AnimateCompletion();
    /// The whole bar folds up into one tick.
    Tween WeekAnimateCompletion();
    /// From the tick.
    void PlayParticles();

private:
    struct Day {
        float x;
        Handle<ProgressDot> dot;
        Handle<ProgressDay> text;
    };

    void Look(Build b) override;
    void AddDay(const DayOnBar& day, const PracticeWeek::Data& data);
    void CreateProgramCompleted();
    void MarkCurrentDayAsDone();
    /// Over the bar; not seen yet.
    Node& CreateTick(float x, float size);
    float Folded() const { return folded; }
    /// 1 brings all dots into the middle.
    void SetFolded(float share);

    Inject<LocalizationContext> localizationContext;
    std::vector<Day> days;
    size_t current = 0;
    float folded = 0;

    Handle<Shape> barBackground;
    Handle<Node> barFill;
    Handle<Node> dots;
    Handle<Engine::Group> dayTexts;
    Handle<Engine::Group> tickmarkCircle;
    Handle<Burst> particle;
};

} // namespace Tavro::UI
