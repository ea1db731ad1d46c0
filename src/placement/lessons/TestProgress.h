#pragma once

#include "lesson/LessonProgress.h"
#include "model/service/Levels.h"

namespace Tavro {
class StartingLevelTestStateV2;
}

namespace Tavro::UI {

/// The bar shows how far a whole section is, not one lesson of it.
class TestProgress : public LessonProgress {
public:
    TestProgress();
    ~TestProgress() override;

    bool SetSessionProgress(const Model::Ref<Model::SessionProgress>& progress) override;

protected:
    float GetMaxProgressValue() const override;
    float GetCurrentProgressValue(const Model::Ref<Model::SessionProgress>& progress) const override;

private:
    static constexpr Logger log = LogFactory::Create<TestProgress>();
    /// Of a lesson of the short part.
    float At(float shareOfLesson) const;

    Inject<StartingLevelTestStateV2> levelTestStateV2;
    float oneShortQuestionnaireMaxProgress;
    int progressBarStartingPointMultiplier = 0; ///< short lessons that are done
    Model::UserLevel latestLevel;
    float totalProgressBeforeLongSection = 0;
};

} // namespace Tavro::UI
