#include "placement/lessons/TestProgress.h"

#include "model/content/ExerciseExtensions.h"
#include "placement/state/StartingLevelTestStateV2.h"

#include <algorithm>

namespace Tavro::UI {

using Model::SkillArea;
using Model::UserLevel;

static constexpr float shareOfSpeakingLesson = 0.2f;

/// Who begins higher has fewer lessons to come.
static float ShareOfShortLesson(UserLevel level) {
    if (level <= UserLevel::Basic) return 0.2f;
    return level == UserLevel::Intermediate ? 0.25f : 1.f / 3;
}

TestProgress::TestProgress() : latestLevel(levelTestStateV2->GetCurrentLessonLevel()) {
    oneShortQuestionnaireMaxProgress = ShareOfShortLesson(latestLevel);
}

TestProgress::~TestProgress() = default;

bool TestProgress::SetSessionProgress(const Model::Ref<Model::SessionProgress>& progress) {
    if (!progress) {
        log.Error("Null sessionProgress");
        return false;
    }
    auto& test = *levelTestStateV2;
    UserLevel level = test.GetCurrentLessonLevel();
    if (test.CurrentSkillArea() != SkillArea::Speaking && test.IsShortTest() && level != latestLevel) {
        latestLevel = level;
        ++progressBarStartingPointMultiplier;
    }
    float value = GetCurrentProgressValue(progress);
    if (test.IsShortTest()) totalProgressBeforeLongSection = value;
    StandAt(value);
    return false;
}

float TestProgress::At(float shareOfLesson) const {
    return oneShortQuestionnaireMaxProgress * (float(progressBarStartingPointMultiplier) + shareOfLesson);
}

float TestProgress::GetMaxProgressValue() const {
    auto& test = *levelTestStateV2;
    if (test.IsOnLongTestSection()) return 1;
    if (test.CurrentSkillArea() == SkillArea::Speaking)
        return shareOfSpeakingLesson * float(test.State()->speakingLessonIndex + 1);
    return At(1);
}

float TestProgress::GetCurrentProgressValue(const Model::Ref<Model::SessionProgress>& progress) const {
    auto& test = *levelTestStateV2;
    float done = std::clamp(Model::CurrentAsFloat(progress), 0.f, 1.f);
    if (test.CurrentSkillArea() == SkillArea::Speaking)
        return shareOfSpeakingLesson * (float(test.State()->speakingLessonIndex) + done);
    if (test.IsLaterWriting()) return done;
    if (test.IsOnLongTestSection())
        return totalProgressBeforeLongSection + (1 - totalProgressBeforeLongSection) * done;
    return At(done);
}

} // namespace Tavro::UI
