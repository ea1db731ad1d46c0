#pragma once

#include "engine/device/Haptics.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

class PulsingCircle;

/// Works while it is held. Slid to the left it follows the finger, and far enough it cancels.
class IconButtonDragable : public IconButtonBase, public DragHandler {
public:
    /// How far the icon goes before it cancels.
    static constexpr float cancelValue = -130;

    explicit IconButtonDragable(const IconButtonStyle& style) : IconButtonBase(style) {}

    struct Data {
        std::optional<std::string> icon;
        std::function<void()> onPointerClicked;
        std::function<void()> onButtonDown;
        std::function<void()> onButtonUp; ///< let go without having cancelled
        std::function<void()> onCancel;
        std::function<void(float)> onAlphaChange; ///< from 1 at rest to 0 where it cancels
    };
    void SetData(Data next);
    /// The finger on it no longer counts, and nobody is told.
    void LetGo();

    void OnPointerDown(Pointer& pointer) override;
    void OnPointerUp(Pointer& pointer) override;
    /// The finger may go where it likes.
    void OnPointerExit(Pointer&) override {}
    void OnDrag(Pointer& pointer) override;

protected:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    virtual void OnCancel();

    Handle<Node> knob; ///< follows the finger

private:
    Data data;
    int holder = 0; ///< the pointer that pressed it; others change nothing
    bool cancelled = false;
};

/// The large microphone of the speaking exercises: blue, and red while it is held.
class IconButtonDragableLargeSpeak : public IconButtonDragable {
public:
    static constexpr float size = 88;

    IconButtonDragableLargeSpeak();

protected:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void OnCancel() override;

private:
    Handle<PulsingCircle> pulse;
    Inject<Haptics> haptics;
};

} // namespace Tavro::UI
