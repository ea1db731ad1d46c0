#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/overlays/Overlay.h"

namespace Tavro::UI {

/// A sheet that slides up from the lower edge.
class Popover : public Overlay {
public:
    struct Data {
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
        bool showDimmer = false; ///< for `ForceShow`; `Show` always dims
    };
    void SetData(Data next);
    void Show() override;
    void ForceShow() override;

protected:
    void Look(Build b) override;
    /// What stands on the sheet, from top to bottom. The room below the last part is there already.
    virtual void LookOfSheet(Build sheet) = 0;
    void OnCreated() override;

    void OnShowing(bool fromNothing) override;
    void OnShown() override;
    void OnHiding() override;
    void OnHidden() override;
    Sequence AnimateIn() override;
    Sequence AnimateOut() override;
    bool ShowsDimmer() const override { return dims; }
    float Room() const override;

    Inject<LocalizationContext> localizationContext;
    bool showDimmer = false;

private:
    Sequence SlideTo(float y, float dimmerAlpha);
    void FitToDisplay();

    Handle<ButtonNoLinkedGraphic> bgCloseButton; ///< closes the sheet where no dimmer does
    Handle<Node> safeArea;                       ///< carries the sheet while it is shown
    bool dims = true;
};

} // namespace Tavro::UI
