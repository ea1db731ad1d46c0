#pragma once

#include "ui/overlays/PopupGeneric.h"

namespace Tavro::UI {

/// Asks before an account is deleted. The button counts down first, so that nobody taps it by mistake.
class PopupDeleteUser : public PopupGeneric {
public:
    PopupDeleteUser() : PopupGeneric(ButtonType::BasicDeleteUser) {}

    void SetData(Data next);
    void Show() override;
    void Hide() override;
    void ForceHide() override;
    void Cancel();

private:
    void OnShowing(bool fromNothing) override;
    Sequence AnimateIn() override;
    Sequence AnimateOut() override;
    void LookOfPane(Build pane) override;
    Routine CountDown();

    Handle<Engine::Group> buttonCanvasGroup;
    RoutineSlot deleteUserCooldown;
    std::string buttonText;
};

} // namespace Tavro::UI
