#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/content/Shared.h"
#include "ui/AudioEffectController.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/Screen.h"

namespace Engine {
class Label;
}

namespace Tavro::UI {

class Celebration;

/// Takes the place of the lesson's end when the lesson was the last open one of its course.
class ScreenCourseCompletion : public Screen {
public:
    struct Data {
        std::string courseName;
        Model::Ref<Model::Progress> progress;
        std::function<void()> onClickedContinue;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;
    Routine PlayCourseComplete();

    Inject<LocalizationContext> localizationContext;
    Inject<AudioEffectController> audioEffectController;
    Handle<Celebration> celebration;
    Handle<Label> courseName;
    Handle<Label> lessonProgress;
    Handle<ButtonText> continueButton;
};

} // namespace Tavro::UI
