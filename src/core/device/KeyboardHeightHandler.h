#pragma once

#include "core/log/Logger.h"
#include "engine/device/Display.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Event.h"
#include "engine/scene/Node.h"

namespace Tavro {

/// Tells how high the soft keyboard stands, so that fields and buttons can move out of its way.
class KeyboardHeightHandler {
public:
    KeyboardHeightHandler();

    /// The height in pixels, and as a share of the screen's height, 0..1.
    Engine::Event<int> pixelHeightChanged;
    Engine::Event<float> ratioChanged;

    int LastReportedKeyboardHeight() const { return last; }
    int HighestReportedKeyboardHeight() const { return highest; }
    /// How far the keyboard reaches above the lower edge of a place, in units of the canvas. Less than 0 when
    /// it stays below.
    float ReachAbove(const Engine::Node& place) const;

    /// An input field lost the focus: the keyboard counts as gone before the system says so. If it still
    /// stands when the next field is selected, its height is told again.
    void SetKeyboardHeightToOnInputFieldDeSelect() { Report(0); }
    /// Tells the last height again, for those who changed what they do with it.
    void ReInvokeLastReportedHeight() const;

    float GetKeyboardRatioFromPixelHeight(int pixelHeight) const;
    /// An estimate for a keyboard that hasn't been seen yet.
    int MinimumIOSHeight() const;

private:
    static constexpr Logger log = LogFactory::Create<KeyboardHeightHandler>();

    void Report(int height);

    Engine::Inject<Engine::Display> display;
    Engine::Inject<Engine::SoftKeyboard> keyboard;
    int last = 0;
    int highest = 0;
    Engine::Lifetime life;
};

} // namespace Tavro
