#include "ui/widgets/DayPicker.h"

#include "core/text/TextUtilities.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float titleToDays = 16;
constexpr float titleToDaysInCard = 8; // and what the touch areas add
constexpr float wiggleWidth = 4;
constexpr const char* dayKeys[] = {Tr("Mondays"), Tr("Tuesdays"),  Tr("Wednesdays"), Tr("Thursdays"),
                                   Tr("Fridays"), Tr("Saturdays"), Tr("Sundays")};

} // namespace

std::string DayPicker::DayToString(int day) {
    return day >= 0 && day < dayCount ? dayKeys[day] : "Unknown day";
}

void DayPicker::Look(Build b) {
    node.rect.SetWidth(Space::cardWidth);
    node.Add<VerticalGroup>(
        LinearStyle{.spacing = isQuestionnaireDayPicker ? titleToDays : titleToDaysInCard});
    node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    node.Add<LayoutElement>().SetFlexible({1, -1});
    title = b.Text(isQuestionnaireDayPicker ? Type::bodyBold.Centred() : Type::body);
    if (!isQuestionnaireDayPicker) title->SetMargins(Edges::Sides(Space::cardMargin, 0));
    Build row = b.Named("Days").Box();
    doneRect = row;
    doneRect->Add<HorizontalGroup>(
        LinearStyle{.align = Align::MiddleCentre, .expandWidth = isQuestionnaireDayPicker});
    doneRect->Add<LayoutElement>().SetFlexible({1, -1});
}

void DayPicker::SetData(Data next) {
    data = std::move(next);
    for (int day = 0; day < dayCount; ++day)
        days[size_t(day)] = std::ranges::count(data.days, day) > 0;
    if (data.title) UpdateTitle();

    while (buttons.size() < size_t(dayCount)) {
        using enum IconBadgeToggle::Template;
        // Its room in the row may be larger than the badge.
        Build place = Build(*doneRect).Box();
        auto& button = place.Add<IconBadgeToggle>(isQuestionnaireDayPicker ? Name : Letter);
        float height = std::max(Space::touch, button.node.rect.Height());
        place.Target().Add<LayoutElement>().SetPreferred({Space::touch, height});
        buttons.push_back(button);
    }
    for (int day = 0; day < dayCount; ++day)
        buttons[size_t(day)]->SetData(
            {.text = TextUtilities::Capitalised(localizationContext->GetString(DayToString(day))),
             .onToggle = [this, day](bool chosen) { OnToggle(day, chosen); },
             .initialState = days[size_t(day)]});
    node.RebuildLayout();
    if (Active())
        ValidateLater();
    else
        validateInOnEnable = true;
}

std::vector<int> DayPicker::Days() const {
    std::vector<int> chosen;
    for (int day = 0; day < dayCount; ++day) {
        if (days[size_t(day)]) chosen.push_back(day);
    }
    return chosen;
}

std::vector<std::pair<std::string, bool>> DayPicker::GetSchedule() const {
    std::vector<std::pair<std::string, bool>> schedule;
    for (int day = 0; day < dayCount; ++day)
        schedule.emplace_back(DayToString(day), days[size_t(day)]);
    return schedule;
}

void DayPicker::OnToggle(int day, bool chosen) {
    bool hasTarget = data.targetDayCount > 0;
    if (chosen && hasTarget && Selected() >= data.targetDayCount) {
        // One too many goes off again.
        buttons[size_t(day)]->SetToggleState(false);
        return Wiggle();
    }
    days[size_t(day)] = chosen;
    if (auto callback = onChanged) callback();
    if (!hasTarget) return;
    UpdateTitle();
    if (Selected() != data.targetDayCount) return;
    if (auto callback = data.targetDayCountSelectedCallback) callback();
}

void DayPicker::UpdateTitle() {
    bool enough = Selected() >= data.targetDayCount;
    std::string text = enough && data.targetDayCount > 0 ? data.doneText : data.title.value_or("");
    title->SetText(data.replaceTagsCallback ? data.replaceTagsCallback(text) : text);
    if (dayValid) dayValid(enough);
}

void DayPicker::Wiggle() {
    if (!wiggle->Running()) titleDefaultX = title->node.rect.Position().x;
    Sequence steps;
    float at = 0;
    for (float x : {wiggleWidth, -wiggleWidth, wiggleWidth, 0.f}) {
        steps.Insert(
            at, DOMoveX(title->node, titleDefaultX + x, animationParams->typingModesInputFieldShakeDuration)
                    .Ease(animationParams->typingModesInputFieldShake));
        at += 0.1f;
    }
    wiggle = Play(steps);
}

void DayPicker::OnEnabled() {
    if (std::exchange(validateInOnEnable, false)) ValidateLater();
}

Routine DayPicker::ValidateLater() {
    co_await NextFrame();
    if (data.targetDayCount > 0 && dayValid) dayValid(Selected() >= data.targetDayCount);
}

} // namespace Tavro::UI
