#pragma once

#include "ui/View.h"

namespace Tavro::UI {

class ButtonText;

/// How testers get to the panel in a build that looks like the product: several taps on a button that nobody
/// sees show a second one. Both stand on the picture of the get-started screen.
class TavroDevButtonOverlay : public View {
public:
    struct Data {
        std::function<void()> showDebugPanel;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void Look(Build b) override;
    void IncrementCounter();
    void ShowDebug();

    Handle<ButtonText> buttonTwo;
    int counterOne = 0;
    Data data;
};

} // namespace Tavro::UI
