/*
 * Declares a tab whose look depends on whether it is active, while ButtonBase handles the pointer.
 */
#pragma once

#include "core/log/Logger.h"
#include "model/content/Shared.h"
#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

/// The tab of a level.
class GoalSelectorTabButton : public ButtonBase {
public:
    struct Data {
        int tabIndex = 0;
        Model::GoalLevel level{};
        bool active = false;
        // May be empty; a tap is then just logged.
        std::function<void(int tabIndex)> onTabChanged;
    };
    void SetData(Data next);
    void SetActive(bool active);

private:
    static constexpr Logger log = LogFactory::Create<GoalSelectorTabButton>();

    void Look(Build b) override;
    // These hooks do nothing, so pressing or disabling the tab adds no look of its own.
    void DoOnButtonDown() override {}
    void DoOnButtonUp() override {}
    void DoOnInteractableChanged(bool) override {}

    Handle<Label> label;
    Handle<Shape> underline;
};

} // namespace Tavro::UI
