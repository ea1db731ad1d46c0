#include "onboarding/widgets/StudyScheduleRadioButton.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr Vec2 size{335, 96};

void StudyScheduleRadioButton::Look(Build b) {
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size).SetMin(size);
    card = b.Fill(Plate::activeCard);
    background = *card;
    Build radio = b.At(20, 36, 24, 24).Box();
    radioRing = radio.Ring(Colours::dot, Colours::dot, 2).node;
    Build mark = radio.Plate(Plate::Round(Colours::white));
    mark.Icon(Icons::right, Colours::blue, 16);
    radioMark = mark;
    monthsText = b.At(60, 20, 108, 30).Text(Type::h1);
    monthsTextSmall = b.At(60, 54, 108, 20).Text(Type::small);
    line = b.At(168, 20, 1, 56).Fill({.fill = Colours::track});
    practiceDaysPerWeekText = b.At(184, 23, 140, 20).Text(Type::smallBold);
    minutesPerSessionText = b.At(184, 53, 140, 20).Text(Type::smallBold);
}

void StudyScheduleRadioButton::SetData(Data next) {
    data = std::move(next);
    ButtonBase::SetData({data.onPointerClicked});
    SetSelected(false);
}

void StudyScheduleRadioButton::SetSelected(bool selected) {
    isSelected = selected;
    SetInteractable(!selected);
    TweenGraphicColor(background, selected ? Colours::blue : Colours::white);
    ShowShadow(*card, !selected);
    radioRing->SetActive(!selected);
    radioMark->SetActive(selected);
    line->SetFill(selected ? Colours::white.WithAlpha(0.35f) : Colours::track);
    ShowTexts();
}

void StudyScheduleRadioButton::ShowTexts() {
    auto& plan = *data.plan;
    ShowNumber(*monthsText, plan.months, plan.monthsText);
    std::string pace = data.replaceTagsCallback(plan.monthsTextBottom);
    monthsTextSmall->SetText(Coloured(pace, isSelected ? Colours::white : Colours::slate));
    ShowNumber(*practiceDaysPerWeekText, plan.practiseDaysPerWeek, plan.practiseDaysPerWeekText);
    ShowNumber(*minutesPerSessionText, plan.minutesPerSession, plan.minutesPerSessionText);
}

void StudyScheduleRadioButton::ShowNumber(Label& label, int number, const Model::Text& unit) {
    std::string text = Coloured(std::to_string(number), isSelected ? Colours::white : Colours::blue) + " " +
                       Coloured(EscapeMarkup(unit.OrEmpty()), isSelected ? Colours::white : Colours::ink);
    label.SetText(text);
}

void StudyScheduleRadioButton::DoOnButtonDown() {
    ShowShadow(*card, false);
}

void StudyScheduleRadioButton::DoOnButtonUp() {
    ShowShadow(*card, !isSelected);
}

} // namespace Tavro::UI
