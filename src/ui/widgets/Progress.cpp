/*
 * Shows a progress as a bar, a ring or a high bar with its percentage, and works out the share
 * done of one part of a lesson. The amount of the meter is where the progress is kept: the base's
 * SetProgress clamps and writes it, and Progress reads it back. The overrides call the base first,
 * so their texts show the clamped value.
 */
#include "ui/widgets/Progress.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

#include <stdexcept>

namespace Tavro::UI {
namespace {

constexpr float barHeight = 8;
constexpr float ringSize = 86;
constexpr float ringThickness = 10;
constexpr float highBarHeight = 40;

} // namespace

// ---- ProgressBase

void ProgressBase::LookOfFills(Build b, Colour track, float ring) {
    // Made first, so it lies below and carries the track. The main fill has a clear track, which
    // lets this one be seen past its end.
    subFill = b.Inset({}).Ring(Colours::lightBlue, track, ring);
    fill = b.Inset({}).Ring(Colours::barBlue, Colours::clear, ring);
}

float ProgressBase::Progress() const {
    return fill ? fill->Amount() : 0;
}

float ProgressBase::SubFill() const {
    return subFill ? subFill->Amount() : 0;
}

void ProgressBase::SetProgress(float progress) {
    if (fill) fill->SetAmount(std::clamp(progress, 0.f, 1.f));
}

void ProgressBase::SetSubFill(float progress) {
    if (subFill) subFill->SetAmount(std::clamp(progress, 0.f, 1.f));
}

void ProgressBase::SetColor(Colour colour) {
    if (fill) fill->SetFill(colour);
}

// ---- Bar and ring

void ProgressPrimaryHorizontal::Look(Build b) {
    node.rect.SetSize({310, barHeight});
    node.Add<LayoutElement>().SetPreferred({310, barHeight}).SetMin({0, barHeight});
    LookOfFills(b, Colours::track, 0);
}

void ProgressCircular::Look(Build b) {
    node.rect.SetSize({ringSize, ringSize});
    node.Add<LayoutElement>().SetPreferred({ringSize, ringSize});
    LookOfFills(b, Colours::sky, ringThickness);
    SetColor(Colours::blue);
    label = b.Text(Type::number.Centred());
}

void ProgressCircular::OnCreated() {
    ProgressBase::OnCreated();
    // Gives the label its first text, "0%".
    SetProgress(0);
}

void ProgressCircular::SetProgress(float progress) {
    ProgressBase::SetProgress(progress);
    // Halves go to the even number.
    if (label) label->SetText(std::to_string(int(std::nearbyint(Progress() * 100))) + "%");
}

// ---- ProgressBarWithPercentages

void ProgressBarWithPercentages::Look(Build b) {
    node.rect.SetSize({Space::textWidth, highBarHeight});
    node.Add<LayoutElement>().SetPreferred({Space::textWidth, highBarHeight}).SetFlexible({1, -1});
    textBack =
        b.Named("Track").Plate(Plate::Round(Colours::track)).Text(Type::button.In(Colours::blue).Centred());

    // The text changes its colour exactly where the fill ends.
    Build front = b.Named("Filled").Box();
    filledPart = front;
    filledPart->Add<Mask>(Corners::Round());
    fill = b.Inset({}).Bar(Colours::blue, Colours::clear);
    // The bar was made last and would cover the white text; index 1 puts it between the track and
    // the box of that text.
    fill->node.SetSiblingIndex(1);
    textFront = front.Text(Type::button.In(Colours::white).Centred());
}

void ProgressBarWithPercentages::SetProgress(float progress) {
    ProgressBase::SetProgress(progress);
    float share = Progress();
    filledPart->SetActive(share > 0);
    filledPart->rect.SetAnchors({0, 0}, {share, 1});
    // The box is only `share` wide, so its text is made wider by the inverse: at 0.25 it spans 4
    // boxes, the whole bar. Both texts then lie exactly upon each other. At 0 the box is hidden
    // and the division is left out.
    textFront->node.rect.SetAnchors({0, 0}, {share > 0 ? 1 / share : 1, 1});
    ShowValue();
}

void ProgressBarWithPercentages::ShowValue() {
    // Halves go away from zero here: 0.125 shows 13%, where the ring shows 12%.
    std::string percent = std::to_string(std::lround(Progress() * 100)) + "%";
    textBack->SetText(percent);
    textFront->SetText(percent);
}

void ProgressBarWithPercentages::SetSubFill(float) {
    throw std::logic_error("This bar has no second fill");
}

Sequence ProgressBarWithPercentages::AnimateToFull() {
    Sequence filling;
    // The pointers name the base's methods, but these are virtual, so this bar's own SetProgress
    // runs at each step and the texts count along.
    filling.Append(To(*this, &ProgressBase::Progress, &ProgressBase::SetProgress, 1,
                      animationSpeedupCheck->UseOrSpeedup(animationParams->buildingProgramDuration))
                       .Ease(animationParams->buildingProgramEase));
    return filling;
}

// ---- Lessons

float ProgressOfPart(float current, float reviewEnd, bool reviewInProgress) {
    // With a review that ends at 0.4, a current value of 0.1 is 0.25 of the review, and 0.7 is
    // half of the new content, 0.3 of 0.6. A part without length gives 0.
    float done = reviewInProgress ? current : current - reviewEnd;
    float whole = reviewInProgress ? reviewEnd : 1 - reviewEnd;
    return whole > 0 ? std::clamp(done / whole, 0.f, 1.f) : 0;
}

} // namespace Tavro::UI
