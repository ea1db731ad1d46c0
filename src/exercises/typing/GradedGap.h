#pragma once

#include "model/content/ItemResults.h"

#include <string>
#include <vector>

namespace Tavro::UI {

/// What was typed into a gap, once it was checked.
struct GradedGap {
    Model::Ref<Model::SessionItemStepResult> step; ///< for the item's result
    /// The expected text beside which it was judged: the one that it matched or, wrong, came closest to.
    std::string answer;
    int alternativeIndex = -1; ///< of that text; -1 is the target

    // Markup, safe to show.
    std::string marked;    ///< with its mistakes
    std::string corrected; ///< a moment later, with letter case and accents put right

    bool IsRight() const { return step->resultCode != Model::SessionItemResultCode::Incorrect; }
};

/// `check` counts from 1: what is right only later is nearly right. `listened` says that the learner had
/// heard the answer before.
GradedGap GradeGap(const std::string& typed, const std::string& target,
                   const std::vector<std::string>& alternatives, int check, bool listened);

/// As good as the worst part.
Model::SessionItemResultCode ResultOf(const std::vector<Model::SessionItemResultCode>& parts);
Model::SessionItemResultCode ResultOf(const std::vector<GradedGap>& gaps);
/// What was typed, for the item's log.
Model::List<Model::Text> AnswersOf(const std::vector<GradedGap>& gaps);

} // namespace Tavro::UI
