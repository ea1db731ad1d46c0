#pragma once

#include "engine/scene/Factory.h"
#include "ui/overlays/Popup.h"

namespace Tavro::UI {

/// A title and a button for each choice.
class PopupButtonList : public Popup {
public:
    struct ButtonElement {
        std::string text;
        std::function<void()> action;
    };
    struct Data {
        std::string text; ///< the title; may be empty
        std::vector<ButtonElement> onOptions;
        bool showDimmer = false; ///< counts for nothing: `dimBackgroundBehaviour` decides
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
        DimBackgroundBehaviour dimBackgroundBehaviour = DimBackgroundBehaviour::EnabledAndAlwaysFadeOut;
    };
    void SetData(Data next);

private:
    void LookOfPane(Build pane) override;

    Handle<Label> title;
    Handle<Node> buttonListParent;
    Inject<Factory<ButtonText>> continueFactory;
};

} // namespace Tavro::UI
