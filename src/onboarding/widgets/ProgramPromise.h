#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/service/Levels.h"
#include "ui/View.h"

#include <vector>

namespace Tavro::UI {

/// A level on the way, and where it stands from the middle of the line.
struct PromiseStep {
    enum class Mark { Learner, Level, Goal };

    Model::UserLevel level;
    Mark mark;
    Vec2 place;
};
/// From the learner's level to the highest. Who is there already begins one below.
std::vector<PromiseStep> StepsOfPromise(Model::UserLevel initialLevel);

/// The learner's way up, from this month to the last of the programme.
class ProgramPromise : public View {
public:
    struct Data {
        std::string startMonth;
        std::string endMonth;
        std::string totalMonths;
        Model::UserLevel initialLevel = Model::UserLevel::Beginner;
    };
    void SetData(const Data& data);

private:
    void Look(Build b) override;
    void AddStep(const PromiseStep& step, bool isFirst);

    Inject<LocalizationContext> localizationContext;
    Handle<Node> lineRect; ///< holds the steps
    Handle<Label> startMonth;
    Handle<Label> totalMonths;
    Handle<Label> endMonth;
};

} // namespace Tavro::UI
