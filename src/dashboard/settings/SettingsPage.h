#pragma once

#include "ui/View.h"

namespace Tavro::UI {

class SoftScroll;

/// What the pages of the settings have in common. What they offer stands in a column that scrolls where it
/// has to, above tiles where there is room for them.
class SettingsPage : public View {
public:
    static constexpr float rowHeight = 56;

    SettingsPage(const char* title, std::function<void()> onBack) : title(title), onBack(std::move(onBack)) {}

    Label& Description() const { return *description; }
    SoftScroll& Scroll() const { return *scroll; }

private:
    void Look(Build b) override;

    const char* title;
    std::function<void()> onBack;
    Handle<SoftScroll> scroll;
    Handle<Label> description;
};

} // namespace Tavro::UI
