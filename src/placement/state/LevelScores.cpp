/*
 * Turns the levels of single skills into points and points into levels, and decides what follows a
 * lesson from its result and the learner's answer. A skill gives 0 to 3 points by its distance
 * from Elementary, and the totals are compared with fixed limits. The functions keep no state, so
 * the caller has to carry the level and step that they return.
 */
#include "placement/state/LevelScores.h"

#include <algorithm>

namespace Tavro::LevelScores {

using namespace Model;

namespace {

// Doesn't check the range. The callers rule out the ends before they move a level.
UserLevel Moved(UserLevel level, int by) {
    return UserLevel(int(level) + by);
}

/// Three points at most.
int PointsFor(UserLevel level) {
    // Elementary and anything below it give 0, one level above gives 1, and from three above it
    // stays at 3.
    return std::clamp(int(level) - int(UserLevel::Elementary), 0, 3);
}

int PointsOf(const SkillLevels& levels, std::initializer_list<SkillArea> skills) {
    int points = 0;
    for (SkillArea skill : skills)
        if (auto found = levels.find(skill); found != levels.end()) points += PointsFor(found->second);
    return points;
}

} // namespace

OverallLevel Overall(const SkillLevels& levels, bool laterScoring) {
    int points = 0;
    for (auto [skill, level] : levels) {
        if (skill == SkillArea::Speaking) continue;
        int own = PointsFor(level);
        // Later scoring takes one point from writing, but not below 0. Vocabulary 3, grammar 2,
        // listening 2 and writing 1 make 8, Intermediate; with later scoring they make 7, Basic.
        points += skill == SkillArea::Writing && laterScoring ? std::max(own - 1, 0) : own;
    }
    if (points == 0) return {UserLevel::Beginner, points};
    if (points <= 2) return {UserLevel::Elementary, points};
    if (points <= 7) return {UserLevel::Basic, points};
    return {points <= 12 ? UserLevel::Intermediate : UserLevel::Upperintermediate, points};
}

UserLevel Speaking(const SkillLevels& levels) {
    // Three skills give at most 9 points. With 2, 2 and 1 the sum is 5, which makes Intermediate.
    int points = PointsOf(levels, {SkillArea::Vocabulary, SkillArea::Grammar, SkillArea::Listening});
    if (points <= 1) return UserLevel::Elementary;
    if (points <= 4) return UserLevel::Basic;
    return points <= 7 ? UserLevel::Intermediate : UserLevel::Upperintermediate;
}

UserLevel InitialWriting(const SkillLevels& levels) {
    int points = PointsOf(levels, {SkillArea::Vocabulary, SkillArea::Grammar, SkillArea::Reading});
    // Nobody starts below Basic. Advanced takes all 9 points, the full three in each of the three
    // skills.
    if (points < 5) return UserLevel::Basic;
    if (points <= 7) return UserLevel::Intermediate;
    return points == 8 ? UserLevel::Upperintermediate : UserLevel::Advanced;
}

UserLevel ResultOfWriting(UserLevel level, float score, bool wasOk) {
    // Low levels stay as they are. Above them, one level is lost only if the score isn't positive
    // and the learner didn't find it OK either.
    if (level <= UserLevel::Elementary) return level;
    if (score <= 0 && !wasOk) level = Moved(level, -1);
    return std::min(level, UserLevel::Upperintermediate);
}

NextStep AfterAnswer(const Judgement& judged) {
    UserLevel level = judged.level;
    bool agrees = judged.answer > 0;
    if (judged.longPart) {
        // Above version 4 a negative answer disagrees; up to 4 it is 0 that does.
        bool disagrees = judged.version > 4 ? judged.answer < 0 : judged.answer == 0;
        bool drops = (agrees && !judged.passed) || (disagrees && judged.passed);
        if (drops && level >= UserLevel::Elementary) level = Moved(level, -1);
        return {NextStep::Way::SectionDone, std::min(level, UserLevel::Upperintermediate)};
    }
    // A pass that the learner agrees with, or a fail that they reject, leads a level up. Advanced
    // has none above it and goes to its boundary page.
    if ((judged.passed && agrees) || (!judged.passed && judged.answer < 0)) {
        if (level == UserLevel::Advanced) return {NextStep::Way::UpperBoundary, level};
        return {NextStep::Way::ShortLesson, Moved(level, 1)};
    }
    // Whatever didn't lead up leads down. From Elementary there is no step down, so the level is
    // kept.
    if (level <= UserLevel::Elementary) return {NextStep::Way::LowerBoundary, level};
    return {NextStep::Way::LongPart, Moved(level, -1)};
}

} // namespace Tavro::LevelScores
