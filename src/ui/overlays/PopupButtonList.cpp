/*
 * Moves the popup to the canvas and builds its buttons anew from the options with each SetData,
 * before the callbacks go to the base class.
 */
#include "ui/overlays/PopupButtonList.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void PopupButtonList::LookOfPane(Build pane) {
    title = pane.Text(Type::h2.Centred());
    buttonListParent = pane.Named("Buttons").Column({.gap = Space::options});
}

void PopupButtonList::SetData(Data next) {
    MoveToCanvas();
    title->node.SetActive(!next.text.empty());
    title->SetText(next.text);
    buttonListParent->DestroyChildren();
    // The action goes to the button as it is, so it has to hide the popup itself if that is
    // wanted.
    for (auto& option : next.onOptions)
        continueFactory->Create(*buttonListParent)
            .SetData({.text = option.text, .type = ButtonType::Primary, .onPointerClicked = option.action});
    // There is no onOk, since each option has its own action.
    Popup::SetData({{},
                    std::move(next.onClose),
                    std::move(next.onFadedIn),
                    std::move(next.onFadedOut),
                    next.dimBackgroundBehaviour});
}

} // namespace Tavro::UI
