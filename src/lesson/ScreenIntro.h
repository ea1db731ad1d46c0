#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/scene/Factory.h"
#include "lesson/IntroScreenData.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/Screen.h"
#include "ui/theme/Art.h"

namespace Tavro {
class TutorialTracker;
}

namespace Tavro::UI {

/// Tells what an exercise mode is about.
class ScreenIntro : public Screen {
public:
    struct Data {
        IntroScreenDataEntry modeSpecificData;
        std::function<void()> onClickContinue;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;

    Handle<Engine::Picture> image;
    Handle<Label> title;
    Handle<Label> description;
    Handle<ButtonText> continueButton;
    Inject<LocalizationContext> localizationContext;
    Inject<Art> art;
};

/// Makes a mode's intro the first time a learner meets the mode. It counts as seen as soon as it is made.
class IntroScreenFetcher {
public:
    /// Null when there is nothing to tell.
    ScreenIntro* CreateIntroScreenIfNeeded(const IntroScreenDataEntry* entry, Node& parent,
                                           std::function<void()> onContinue);

private:
    Inject<Factory<ScreenIntro>> introFactory;
    Inject<TutorialTracker> tutorialTracker;
    Inject<TavroAnalytics> tavroAnalytics;
};

} // namespace Tavro::UI
