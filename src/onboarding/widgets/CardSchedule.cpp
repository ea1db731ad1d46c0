/*
 * Shows a study plan as one card, with the months on the left of a thin rule and the sessions and
 * minutes on its right. Look builds empty labels and hides the node; SetData fills them and shows
 * it. So nothing is seen until a plan has come.
 */
#include "onboarding/widgets/CardSchedule.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

void CardSchedule::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build card = b.Column(
        {.width = Space::cardWidth, .plate = Plate::textPanel, .padding = {20, 20, 20, 19}, .gap = 9});
    card.Translated(Type::small.In(Colours::slate), Tr("You will complete your program in:"));
    Build plan = card.Row();
    monthsText = plan.Column({.width = 112}).Text(Type::h1);
    plan.Sized(1, 42).Fill({.fill = Colours::skyDeep});
    Build pace = plan.Column({.width = 182, .padding = {16, 0, 0, 0}, .gap = 4});
    sessionsText = pace.Text(Type::smallBold);
    minutesPerSessionText = pace.Text(Type::smallBold);
    node.SetActive(false);
}

void CardSchedule::SetData(const Data& data) {
    // Without a plan this returns before SetActive, so the card stays as it was: hidden, if none
    // came before.
    if (!data.studySchedule) {
        log.Error("Study schedule was null when setting schedule summary data");
        return;
    }
    node.SetActive(true);
    auto& plan = *data.studySchedule;
    // Puts the space before the translated unit, so 3 days give "3 sessions / week".
    auto text = [this](const char* unit) { return " " + localizationContext->GetString(unit); };
    monthsText->SetText(Coloured(std::to_string(plan.months), Colours::blue) + text(Tr("months")));
    sessionsText->SetText(std::to_string(plan.practiseDaysPerWeek) + text(Tr("sessions / week")));
    minutesPerSessionText->SetText(std::to_string(plan.minutesPerSession) + text(Tr("minutes / session")));
}

} // namespace Tavro::UI
