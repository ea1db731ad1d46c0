#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/overlays/Overlay.h"
#include "ui/screens/PopupCanvas.h"

namespace Tavro::UI {

enum class DimBackgroundBehaviour {
    NotEnabled = 0,
    EnabledAndAlwaysFadeOut = 1,
    EnabledAndNeverFadeOut = 2,           ///< for whoever shows the next popup at once
    EnabledAndFadeOutOnCancelAndClose = 3 ///< stays after OK
};

/// A pane in the middle of the screen, above all scenes.
class Popup : public Overlay {
public:
    struct Data {
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
        DimBackgroundBehaviour dimBackgroundBehaviour = DimBackgroundBehaviour::EnabledAndAlwaysFadeOut;
    };
    void SetData(Data next);

protected:
    void Look(Build b) override;
    /// What stands on the pane, from top to bottom.
    virtual void LookOfPane(Build pane) = 0;

    void OnClose() override;
    void OnShowing(bool fromNothing) override;
    void OnShown() override;
    void OnHiding() override;
    Sequence AnimateIn() override;
    Sequence AnimateOut() override;
    bool ShowsDimmer() const override;
    bool DimmerFadesOut() const override;
    float Room() const override;
    void MoveToCanvas();

    Inject<LocalizationContext> localizationContext;
    Inject<PopupCanvas> popupCanvas;
    Handle<Engine::Group> contentCanvasGroup;
    bool hasBeenCanceledOrClosed = false;

private:
    Sequence AnimatePane(float alpha, float scale);
    DimBackgroundBehaviour dimBackgroundBehaviour = DimBackgroundBehaviour::EnabledAndAlwaysFadeOut;
};

} // namespace Tavro::UI
