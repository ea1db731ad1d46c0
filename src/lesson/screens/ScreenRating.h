#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/RatingBar.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

/// Asks how the learner likes the app: one to five stars.
class ScreenRating : public Screen {
public:
    struct Data {
        int prefilledRating = 0;
        std::function<void(int rating)> onSubmitRating;
        std::function<void()> onReturnDashboard;
    };
    void SetData(Data next);

    /// What the exit button does.
    void OnClickExit() { exitButton->DoButtonPressed(); }

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<RatingBar> ratingBar;
    Handle<ButtonText> submitButton;
    Handle<ButtonBase> exitButton;
};

} // namespace Tavro::UI
