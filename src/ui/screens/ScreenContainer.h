#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Brings screens in and takes them out.
class ScreenContainer : public View {
public:
    virtual void In() {}
    virtual void Out() {}
    virtual void BackIn() {}
    virtual void BackOut() {}
};

} // namespace Tavro::UI
