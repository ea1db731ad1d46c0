#pragma once

#include "dashboard/settings/ScreenReminderBase.h"
#include "media/pictures/ImageUrlResolver.h"
#include "placement/screens/ScreenStartingLevelBase.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

/// The flow's page that asks when the learner wants to be reminded of their practice. Its first option is to
/// be reminded, the second not to be.
class ScreenStartingLevelReminder : public ScreenReminderBase {
public:
    void SetDataSLT(ScreenStartingLevelBase::Data next);
    const ScreenStartingLevelBase::Data& GetData() const { return sltData; }

    void OnAnimatingOut() override;

private:
    void Look(Build b) override;
    void OpenAppSettings() override;

    void AskToBeReminded();
    void AwaitPermission(bool refusalCounts);
    void GoOn(size_t option);

    Inject<ImageUrlResolver> imageUrlResolver;

    Handle<ImageContainerFetched> imageFetched;
    Handle<Label> title;
    Handle<ButtonText> continueButton;
    Handle<ButtonText> notNowButton;
    ScreenStartingLevelBase::Data sltData;
    ScreenRun run; ///< from `SetDataSLT` until the learner's choice leads on or the page leaves
};

} // namespace Tavro::UI
