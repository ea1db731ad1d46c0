#pragma once

#include "engine/inject/Inject.h"
#include "engine/input/Input.h"
#include "ui/View.h"

#include <array>

namespace Tavro::UI {

/// The mark of one finger.
class TouchIndicator : public View {
public:
    void Show();
    void InstantHide() { node.SetActive(false); }
    void FadeOut();

private:
    void Look(Build b) override;

    Handle<Shape> image;
    TweenSlot fade;
};

/// Marks every finger on the screen, and for a moment where one was lifted, so that a recording of the screen
/// shows what the tester did.
class TouchIndicators : public View {
    void Look(Build b) override;
    void OnCreated() override;
    void OnContact(const Contact& contact);

    using Marks = std::array<Handle<TouchIndicator>, Input::maxPointers>;
    Marks touchIndicators;   ///< by finger
    Marks fadeoutIndicators; ///< used in turn
    size_t fadeOutCounter = 0;
    Inject<Input> input;
};

} // namespace Tavro::UI
