#pragma once

#include "model/content/Shared.h"
#include "model/service/Levels.h"

#include <map>

/// How the starting-level test judges. Plain functions over plain data.
namespace Tavro::LevelScores {

using SkillLevels = std::map<Model::SkillArea, Model::UserLevel>;

struct OverallLevel {
    Model::UserLevel level{};
    int points = 0;
};
/// Speaking doesn't count. With the later scoring, writing counts for less.
OverallLevel Overall(const SkillLevels& levels, bool laterScoring);

Model::UserLevel Speaking(const SkillLevels& levels);
/// Where the writing section begins.
Model::UserLevel InitialWriting(const SkillLevels& levels);
/// After its lesson. `wasOk` is what the learner said of its difficulty.
Model::UserLevel ResultOfWriting(Model::UserLevel level, float score, bool wasOk);

/// A lesson's result, and what the learner says to it.
struct Judgement {
    Model::UserLevel level{}; ///< of the lesson
    bool longPart = false;
    bool passed = false;
    int answer = 0; ///< above 0: I agree
    int version = 1;
};
struct NextStep {
    enum class Way {
        ShortLesson, ///< another one, a level higher
        LongPart,
        UpperBoundary, ///< a page that tells of it, then the long part
        LowerBoundary,
        SectionDone
    };
    Way way{};
    Model::UserLevel level{};

    bool operator==(const NextStep&) const = default;
};
NextStep AfterAnswer(const Judgement& judgement);

} // namespace Tavro::LevelScores
