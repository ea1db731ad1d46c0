#pragma once

#include "ui/screens/SlidingScreenContainer.h"

#include <functional>

namespace Tavro::UI {

class Header;

/// Leads a new learner through the questionnaire, inside the signup scene.
class FlowQuestionnaireController {
public:
    /// What the scene lends.
    struct Data {
        Handle<Header> header;
        Handle<Node> overlay;
        Handle<SceneContainer> sceneContainer;
        Handle<SlidingScreenContainer> slidingScreenContainer;
        std::function<void(Screen&)> moveToScreen;
        std::function<void(Screen&)> moveBackToScreen;
        std::function<void()> closeQuestionnaire; ///< back to the start, and logged out
        std::function<void()> skipToDashboard;    ///< the questionnaire is done
        std::function<void()> showSpinner;
        std::function<void()> hideSpinner;
        bool skipQuestionnaire = false;
        bool prefillSignup = false;
    };

    virtual ~FlowQuestionnaireController() = default;
    virtual void SetData(Data next) = 0;
    /// With its history, it goes on where the learner left it.
    virtual void StartQuestionnaire(bool loadHistory) = 0;
    /// The learner left it: what is still on its way comes to nothing.
    virtual void StopQuestionnaire() = 0;
    /// The learner turned out to have an account: no more questions.
    virtual void ClearSignupInfo() = 0;
    /// The switches in `next` are new.
    virtual void UpdateFeatures(const Data& next) = 0;
    virtual void MoveBackInQuestionnaire() = 0;
    /// Also before it has started.
    virtual bool IsFirstInQuestionnaire() const = 0;
};

} // namespace Tavro::UI
