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

    bool SetSessionProgress(const Model::Ref<Model::SessionProgress>& progress) override;

protected:
    float GetMaxProgressValue() const override;
    float GetCurrentProgressValue(const Model::Ref<Model::SessionProgress>& progress) const override;

private:
    static constexpr Logger log = LogFactory::Create<TestProgress>();

    /// The part of the bar that the present lesson fills.
    struct Span {
        float begin = 0;
        float end = 1;
    };
    Span SpanOfLesson() const;

    Inject<StartingLevelTestStateV2> levelTestStateV2;
    Model::UserLevel latestLevel;
    float oneShortQuestionnaireMaxProgress;
    int progressBarStartingPointMultiplier = 0; ///< short lessons that are done
    float totalProgressBeforeLongSection = 0;
};

} // namespace Tavro::UI
