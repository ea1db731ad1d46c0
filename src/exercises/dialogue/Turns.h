#pragma once

#include "model/record/List.h"
#include "model/record/Ref.h"

namespace Tavro::UI {

/// The share of the learner's turns in a dialogue that are over with this step.
template<class Step, class IsUser>
float TurnsDone(const Model::List<Model::Ref<Step>>& steps, size_t step, IsUser isUser) {
    float turns = 0, done = 0;
    for (size_t i = 0; i < steps.size(); ++i) {
        turns += isUser(*steps[i]);
        done += isUser(*steps[i]) && i <= step;
    }
    return turns ? done / turns : 1;
}

template<class Step>
float TurnsDone(const Model::List<Model::Ref<Step>>& steps, size_t step) {
    return TurnsDone(steps, step, [](auto& line) { return line.isUser; });
}

} // namespace Tavro::UI
