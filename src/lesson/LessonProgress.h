#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "model/content/ModeSessionItem.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro {
class ObservableSessionItemProvider;
class TavroCrashlytics;
} // namespace Tavro

namespace Tavro::UI {

/// Moves the bar of a lesson: with each item, and within it towards where the next one will stand. The review
/// at a lesson's beginning has a bar of its own in red.
class LessonProgress {
public:
    virtual ~LessonProgress() = default;

    Handle<TopBarProgress> topBar;

    /// An item is shown. True when the review ended just before it.
    virtual bool SetSessionProgress(const Model::Ref<Model::SessionProgress>& progress);
    /// How the present item goes, and the share of it that is done. Waits for the next item while the backend
    /// hasn't said yet what may follow.
    void OnProgress(Model::Opt<Model::SessionItemResultCode> code, float exerciseProgress);
    void ApplyDelayed();
    void SetProgressToMax();

protected:
    /// The bar stands there with the present item, and moves on from there within it.
    void StandAt(float value);
    virtual float GetMaxProgressValue() const { return 1; }
    virtual float GetCurrentProgressValue(const Model::Ref<Model::SessionProgress>& progress) const;

private:
    static constexpr Logger log = LogFactory::Create<LessonProgress>();

    /// Where the bar stands after this result; nothing when none of the entries is for it.
    std::optional<float> GetProgress(const Model::List<Model::Ref<Model::FollowingItem>>& followingItems,
                                     Model::Opt<Model::SessionItemResultCode> code) const;

    Inject<ObservableSessionItemProvider> observableSessionItemProvider;
    Inject<TavroCrashlytics> crashlytics;

    float actualProgress = 0;
    bool reviewInProgress = false;
    std::function<void()> delayedUpdate;
};

} // namespace Tavro::UI
