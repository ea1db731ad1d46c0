/*
 * Draws a rising line with steps for the levels from the learner's upwards, and the months below.
 * Look draws what doesn't depend on the data: panel, glow, line and empty month labels. SetData
 * fills the labels, clears lineRect and adds the steps that StepsOfPromise has chosen and placed.
 * AddStep pins each of them to lineRect, which sits at the point their places are measured from.
 */
#include "onboarding/widgets/ProgramPromise.h"

#include "core/text/TextUtilities.h"
#include "core/util/Enumeration.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Tavro::UI {

using Model::UserLevel;
using Mark = PromiseStep::Mark;

namespace {

constexpr Vec2 size{Space::cardWidth, 250};
constexpr float margin = 20;
// Offsets given to Pin count upwards, so -110 lies below the panel's top; those given to At count
// downwards.
constexpr Vec2 middle{172, -110}; ///< of the line, from the panel's upper left
constexpr Vec2 start{-149, -62};
// Leads from start to (140, 57.5), where the last step stands.
constexpr Vec2 way{289, 119.5f};
constexpr float lineWidth = 4;
constexpr float glow = 72;
constexpr float overhang = 60; ///< by which the glow reaches the panel's edges

} // namespace

std::vector<PromiseStep> StepsOfPromise(UserLevel initialLevel) {
    std::vector<PromiseStep> steps;
    for (auto& value : TableOf(UserLevel())) {
        auto level = UserLevel(value.number);
        // An Advanced learner is held at Upperintermediate, so two steps remain and the division
        // below doesn't meet a 0. Elementary is left out whoever the learner is.
        if (level < std::min(initialLevel, UserLevel::Upperintermediate) || level == UserLevel::Elementary)
            continue;
        // Goal is tested first, so an Advanced learner's own level is the goal and no step is
        // marked Learner.
        Mark mark = level == UserLevel::Advanced ? Mark::Goal
                    : level == initialLevel      ? Mark::Learner
                                                 : Mark::Level;
        steps.push_back({level, mark, {}});
    }
    // Spreads the steps evenly: of three, the second has a share of 1/2 and stands at (-4.5,
    // -2.25).
    for (size_t i = 0; i < steps.size(); ++i)
        steps[i].place = start + way * (float(i) / float(steps.size() - 1));
    return steps;
}

void ProgramPromise::Look(Build b) {
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    Build panel = b.Plate(Plate::textPanel);
    panel.Target().Add<Mask>(Corners::All(Radius::largeCard));

    // Line and glow are drawn level and turned about the line's start.
    float length = std::hypot(way.x, way.y);
    Build slope = panel.Pin({0, 1}, {length, 0}, middle + start).Box();
    slope.Target().rect.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    // Sticks out by the overhang at both ends, so that the turned glow still reaches the panel's
    // edges; the mask cuts off the rest.
    slope.At(-overhang, 0, length + 2 * overhang, glow)
        .Fill({.gradient = Gradient{Colours::skyDeep, Colours::air}});
    slope.At(0, -lineWidth / 2, length, lineWidth).Disc(Colours::blue);
    lineRect = panel.Pin({0, 1}, {}, middle).Box();

    startMonth = b.At(margin, 210, 90, 20).Text(Type::small.In(Colours::slate));
    totalMonths = b.At(110, 210, 115, 20).Text(Type::smallBold.In(Colours::blue).Centred());
    endMonth = b.At(225, 210, 90, 20).Text(Type::small.In(Colours::slate).Right());
}

void ProgramPromise::SetData(const Data& data) {
    using namespace TextUtilities;
    startMonth->SetText(Capitalised(FirstThreeCharactersOf(data.startMonth)));
    endMonth->SetText(Capitalised(FirstThreeCharactersOf(data.endMonth)));
    totalMonths->SetText(data.totalMonths);
    lineRect->DestroyChildren();
    for (bool isFirst = true; auto& step : StepsOfPromise(data.initialLevel))
        AddStep(step, std::exchange(isFirst, false));
}

void ProgramPromise::AddStep(const PromiseStep& step, bool isFirst) {
    std::string name = Name(step.level);
    Build place = Build(*lineRect).Named(name).Pin({0.5f, 0.5f}, {}, step.place).Box();
    // The discs share the step's centre, so each case draws the largest first and the smaller ones
    // over it.
    auto disc = [place](float width, Colour colour) { place.Pin({0.5f, 0.5f}, {width, width}).Disc(colour); };
    switch (step.mark) {
    case Mark::Learner:
        disc(31, Colours::skyDeep);
        disc(20.5f, Colours::blue);
        disc(12.5f, Colours::white);
        break;
    case Mark::Level:
        disc(22, Colours::air);
        disc(16, Colours::blue);
        break;
    case Mark::Goal:
        disc(38, Colours::air);
        disc(32, Colours::sun);
        place.Pin({0.5f, 0.5f}, {18, 18}).Icon(Icons::goal, Colours::ink, 18);
        break;
    }

    // A name ends near its step, above the line. The first has no room there.
    bool isGoal = step.mark == Mark::Goal;
    Type lettering = step.mark == Mark::Level ? Type::caption.In(Colours::slate) : Type::captionBold;
    // The step's box has no size, so a place on the panel becomes one in the box by taking x away.
    // For a Level step at x = 167.5 the text runs from -147.5 to 8, which is from the panel's
    // margin to just past the step.
    float x = middle.x + step.place.x;
    float end = isFirst || isGoal ? size.x - margin : x + 8;
    float top = isFirst ? 20 : isGoal ? -38 : -30;
    place.At(margin - x, top, end - margin, lettering.line)
        .Text((isFirst ? lettering : lettering.Right()).Lines(1), localizationContext->GetString(name));
}

} // namespace Tavro::UI
