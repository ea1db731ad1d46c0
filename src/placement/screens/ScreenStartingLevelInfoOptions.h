/*
 * Declares the pages that offer several options; the variants with a picture or a drawing change
 * what stands above the buttons and share the handling of answers.
 */
#pragma once

#include "core/services/NotificationRegistration.h"
#include "placement/screens/ScreenStartingLevelBase.h"

namespace Tavro::UI {

/// Asks something.
class ScreenStartingLevelInfoOptions : public ScreenStartingLevelBase {
protected:
    void BuildFoot(Build foot) override;
    // Below a picture the buttons stand at the page's end; without one they come right after the
    // texts.
    bool FootFollowsTexts() const override { return !HasPicture(); }
    virtual void OnOption(size_t index);

private:
    void AskForPush(size_t index);
    void TrackReminderOrdered();

    Inject<NotificationRegistration> notificationRegistration;
};

/// The same below a picture.
class ScreenStartingLevelImageOptions : public ScreenStartingLevelInfoOptions {
    bool HasPicture() const override { return true; }
};

/// The same below a small drawing.
class ScreenStartingLevelIconOptions : public ScreenStartingLevelInfoOptions {
    void BuildTexts(const PageColumn& column) override;
};

} // namespace Tavro::UI
