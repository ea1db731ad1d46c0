/*
 * Walks through the steps of a talk, forward only, and picks the line to say by whether the step
 * before failed. Current reads steps[index], so IsOver has to be false.
 */
#include "exercises/speaking/BranchingTalk.h"

#include "exercises/dialogue/Turns.h"

#include <algorithm>

namespace Tavro::UI {

static bool IsUsers(const BranchingTalk::Steps::value_type& step) {
    return step->item->isUser;
}

const BranchingTalk::Line& BranchingTalk::Current() const {
    auto& step = *steps[index];
    return failedBefore && step.alternativeItem ? *step.alternativeItem : *step.item;
}

void BranchingTalk::GoOn(bool failed) {
    int further = Current().isUser && !failed ? steps[index]->nextCorrectIndex : 0;
    // From step 3 with a nextCorrectIndex of 6, success leads to 6 and failure to 4. A negative
    // index becomes 0 before the cast, which would otherwise make it huge.
    index = std::max(index + 1, size_t(std::max(further, 0)));
    failedBefore = failed;
}

bool BranchingTalk::IsNearlyOver(bool failed) const {
    int further = steps[index]->nextCorrectIndex;
    // Without a jump, at most one more line of the learner's counts as close to the end.
    if (further == 0 && std::count_if(From(index + 1), steps.end(), IsUsers) <= 1) return true;
    return !failed && std::none_of(From(index), steps.end(),
                                   [further](auto& step) { return step->nextCorrectIndex > further; });
}

float BranchingTalk::ShareDone() const {
    return TurnsDone(steps, index, [](auto& step) { return step.item->isUser; });
}

} // namespace Tavro::UI
