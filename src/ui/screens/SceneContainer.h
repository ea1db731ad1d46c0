#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Where screens wait that aren't shown: side by side, off the screen.
class SceneContainer : public View {
public:
    void SetAsChild(Node& target);
    void Reorganize();

protected:
    void OnCreated() override;
};

} // namespace Tavro::UI
