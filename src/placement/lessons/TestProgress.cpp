/*
 * Maps progress within one lesson to a bar for the whole test. SpanOfLesson gives each lesson its
 * stretch of the bar, and the progress values are computed from that. SetSessionProgress keeps
 * count of the short lessons and remembers where the long section begins.
 */
#include "placement/lessons/TestProgress.h"

#include "model/content/ExerciseExtensions.h"
#include "placement/state/StartingLevelTestStateV2.h"

#include <algorithm>
#include <array>

namespace Tavro::UI {

using Model::SkillArea;
using Model::UserLevel;

static constexpr float shareOfSpeakingLesson = 0.2f;

/// Who begins higher has fewer short lessons to come. There is no other level than these.
static float ShareOfShortLesson(UserLevel level) {
    // One share per level from Beginner up; 0.25 makes room for four short lessons. Any level
    // outside the six makes at() throw.
    static constexpr std::array shares{0.2f, 0.2f, 0.2f, 0.25f, 1 / 3.f, 1 / 3.f};
    return shares.at(size_t(level) - size_t(UserLevel::Beginner));
}

TestProgress::TestProgress()
    : latestLevel(levelTestStateV2->GetCurrentLessonLevel()),
      oneShortQuestionnaireMaxProgress(ShareOfShortLesson(latestLevel)) {}

bool TestProgress::SetSessionProgress(const Model::Ref<Model::SessionProgress>& progress) {
    if (!progress) {
        log.Error("Null sessionProgress");
        return false;
    }
    auto& test = *levelTestStateV2;
    if (test.IsShortTest() && test.CurrentSkillArea() != SkillArea::Speaking) {
        UserLevel level = test.GetCurrentLessonLevel();
        // A changed level, up or down, is the sign that another short lesson has begun.
        if (std::exchange(latestLevel, level) != level) ++progressBarStartingPointMultiplier;
        // Kept for the long section, which fills the bar from here to 1.
        totalProgressBeforeLongSection = SpanOfLesson().end;
    }
    StandAt(GetCurrentProgressValue(progress));
    return false;
}

float TestProgress::GetMaxProgressValue() const {
    return SpanOfLesson().end;
}

float TestProgress::GetCurrentProgressValue(const Model::Ref<Model::SessionProgress>& progress) const {
    auto [begin, end] = SpanOfLesson();
    // Half of a lesson that spans 0.2 to 0.4 gives 0.3; clamping keeps the bar within the span.
    return begin + (end - begin) * std::clamp(Model::CurrentAsFloat(progress), 0.f, 1.f);
}

TestProgress::Span TestProgress::SpanOfLesson() const {
    auto& test = *levelTestStateV2;
    // With a share of 0.25 and two lessons done, the span is 0.5 to 0.75.
    auto lessons = [](float share, int done) { return Span{share * float(done), share * float(done + 1)}; };
    if (test.CurrentSkillArea() == SkillArea::Speaking)
        return lessons(shareOfSpeakingLesson, test.State()->speakingLessonIndex);
    if (test.IsOnLongTestSection()) return {totalProgressBeforeLongSection, 1};
    return lessons(oneShortQuestionnaireMaxProgress, progressBarStartingPointMultiplier);
}

} // namespace Tavro::UI
