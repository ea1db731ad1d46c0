#pragma once

#include "engine/scene/Factory.h"
#include "ui/controls/ButtonTextIcon.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI::Playground {

/// The playground's first page: one look at the main buttons.
class ScreenUiComponents : public Screen {
protected:
    void Look(Build b) override;
    void OnFirstFrame() override;

private:
    Inject<Factory<ButtonText>> buttonTextFactory;
    Inject<Factory<ButtonTextIcon>> buttonTextIconFactory;
    Handle<Node> viewport;
};

} // namespace Tavro::UI::Playground
