#pragma once

#include "lesson/ScreenLessonBase.h"
#include "model/content/Envelope.h"
#include "model/content/Shared.h"
#include "ui/AudioEffectController.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

class LessonSummary;

/// What the learner sees when a lesson is over: its name and all it was about, ticked off.
class ScreenLessonEnd : public ScreenLessonBase {
public:
    struct Data {
        std::string courseName;
        std::string lessonName;               ///< translated
        Model::Ref<Model::Progress> progress; ///< in the course
        std::function<void()> onClickedContinue;
        Model::Ref<Model::SessionSplash> sessionSplash;
    };
    void SetData(Data next);

    /// What the button does.
    void OnCompleteLesson();

private:
    void Look(Build b) override;
    void AddList(const Model::List<Model::Text>& points, std::string heading);
    Routine PlayLessonComplete();

    Inject<AudioEffectController> audioEffectController;
    Handle<LessonSummary> summary;
    Handle<ButtonText> continueButton;
    RoutineSlot delayedLessonCompleteSound;
    std::function<void()> onClickedContinue;
};

/// The same for a lesson of a practice day.
class ScreenLessonEndPD : public ScreenLessonEnd {
public:
    struct Data {
        int practiceDay = 0;
        int lessonNumber = 0;
        int lessonNumberMax = 0; ///< lessons of that day
        std::string lessonName;
        std::function<void()> onClickedContinue;
        Model::Ref<Model::SessionSplash> sessionSplash;
    };
    void SetData(Data next);
};

} // namespace Tavro::UI
