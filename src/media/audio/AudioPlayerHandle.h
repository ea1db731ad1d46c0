#pragma once

#include "core/log/Logger.h"
#include "engine/input/Pointer.h"
#include "ui/View.h"

namespace Tavro::UI {

/// The knob of an audio player's bar.
class AudioPlayerHandle : public View, public PressHandler, public DragHandler {
public:
    static constexpr float knobStartingPosition = -130;
    static constexpr float knobEndingPosition = 130;

    struct Data {
        std::function<void()> onButtonDown;
        std::function<void()> onButtonUp;
    };
    /// Until then, the knob can't be moved.
    void SetData(Data next);

    float X() const { return node.rect.Position().x; }
    /// Stays on the bar.
    void SetX(float x);

private:
    static constexpr Logger log = LogFactory::Create<AudioPlayerHandle>();

    void Look(Build b) override;
    void OnPointerDown(Pointer& pointer) override;
    void OnPointerUp(Pointer& pointer) override;
    void OnDrag(Pointer& pointer) override;
    /// Warns if not.
    bool HasData(const char* operation) const;

    std::optional<Data> data;
    Handle<Meter> fillBar;
};

} // namespace Tavro::UI
