#include "onboarding/widgets/StudyScheduleRadioButton.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

void StudyScheduleRadioButton::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build row = b.Row({.width = Space::cardWidth, .plate = Plate::activeCard, .padding = {20, 20, 11, 20}});
    card = row.Target().Get<Shape>();
    background = *card;
    backgroundDisabledColor = Colours::blue;

    Build radio = row.Sized(24, 24).Box();
    radio.Ring(Colours::dot, Colours::dot, 2);
    Build mark = radio.Plate(Plate::Round(Colours::white));
    mark.Icon(Icons::right, Colours::blue, 16);
    radioMark = mark.Target().Add<Engine::Group>();

    Build length = row.Column({.width = 124, .padding = {16, 0, 0, 2}, .gap = 4});
    monthsText = length.Text(Type::h1);
    monthsTextSmall = length.Text(Type::small);
    line = row.Sized(1, 56).Fill({.fill = Colours::track});
    Build pace = row.Column({.width = 155, .padding = {15, 0, 0, 0}, .gap = 10});
    practiceDaysPerWeekText = pace.Text(Type::smallBold);
    minutesPerSessionText = pace.Text(Type::smallBold);
}

void StudyScheduleRadioButton::SetData(Data next) {
    data = std::move(next);
    ButtonBase::SetData({data.onPointerClicked});
    monthsTextSmall->SetText(data.replaceTagsCallback(data.plan->monthsTextBottom));
    SetHighlight(0);
}

void StudyScheduleRadioButton::SetSelected(bool selected) {
    SetInteractable(!selected);
    Change(glide, To(*this, &StudyScheduleRadioButton::Highlight, &StudyScheduleRadioButton::SetHighlight,
                     selected ? 1 : 0, animationParams->buttonAnimationDuration));
}

void StudyScheduleRadioButton::SetHighlight(float share) {
    highlight = share;
    auto towards = [share](Colour atRest, Colour chosen) { return atRest + (chosen - atRest) * share; };
    auto show = [&](Label& label, int number, const Model::Text& unit) {
        label.SetText(Coloured(std::to_string(number), towards(Colours::blue, Colours::white)) + " " +
                      EscapeMarkup(unit.OrEmpty()));
        label.SetTint(towards(Colours::ink, Colours::white));
    };
    auto& plan = *data.plan;
    show(*monthsText, plan.months, plan.monthsText);
    TextStyle small = Type::small.In(towards(Colours::slate, Colours::white));
    small.overrideColourTags = share > 0;
    monthsTextSmall->SetStyle(small);
    show(*practiceDaysPerWeekText, plan.practiseDaysPerWeek, plan.practiseDaysPerWeekText);
    show(*minutesPerSessionText, plan.minutesPerSession, plan.minutesPerSessionText);
    radioMark->SetAlpha(share);
    line->SetFill(towards(Colours::track, Colours::white.WithAlpha(0.35f)));
}

void StudyScheduleRadioButton::DoOnButtonDown() {
    ShowShadow(*card, false);
}

void StudyScheduleRadioButton::DoOnButtonUp() {
    ShowShadow(*card, true);
}

void StudyScheduleRadioButton::DoOnInteractableChanged(bool interactable) {
    ShowShadow(*card, interactable);
}

} // namespace Tavro::UI
