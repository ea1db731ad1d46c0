#include "onboarding/widgets/CardSchedule.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr Vec2 size{335, 112};

void CardSchedule::Look(Build b) {
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    b.Fill(Plate::textPanel);
    b.At(20, 20, 295, 20)
        .Translated(Type::small.In(Colours::slate), Tr("You will complete your program in:"));
    monthsText = b.At(20, 56, 112, 30).Text(Type::h1);
    b.At(132, 50, 1, 42).Fill({.fill = Colours::skyDeep});
    sessionsText = b.At(149, 49, 166, 20).Text(Type::smallBold);
    minutesPerSessionText = b.At(149, 73, 166, 20).Text(Type::smallBold);
}

void CardSchedule::SetData(const Data& data) {
    if (!data.studySchedule) {
        log.Error("Study schedule was null when setting schedule summary data");
        return;
    }
    auto& plan = *data.studySchedule;
    auto text = [this](const char* unit) { return " " + localizationContext->GetString(unit); };
    monthsText->SetText(Coloured(std::to_string(plan.months), Colours::blue) + text(Tr("months")));
    sessionsText->SetText(std::to_string(plan.practiseDaysPerWeek) + text(Tr("sessions / week")));
    minutesPerSessionText->SetText(std::to_string(plan.minutesPerSession) + text(Tr("minutes / session")));
}

} // namespace Tavro::UI
