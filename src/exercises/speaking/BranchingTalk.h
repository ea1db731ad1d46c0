#pragma once

#include "model/content/ConversationItems.h"

namespace Tavro::UI {

/// The course of a talk that depends on what the learner manages to say.
class BranchingTalk {
public:
    using Steps = Model::List<Model::Ref<Model::SessionItemRecitedConversationStep>>;
    using Line = Model::SessionItemRecitedConversationRow;

    BranchingTalk() = default;
    explicit BranchingTalk(Steps steps) : steps(std::move(steps)) {}

    bool IsOver() const { return index >= steps.size(); }
    size_t Index() const { return index; }
    /// What is said now. Some steps have another line for after a failure.
    const Line& Current() const;
    /// To the next step, or further on after a line that the learner said right. Never back.
    void GoOn(bool failed);

    /// Whether the learner is too close to the end to skip the talk.
    bool IsNearlyOver(bool failed) const;
    /// How much of what the learner has to say lies behind, this line included.
    float ShareDone() const;

private:
    auto From(size_t step) const { return steps.begin() + std::ptrdiff_t(step); }

    Steps steps;
    size_t index = 0;
    bool failedBefore = false;
};

} // namespace Tavro::UI
