#pragma once

#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

/// For something slow: a tap turns the button into a ring until its owner says how it went. After a failure
/// it can be tried again; after a success it stays away.
class IconButtonWithSpinner : public IconButtonBase {
public:
    using IconButtonBase::IconButtonBase;

    struct Data {
        std::optional<std::string> icon;
        /// Starts the action. It calls one of the two when it is over, at once or later.
        std::function<void(std::function<void()> completed, std::function<void()> failed)>
            onPointerClickedWithCompletedCallback;
    };
    void SetData(Data next);

protected:
    void Look(Build b) override;
    void DoOnClick() override;
    void TweenGraphicColor(Tint& graphic, Colour colour) override;

private:
    void FadeOutSpinner(std::function<void()> then);
    void OnCallbackFailure();
    void ShowButton();

    Data data;
    Handle<Engine::Group> spinner;
    TweenSlot spinnerFade;
    TweenSlot shadowFade;
    bool changeColorWhenNonInteractable = true;
};

} // namespace Tavro::UI
