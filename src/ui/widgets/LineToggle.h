/*
 * Declares a toggle whose choice is held in isLeft, from which LineX and Paint derive what is
 * shown.
 */
#pragma once

#include "engine/motion/Easing.h"
#include "ui/View.h"

namespace Tavro::UI {

class ButtonNoLinkedGraphic;

/// Two tabs side by side. A line slides below the one that is chosen.
class LineToggle : public View {
public:
    static constexpr float height = 44;

    struct Data {
        std::string leftText;
        std::string rightText;
        std::function<void(bool left)> onToggled;
        float toggleAnimationDuration = 0.4f;
        Easing toggleAnimationEase;
        bool startFromLeft = true;
    };
    // Chooses the tab by startFromLeft without calling onToggled.
    void SetData(Data next);
    void SetInteractable(bool interactable);

private:
    struct Tab {
        Handle<ButtonNoLinkedGraphic> button;
        Handle<Label> text;
    };

    void Look(Build b) override;
    Tab MakeTab(Build b, float from);
    void OnButtonClicked(bool left);
    // The line is half as wide as the node: at a width of 300 it starts at 0 or at 150.
    float LineX() const { return isLeft ? 0 : node.rect.Width() / 2; }
    void Paint();

    Tab leftTab;
    Tab rightTab;
    Handle<Shape> movingLine;
    TweenSlot movement;
    Data data;
    bool isLeft = true;
};

} // namespace Tavro::UI
