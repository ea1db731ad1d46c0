#include "lesson/LessonProgress.h"

#include "client/items/ObservableSessionItemProvider.h"
#include "core/services/TavroCrashlytics.h"
#include "model/content/ExerciseExtensions.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {

static constexpr float almost = 0.001f;

bool LessonProgress::SetSessionProgress(const Model::Ref<Model::SessionProgress>& progress) {
    if (!progress) {
        log.Error("Null sessionProgress");
        return false;
    }
    float left = Model::ReviewEndAsFloat(progress) - Model::CurrentAsFloat(progress);
    bool wasInReview = std::exchange(reviewInProgress, left > almost);
    actualProgress =
        ProgressOfPart(Model::CurrentAsFloat(progress), Model::ReviewEndAsFloat(progress), reviewInProgress);
    topBar->SetProgress(actualProgress, reviewInProgress);
    return wasInReview && std::abs(left) < almost;
}

void LessonProgress::StandAt(float value) {
    actualProgress = value;
    topBar->SetProgress(value);
}

void LessonProgress::OnProgress(Model::Opt<Model::SessionItemResultCode> code, float exerciseProgress) {
    auto followingItems = observableSessionItemProvider->GetFollowingItems();
    if (!followingItems) {
        delayedUpdate = [=, this] { OnProgress(code, exerciseProgress); };
        return;
    }
    auto target = GetProgress(followingItems, code);
    if (!target) {
        std::string what = "exerciseProgress:" + std::to_string(exerciseProgress) +
                           ", sessionItemResultCode:" + (code ? Name(*code) : "none");
        crashlytics->LogMessage(what);
        crashlytics->LogError(std::make_exception_ptr(std::runtime_error("No following item for a result")));
        log.Error("No following item for this result. {what}", what);
        return;
    }
    float done = std::clamp(exerciseProgress, 0.f, 1.f);
    topBar->SetProgress(actualProgress + (*target - actualProgress) * done, reviewInProgress);
}

void LessonProgress::ApplyDelayed() {
    if (auto update = std::exchange(delayedUpdate, nullptr)) update();
    delayedUpdate = nullptr; // still too early: the item it was about is gone
}

void LessonProgress::SetProgressToMax() {
    topBar->SetProgress(GetMaxProgressValue(), reviewInProgress);
}

float LessonProgress::GetCurrentProgressValue(const Model::Ref<Model::SessionProgress>& progress) const {
    return Model::CurrentAsFloat(progress);
}

std::optional<float>
LessonProgress::GetProgress(const Model::List<Model::Ref<Model::FollowingItem>>& followingItems,
                            Model::Opt<Model::SessionItemResultCode> code) const {
    if (followingItems.empty()) return GetMaxProgressValue();
    auto next = Model::FindFollowingItem(followingItems, code);
    if (!next) return std::nullopt;
    auto item = Model::GetCurrentSessionItem(next->sessionItem);
    if (!item || !item.SessionProgress()) return GetMaxProgressValue();
    auto& progress = item.SessionProgress();
    return ProgressOfPart(GetCurrentProgressValue(progress), Model::ReviewEndAsFloat(progress),
                          reviewInProgress);
}

} // namespace Tavro::UI
