#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Stands above the lessons of a day.
class DayHeading : public View {
public:
    static constexpr float above = 20; ///< empty

    /// `title` has a hole for the day's number.
    void SetData(int day, std::string_view title = Tr("Day {0}"));

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Label> text;
};

} // namespace Tavro::UI
