#pragma once

#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// What a tab of the developers' panel opens: rows one below the other.
class DebugPage : public View {
protected:
    void Look(Build b) override;
    /// Whenever the page comes into view.
    void OnEnabled() override { Refresh(); }
    virtual void Refresh() = 0;

    Build Rows() const { return scroll->Column(); }

private:
    Handle<SoftScroll> scroll;
};

} // namespace Tavro::UI
